/*
 * Describes two forms for aftersales as field lists: the claim itself and a follow-up message. The
 * claim's fields depend on the reasons on offer and on the claimed item, which decides the title
 * of the quantity; the evidence fields are appended from the shared claims feature.
 */
import { quantityTitle } from '@/features/claims/evidence'
import { evidenceFields } from '@/features/claims/evidence-fields'
import type { ClaimedItem } from '@/types/claims/claim.api'
import type { FormField } from '@/types/kit/form-field'

/**
 * The order's own data comes first and is read-only. An undefined or empty list of choices
 * disables the reason field, and a null item is passed on to quantityTitle as it is.
 */
export const claimFields = (choices: FormField['choices'], item?: ClaimedItem | null): FormField[] => [
  { title: '订单编号', name: 'ordernum', disable: true },
  { title: '卖家', name: 'suppliername', disable: true },
  { title: '状态', name: 'status', disable: true },
  { title: '商品', name: 'productinfo', disable: true },
  {
    title: '问题类型',
    name: 'aftersalereason',
    mode: 'multiselect',
    showType: 'choice',
    choices,
    // without its choices it would be typed
    disable: !choices?.length,
    placeholder: '请选择问题类型',
  },
  { title: '问题描述', name: 'describe', size: 'large' },
  { title: quantityTitle(item), name: 'quantity', type: 'number', placeholder: '请输入损耗的精确数量' },
  { title: '期望解决方式', name: 'expect', size: 'large' },
  ...evidenceFields({ required: false, subtitle: '必须上传三张照片' }),
]

/**
 * Pictures are optional here, three at most, while the text is not marked as optional.
 */
export const messageFields: FormField[] = [
  { title: '问题描述', name: 'text', size: 'large', placeholder: '若客服回答没解决你的问题或有疑问，您可以填写内容继续沟通' },
  { title: '图片', name: 'images', type: 'images', required: false, max: 3 },
]
