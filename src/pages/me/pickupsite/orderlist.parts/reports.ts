import { $callapi } from '@/services/api/api'
import { $doing, $done, $msg, $query } from '@/services/dialogs/dialogs'
import { $downloadSaveFile } from '@/services/media/download'
import type { DeskRange } from '@/types/sites/desk.api'

export async function statisPickOrderFee(range: DeskRange): Promise<void> {
  $doing()
  const sum = (await $callapi('pickup/statisPickBigOrderFee', range))?.data
  $done()
  if (sum) await $msg(`花款合计：${sum.productfee ?? 0}`)
}

export async function exportOrderlist(range: DeskRange, keyword: string): Promise<void> {
  if (!(await $query(`确认导出${range.startdate}的全部拼单订单吗？`))) return
  $doing()
  const file = (await $callapi('pickup/exportPickupOrder', { ...range, keyword }))?.data
  $done()
  if (file) await $downloadSaveFile({ ...file, open: true })
}
