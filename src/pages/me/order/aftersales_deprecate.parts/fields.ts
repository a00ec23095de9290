import { quantityTitle, VIDEO_COMPRESSION } from '@/features/claims/evidence'
import type { ClaimedItem } from '@/types/claims/claim.api'
import type { FormField } from '@/types/kit/form-field'

export const claimFields = (choices: FormField['choices'], item?: ClaimedItem | null): FormField[] => [
  { title: '订单编号', name: 'ordernum', disable: true },
  { title: '卖家', name: 'suppliername', disable: true },
  { title: '状态', name: 'status', disable: true },
  { title: '商品', name: 'productinfo', disable: true },
  { title: '问题类型', name: 'aftersalereason', mode: 'multiselect', showType: 'choice', choices, placeholder: '请选择问题类型' },
  { title: '问题描述', name: 'describe', size: 'large' },
  { title: quantityTitle(item), name: 'quantity', type: 'number', placeholder: '请输入损耗的精确数量' },
  { title: '期望解决方式', name: 'expect', size: 'large' },
  {
    title: '相关照片',
    name: 'images',
    type: 'images',
    required: false,
    subtitle: '必须上传三张照片',
    max: 5,
    compress: { width: '1200px' },
    options: { infos: ['需投诉花材与卖家标签合拍图', '全部损耗与卖家标签合拍图', '损耗花材细节与卖家标签合拍图'] },
  },
  {
    title: '相关视频',
    name: 'video',
    type: 'video',
    required: false,
    compress: VIDEO_COMPRESSION,
    options: { text: '需与卖家商标合拍视频上传' },
  },
]

export const messageFields: FormField[] = [
  { title: '问题描述', name: 'text', size: 'large', placeholder: '若客服回答没解决你的问题或有疑问，您可以填写内容继续沟通' },
  { title: '图片', name: 'images', type: 'images', required: false, max: 3 },
]
