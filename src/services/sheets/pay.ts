import { heldByPage, isGone, type Actor } from '@/runtime/pages'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import type { PayForm } from '@/types/pay/pay'

/** What the finished payment brought; null when the sheet was closed unpaid. */
type Paid = Record<string, any> | null

/** Lets the user pay, through the page's pay sheet. What comes back is truthy only when the money is paid. */
export async function $startPay(by: Actor, payform: PayForm): Promise<Paid | undefined> {
  if (isGone(by)) return
  const sheet = heldByPage<{ startPay(payform: PayForm): Promise<Paid> }>(by, 'readypay')
  if (!sheet) {
    await $msg('当前页面没有readypay组件')
    return
  }
  const paid = await sheet.startPay(payform)
  if (paid) void $toast('支付成功！')
  return paid
}
