/*
 * Types the calls that manage bound bank cards and open quick pay on them. For quick pay,
 * readyOpenFastPay supplies the form with its choices, fastPayAgreeApply takes the form nested
 * under one key, and fastPayAgreeConfirm takes the same fields flat, together with a code.
 */
import type { BankCard } from './bank-card'

type Id = number | string

/** What the bank wants to know before it opens quick pay. */
export interface FastPayForm {
  cardno?: string
  name?: string
  bankName?: string
  accttype?: string | number
  idtype?: string | number
  idcard?: string
  phone?: string
}

export interface FastPayOpening {
  form: FastPayForm
  /**
   * The value comes first: of ['a', 'b'], 'a' fits form.accttype and 'b' is its name.
   */
  accttypes: [value: string | number, name: string][]
  idtypes: [value: string | number, name: string][]
  /** tag of the agreement */
  protocol?: string
}

/**
 * Merges with the entries declared elsewhere; repeating a path with a different type fails to
 * compile.
 */
declare module '../contract' {
  interface ApiContract {
    'user/getBankcardList': Call<PageRequest, PagedResult<BankCard>>
    'user/getBankcardDetail': Call<{ bcid: Id }, BankCard>
    'user/saveBankcard': Call<{ bank_id: number; cardno: string; name: string; phone: string }, BankCard>
    'user/getBankInfoByImage': Call<{ imgurl: string }, { banktype?: { id?: number; value?: string }; cardno?: string }>
    'user/delBankcard': Call<{ ids: Id }, { count: number }>
    'user/readyOpenFastPay': Call<{ bcid: Id }, FastPayOpening>
    /** the whole form travels as `phone` */
    'user/fastPayAgreeApply': Call<{ phone: FastPayForm & { bcid: Id }; usetype: string; verify: string }, object>
    'user/fastPayAgreeConfirm': Call<FastPayForm & { bcid: Id; code: string }, { id: number }>
    'user/fastPayUnbind': Call<{ bcids: Id }, { count: number }>
  }
}
