import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { $downloadSaveFile } from '@/services/media/download'

export async function downloadInvoice(iroid: number): Promise<void> {
  $doing()
  const reply = await $callapi('user/getInvoiceUrl', { iroid })
  $done()
  if (reply?.data && !reply.code) await $downloadSaveFile({ url: reply.data.url, fileType: 'pdf', open: true })
}
