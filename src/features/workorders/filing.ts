import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import type { FormField } from '@/types/kit/form-field'

/** What the user writes into a work order, at first and later. */
export const messageFields = (placeholder?: string): FormField[] => [
  { title: '问题描述', name: 'text', size: 'large', required: true, placeholder },
  { title: '图片', name: 'images', type: 'images', required: false, max: 3 },
]

export async function leaveFiled({ $back }: PageActions): Promise<void> {
  await $toast('提交成功！')
  $back()
}
