/*
 * Fetches an invoice's address, then downloads and opens it as a PDF; without reply data nothing
 * is saved.
 */
import type { PageActions } from '@/services/actions/page-actions'

export async function downloadInvoice({ $downloadSaveFile, $send }: PageActions, iroid: number): Promise<void> {
  const reply = await $send('user/getInvoiceUrl', { iroid })
  if (reply?.data) await $downloadSaveFile({ url: reply.data.url, fileType: 'pdf', open: true })
}
