/*
 * Decides which buttons a big order, its sub-orders and their lines offer, and carries out the
 * acts behind them. The choices are written as rows of condition, text and act; due keeps the rows
 * that apply, in the order written, so the order of rows is the order of buttons. Some acts only
 * open a page, others ask the user first, send the request and on success have the desk reload the
 * big order. Exporting and recovering an order work without the desk.
 */
import { askOrderAction, doOrderAction } from '@/features/orders/actions'
import { canReceive } from '@/features/orders/order'
import type { PageActions } from '@/services/actions/page-actions'
import { $formatStamp } from '@/services/format/time'
import { $monitor } from '@/services/monitor'
import { ORDER_STATUS, type BigOrder, type Order, type OrderItem } from '@/types/orders/order'
import type { OrderDesk } from './desk'

/** Something that can be done with an order or a line of it. */
export interface OrderAction {
  text: string
  /**
   * Called on a press, not while the list is built; the result may be a promise.
   */
  run: () => unknown
  /** never stands out */
  quiet?: boolean
}

/**
 * The first entry counts by truthiness, since conditions such as `second && second.status !== 0`
 * can yield undefined instead of false.
 */
type Choice = [due: unknown, text: string, run: () => unknown, quiet?: boolean]

const due = (choices: Choice[]): OrderAction[] => choices.filter(([isDue]) => isDue).map(([, text, run, quiet]) => ({ text, run, quiet }))

/** Opens a page of one sub-order, or of one of its lines. */
const openWith =
  ({ $goto }: PageActions, page: string, { id }: Order, item?: OrderItem, more = '') =>
  () =>
    $goto(`/pages/me/order/${page}?id=${id}${item ? `&itemid=${item.id}` : ''}${more}`)

/**
 * Buying again has no condition, so this list has at least one entry.
 */
export const bigOrderActions = ({ $goto }: PageActions, big: BigOrder, desk: OrderDesk): OrderAction[] =>
  due([
    [big.status >= 0 && big.showScan, '扫码核单', () => $goto(`/pages/me/order/scan?boid=${big.id}`)],
    [big.can_invoice?.can, '开发票', () => $goto(`/pages/me/order/invoice/ready?boid=${big.id}`)],
    [true, '再来一单', () => desk.buyAgain(big)],
  ])

/**
 * A cancelabletime of -10 takes the cancel button away even while cancelable is set. The details
 * are offered in every state.
 */
export const subOrderActions = (actions: PageActions, big: BigOrder, order: Order, desk: OrderDesk): OrderAction[] =>
  due([
    [order.cancelable && order.cancelabletime !== -10, '取消订单', () => cancel(actions, big, order, desk)],
    [true, '查看详情', openWith(actions, 'detail', order), true],
    [order.received && order.status === ORDER_STATUS.finished && order.commentable, '合并评价', openWith(actions, 'comment', order)],
    [canReceive(order), '确认收货', () => receive(actions, big, order, desk)],
  ])

/**
 * A line can have two claims, one after the other: the first is tied to the sent state, the second
 * opens once the first is handled or the order is finished. Example: status sent with first.status
 * 1 and no second claim gives 详情, 售后 and 售后已处理.
 */
export function lineActions(actions: PageActions, big: BigOrder, order: Order, item: OrderItem, desk: OrderDesk): OrderAction[] {
  const { sent, xpackaged, received, status, aftersales_id } = order
  const { aftersales: first, secaftersales: second } = item
  const isFinished = received && status === ORDER_STATUS.finished
  // Ends with first so that the rows below can read first.status without a check of their own; the
  // value is the claim itself, not a boolean.
  const isClaimed = sent && aftersales_id && xpackaged && first
  const isSent = status === ORDER_STATUS.sent
  return due([
    [true, '详情', openWith(actions, 'detail', order, item), true],
    [sent && xpackaged && isSent && !first, '售后', () => desk.claimFirst(big, order, item)],
    [isFinished && !item.comment, '评价', openWith(actions, 'comment', order, item)],
    [!second && (isFinished || (first && first.status !== 0)), '售后', () => desk.claimSecond(order, item), true],
    [isClaimed && first.status === 0, '售后处理中', () => openOpenClaim(actions, order, item, 1)],
    [second?.status === 0, '售后处理中', () => openOpenClaim(actions, order, item, 2)],
    [
      (isClaimed && isSent && first.status !== 0) || (second && second.status !== 0),
      '售后已处理',
      openWith(actions, 'aftersales_detail', order, item),
      true,
    ],
  ])
}

/**
 * The type tells the page which of the two claims to show. openWith returns a function, hence the
 * call at the end, which opens the page at once.
 */
function openOpenClaim(actions: PageActions, order: Order, item: OrderItem, aftersalestype: 1 | 2): unknown {
  void $monitor({ content: '售后处理中' })
  return openWith(actions, 'aftersales_detail', order, item, `&aftersalestype=${aftersalestype}`)()
}

async function receive(actions: PageActions, big: BigOrder, order: Order, desk: OrderDesk): Promise<void> {
  void $monitor({ content: '确认收货' })
  // The request goes out only after a yes, and the reload follows only when it succeeded;
  // desk.reload also notes the act, as the order may now leave the list.
  if ((await askOrderAction(actions, 'receive')) && (await doOrderAction(actions, order, 'receive'))) await desk.reload(big)
}

async function cancel(actions: PageActions, big: BigOrder, order: Order, desk: OrderDesk): Promise<void> {
  void $monitor({ content: '取消订单' })
  if (!(await askOrderAction(actions, 'cancel'))) return
  // Loads the big order anew and leaves it unfolded, so that the cancelled sub-order shows its new
  // state.
  if (await doOrderAction(actions, order, 'cancel')) await desk.reload(big)
  const { addr } = big
  void $monitor({
    event: 'CancelOrder',
    content: '取消订单',
    name: 'biglist',
    order_num: order.ordernum,
    order_id: order.id,

    pproduct_count: order.count,
    product_quantity: order.quantity,
    order_otherfee: order.otherfee,
    order_finalprice: order.finalprice,
    order_collage: !!big.pickupsite_text,
    order_ltype: big.logisticsmsg,
    order_payway: order.paytype_text,
    ...(addr && { order_receiver: addr.receiver, order_receiver_phone: addr.telphone, order_receiver_areaname: addr.areanames }),
    cancel_time: $formatStamp(Date.now() / 1000),
    cancel_reason: '用户取消',
  })
}

/** Everything of a big order has arrived. That cannot be taken back, and ends the time for first claims. */
export async function receiveAll(actions: PageActions, big: BigOrder, desk: OrderDesk): Promise<void> {
  void $monitor({ content: '确认全部收货' })
  if (!(await askOrderAction(actions, 'receiveAll'))) return
  // the list stays in use meanwhile
  desk.noteAct()
  // The act is already noted before this request, and desk.reload notes it again on success.
  const reply = await actions.$send('user/doBigorderReceive', { bid: big.id }, { busy: false })
  if (reply?.data) await desk.reload(big)
}

/**
 * Two steps: the server first names the download, then what it replied is handed on with open set.
 * Without data nothing is downloaded.
 */
export async function exportBigOrder({ $downloadSaveFile, $send }: PageActions, { id, bigordernum }: BigOrder): Promise<void> {
  const reply = await $send('user/getBigorderDownloadUrl', { boid: id, name: bigordernum })
  if (reply?.data) await $downloadSaveFile({ ...reply.data, open: true })
}

/** Puts the goods of a sub-order back on the purchase list, and offers to pay for them. */
export async function recoverOrder({ $goto, $query, $send }: PageActions, { id }: Order): Promise<void> {
  // The goods are back on the list before the question is asked, so a no only skips the payment
  // page.
  const reply = await $send('user/recoverOrder', { orderid: id })
  const { carids, ishours, whid } = reply?.data ?? {}
  // the ids as one text; without any there is nothing to pay for
  const cids = String(carids ?? '')
  // An array of ids such as [3, 4] has become "3,4" by now; a missing or empty one is "" and ends
  // here without a question.
  if (!cids || !(await $query('您选择的订单商品已经恢复到购物车，确定现在去支付吗？'))) return
  await $goto(`/pages/mall/${ishours ? 'confirmcarthour' : 'confirmcart'}?whid=${whid}&cids=${cids}`)
}
