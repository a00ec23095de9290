/*
 * Describes the bank card form for fast payment as a list of fields, with the options of its two
 * pickers taken from the opening data. Card number, holder and bank are shown but cannot be
 * edited.
 */
import { asList } from '@/services/format/list'
import type { FormField } from '@/types/kit/form-field'
import type { FastPayOpening } from '@/types/wallet/bank-card.api'

/**
 * The server's pairs carry the value first: ['1', 'A'] becomes { value: '1', name: 'A' }.
 */
const pickerOf = (pairs: FastPayOpening['idtypes']) => ({
  showType: 'picker',
  choices: asList(pairs).map(([value, name]) => ({ value, name })),
})

/**
 * The closing map sets required last, so it holds for the disabled fields too.
 */
export const openingFields = ({ accttypes, idtypes }: FastPayOpening): FormField[] =>
  [
    { title: '卡号', name: 'cardno', disable: true },
    { title: '户名', name: 'name', disable: true },
    { title: '开户行', name: 'bankName', disable: true },
    { title: '银行卡类型', name: 'accttype', ...pickerOf(accttypes) },
    { title: '证件类型', name: 'idtype', ...pickerOf(idtypes) },
    { title: '证件号码', name: 'idcard' },
    { title: '预留手机号', name: 'phone', type: 'phone' },
  ].map((field) => ({ ...field, required: true }))
