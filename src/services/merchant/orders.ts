/*
 * Carries out what users do with carts, orders, vouchers and odd jobs. Server actions go through
 * one helper that shows the busy overlay and follows a link in the answer, while payments and
 * cancellations lead to pages or the pay sheet. The handlers without an `action` return at once
 * and send nothing.
 */
import { APP, pageLink } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $busy, $query, $toast } from '@/services/dialogs/dialogs'
import { addMoney } from '@/services/format/money'
import { $goto } from '@/services/links/goto'
import { $redirectTo } from '@/services/navigation/navigation'
import { $startPay } from '@/services/sheets/pay'
import type { ApiResult } from '@/types/contract'

interface Entry {
  id: number | string
}
type Reply = ApiResult<any> | null

const idsOf = (entries: Entry[]) => entries.map(({ id }) => id)

/** Sends an action behind the busy overlay and follows the link that its answer may hold. */
async function act(apiname: string, fields: object): Promise<Reply> {
  const reply = await $busy(APP, () => callAny(APP, apiname, fields))
  // The jump is not awaited, so callers get the reply while the page is still opening.
  if (reply?.data?.goto) void $goto(APP, reply.data.goto)
  return reply
}

export const $checkBeforeAddOrder = (): void => {}
export const $checkRequireOrder = async (asRecord = false): Promise<false | { requireOrder: false }> => asRecord && { requireOrder: false }

export async function $readyOrderByCartIds(ids: unknown): Promise<void> {
  const reply = await act('trade/checkCartItems', { ids })
  // The answer's data serves in two shapes: a list holds the cart ids to confirm, while an object
  // may hold a `goto` that `act` has already followed. Just one of the two jumps can happen.
  const cartids: unknown = reply?.data
  if (Array.isArray(cartids) && cartids.length) await $goto(APP, pageLink('/pages/trade/order/confirm', { cartids: cartids.join(',') }))
}

export async function $addToShopCart(p_id?: number | string, quantity = 1): Promise<void> {
  if (!p_id) return void $toast('参数不正确')
  const reply = await act('trade/addToShopCart', { p_id, quantity })
  if (reply?.data) void $toast('加入成功')
}

export function $startPayOrders(orders: Entry[], redirect = false): void {
  // An empty list would open the confirm page without any ids.
  if (!orders.length) return
  const link = pageLink('/pages/shipper/voucher/confirm', { orderids: idsOf(orders).join(',') })
  // Redirecting is the caller's choice; the link is the same either way.
  if (redirect) $redirectTo(APP, link)
  else void $goto(APP, link)
}

interface Voucher {
  money: number
  vouchernum: string
}

export function $startPayVouchers(voucher: Voucher | Voucher[]) {
  // Accepts one voucher or several; wrapping and flattening makes a list of both, so the sum and
  // the joined numbers need no special case.
  const vouchers = [voucher].flat()
  const money = addMoney(...vouchers.map((each) => each.money))
  const detail = vouchers.map((each) => each.vouchernum).join(',')
  return $startPay(APP, { payfor: 'PayVoucher', money, title: '支付账单', detail, data: { vouchers } })
}

interface OddjobAction {
  action?: string
  key?: string
}

export async function $handleOddjobOrdersAction({
  items,
  action,
  key,
  data,
}: OddjobAction & { items: Entry[]; data?: unknown }): Promise<Reply | undefined> {
  if (!action) return
  // The two endpoints take the same fields; `laborer` selects the first, and any other key, even a
  // missing one, the second.
  const apiname = key === 'laborer' ? 'lab/doOddjobOrdersAction' : 'odd/doOddJobOrdersAction'
  return act(apiname, { o_ids: idsOf(items), action, _mckey: key, data })
}

export async function $handleOddjobDemandsAction({
  demands,
  action,
  key,
}: OddjobAction & { demands: Entry[] }): Promise<Reply | undefined> {
  if (!action) return
  const apiname = key === 'laborer' ? 'lab/doOddjobDemandsAction' : 'odd/doOddJobDemandsAction'
  return act(apiname, { d_ids: idsOf(demands), action, _mckey: key })
}

interface OrdersAction {
  orders: Entry | Entry[]
  action?: string | (() => unknown)
  /** a question to ask first */
  query?: string
  data?: unknown
}

export async function $handleOrdersAction({ orders, action, query, data }: OrdersAction): Promise<unknown> {
  if (!action) return
  const list = [orders].flat()
  // The question comes before every kind of action, functions included; a refusal ends the call
  // with undefined.
  if (query && !(await $query(APP, query))) return
  if (typeof action === 'function') return action()
  if (action === 'shipper_confirm') return $startPayOrders(list)
  // The cancel page takes a single order, so just the first of the list is passed on.
  if (action === 'supplier_cancel') return $goto(APP, pageLink('/pages/trade/order/cancel', { id: list[0]?.id, action }))
  // Sends the first order alone under another action name. The second pass gets no `query`, so the
  // user is not asked twice.
  if (action === 'supplier_do_sent') return $handleOrdersAction({ orders: list.slice(0, 1), action: 'supplier_sent', data })
  // The match keeps its underscore, hence the comparison with `shipper_` below. `supplier_sent`
  // goes to the `sup` endpoint; a name with neither prefix is only logged.
  const side = /^(?:shipper|supplier)_/.exec(action)?.[0]
  if (!side) return console.warn(`未知操作${action}`)
  return act(side === 'shipper_' ? 'shp/doOrdersAction' : 'sup/doOrdersAction', { o_ids: idsOf(list), action, data })
}
