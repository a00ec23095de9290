/*
 * Describes the fields of an after-sales claim and converts between the server's record and the
 * form. `formOf` fills the form under the field names that `claimFields` declares, and
 * `datajsonOf` packs the editable part back into one JSON text.
 */
import { evidenceFields } from '@/features/claims/evidence-fields'
import { asList } from '@/services/format/list'
import type { ApiData } from '@/types/contract'
import type { FormField } from '@/types/kit/form-field'

export const claimFields = (choices: FormField['choices']): FormField[] => [
  { title: '订单编号', name: 'ordernum', disable: true },
  { title: '卖家', name: 'shopsellername', disable: true },
  { title: '商品', name: 'productinfo', disable: true },
  { title: '问题类型', name: 'aftersalereason', mode: 'multiselect', showType: 'choice', choices },
  { title: '问题描述', name: 'describe', size: 'large' },
  { title: '涉及数量', name: 'quantity', type: 'number', required: true, placeholder: '请输入实际涉及的数量' },
  { title: '期望解决方式', name: 'expect', size: 'large' },
  ...evidenceFields({ required: true }),
]

export const answerFields: FormField[] = [
  { title: '卖家处理', name: 'sellerresult', disable: true },
  { title: '处理时间', name: 'sellerhandled', disable: true },
  { title: '优惠金额', name: 'discountsmoney', disable: true },
]

/**
 * An order without a claim has no `aftersales`; the empty object in its place then gives blank
 * texts and empty lists.
 */
export function formOf({ ordernum, shopseller, productinfo, aftersales }: ApiData<'shop/getOrderAftersales'>): Record<string, any> {
  const { aftersalereason: reasons, describe = '', quantity = '', expect = '', images, video = '' } = aftersales ?? {}
  return {
    ordernum,
    shopsellername: shopseller?.fullname,
    productinfo,
    describe,
    quantity,
    expect,
    images: asList(images),
    video,
    // the choices' keys are texts
    aftersalereason: typeof reasons === 'string' ? reasons : asList(reasons).map(String),
  }
}

/**
 * Takes one image or a list: 'a' gives "a", ['a', 'b'] gives "a;b". An empty video becomes
 * undefined, which `JSON.stringify` leaves out. The disabled order fields are not sent.
 */
export const datajsonOf = ({ describe, expect, images, quantity, aftersalereason, video }: Record<string, any>): string =>
  JSON.stringify({ describe, expect, images: [images].flat().join(';'), quantity, aftersalereason, video: video || undefined })
