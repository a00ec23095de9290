import { heldByPage, isGone, type Actor } from '@/runtime/pages'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import type { PayForm } from '@/types/pay/pay'

/** The ways in which a request ends without money. Each is falsy, so that `if (await $startPay(…))` always means "paid". */
export const UNPAID = {
  /** the user closed the sheet or gave up; a payment that had begun may still come in */
  closed: null,
  /** the ways to pay failed to load, or there is none; the user has been told */
  noWay: false,
  /** the asking page has gone, before the sheet opened or under it */
  pageGone: undefined,
} as const

/** What the finished payment brought. */
type Paid = Record<string, any>
export type PayOutcome = Paid | (typeof UNPAID)[keyof typeof UNPAID]

/** Lets the user pay, through the page's pay sheet. */
export async function $startPay(by: Actor, payform: PayForm): Promise<PayOutcome> {
  if (isGone(by)) return UNPAID.pageGone
  const sheet = heldByPage<{ startPay(payform: PayForm): Promise<PayOutcome> }>(by, 'readypay')
  if (!sheet) await $msg('当前页面没有readypay组件')
  const outcome = sheet ? await sheet.startPay(payform) : UNPAID.noWay
  if (!outcome) return isGone(by) ? UNPAID.pageGone : outcome
  void $toast('支付成功！')
  return outcome
}
