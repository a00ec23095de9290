/*
 * Two desk actions for a range of days, run with the page's own helpers: one shows the sum spent,
 * the other downloads the orders. Either ends quietly when the reply carries no data.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { $msg } from '@/services/dialogs/dialogs'
import type { DeskRange } from '@/types/sites/desk.api'

export async function statisPickOrderFee({ $send }: PageActions, range: DeskRange): Promise<void> {
  const sum = (await $send('pickup/statisPickBigOrderFee', range))?.data
  if (sum) await $msg(`花款合计：${sum.productfee ?? 0}`)
}

export async function exportOrderlist({ $downloadSaveFile, $query, $send }: PageActions, range: DeskRange, keyword: string): Promise<void> {
  // The question names only the start date, though the whole range is sent.
  if (!(await $query(`确认导出${range.startdate}的全部拼单订单吗？`))) return
  const file = (await $send('pickup/exportPickupOrder', { ...range, keyword }))?.data
  if (file) await $downloadSaveFile({ ...file, open: true })
}
