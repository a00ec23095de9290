/*
 * Serves the buyer's side of orders: lists and details, receiving and cancelling, shipment
 * tracking, comments, claims and buying again. Handlers look records up through the signed-in
 * account and change the stored objects in place, so later views show the result. Receiving and
 * cancelling change sub-orders first and then go through settleFor, which derives the state of the
 * big order from them and may bring a rebate.
 */
import { ORDER_STATUS, type BigOrder } from '../../src/types/orders/order'
import type { RebuyGroup } from '../../src/types/orders/order.api'
import { ITEM_TYPES } from '../../src/types/product/product'
import { cancelClaim, claimsOf } from '../claims/claims'
import { paged, Refusal, signedIn, type Context, handle } from '../core/handlers'
import { setBlocked } from '../favourites/blocked'
import { invoiceFor, recordOf } from '../invoices/invoices'
import { publish } from '../media/uploads'
import { parcelEvents } from '../points/points'
import { warehouses } from '../product/catalogue/sellers'
import { priceFor, productOf, products, putOnList } from '../product/products'
import { switchBlocked } from '../purchase-list/bought'
import { suppliesParcel } from '../supplies/orders'
import { earnRebate } from '../wallet/rebate-money'
import { moveMoney } from '../wallet/wallet'
import { keptGoods } from './bundles'
import { cancel, receive, refundFor, settle } from './order-states'
import { detailOf, exportOf, shipmentEvents, statsOf } from './order-views'
import { BUNDLE_WEIGHT, bigOrderOf, bigOrdersOf, orderItemOf, subOrderOf } from './orders'
import type { StoredBigOrder } from './stored-order'

const isOpen = ({ status }: StoredBigOrder) => status >= 0 && status !== ORDER_STATUS.finished
/**
 * Keys are the status values of the list request; a value without an entry here filters nothing.
 */
const filters: Record<string, (big: StoredBigOrder) => boolean> = {
  undeliver: (big) => isOpen(big) && big.orders.some(({ sent, status }) => !sent && status >= 0),
  unreceive: (big) => isOpen(big) && big.orders.some(({ sent, received }) => sent && !received),
  finished: ({ status }) => status === ORDER_STATUS.finished,
}

/**
 * One line of the kind is enough for the whole big order to match.
 */
const isKind = (big: StoredBigOrder, kind?: string) =>
  !kind || big.orders.some(({ items }) => items.some(({ itemtype }) => itemtype === ITEM_TYPES[kind as keyof typeof ITEM_TYPES]))

/** What the list tells of a big order. */
const listed = ({
  id,
  bigordernum,
  date,
  status,
  payment,
  settlement,
  feedback,
  addr,
  logisticsv2,
  bigorderquantity,
  weight,
  can_invoice,
}: BigOrder): BigOrder => ({
  id,
  bigordernum,
  date,
  status,
  payment,
  settlement,
  feedback,
  addr,
  logisticsv2,
  bigorderquantity,
  weight,
  can_invoice,
})

const mine = (context: Context) => bigOrdersOf(context.device, signedIn(context))
const known = (context: Context, id: unknown) => bigOrderOf(context.device, signedIn(context), id)

/**
 * An unknown or absent name falls back to the first warehouse, which doAnotherOrder needs when
 * none of a supplier's goods are offered any more.
 */
const stationOf = (name: string | undefined) => (warehouses.find((each) => each.name === name) ?? warehouses[0]!).id

/** After its last sub-order a big order ends, and brings a member's rebate. */
function settleFor(context: Context, big: StoredBigOrder): void {
  // Has to run first, because it sets the status tested below. Cancelling can finish a big order
  // too, when the sub-orders left are all finished.
  settle(big)
  const account = signedIn(context)
  // keptGoods leaves out cancelled lines and what claims brought back, so the rebate rests on the
  // goods that were kept.
  if (account.user.vipflag && big.status === ORDER_STATUS.finished) earnRebate(context.device, account, big.id, keptGoods(big))
}

handle({
  'user/getBigorderList': ({ status, startdate, enddate, keyword, bigtype, q__addr_id, ...request }, context) => {
    const all = mine(context)
    const wanted = all.filter(
      (big) =>
        (filters[status]?.(big) ?? true) &&
        isKind(big, bigtype) &&
        (!startdate || big.date.date >= startdate) &&
        (!enddate || big.date.date <= enddate) &&
        (!keyword || big.bigordernum.includes(keyword.trim())) &&
        (!q__addr_id || big.addr?.id === Number(q__addr_id)),
    )
    // Taken from all orders, not the filtered ones, so the choice of addresses doesn't shrink with
    // the filters. The Map keeps one entry per address id.
    const addresses = [...new Map(all.flatMap(({ addr }) => (addr ? [[addr.id, addr] as const] : []))).values()]
    const page = paged(wanted.map(listed), request)
    // Addresses go along with the first page, where start is 0.
    return page.start ? page : { ...page, addresses }
  },
  'user/getBigorderDetail': ({ bid }, context) => {
    const big = known(context, bid)
    return { ...big, orderstat: statsOf(big) }
  },
  'user/getOrderDetail': ({ oid, itemid }, context) => {
    const { big, order } = subOrderOf(context.device, signedIn(context), oid)
    const invoice = invoiceFor(context.device, signedIn(context), { big, key: order.id })
    const record = invoice && recordOf(invoice)
    return { ...detailOf({ big, order }, itemid), invoice: record && { ...record, pdfurl: record.pdfurl?.trim() } }
  },

  'user/doOrdersAction': ({ ids, action, itemid }, context) => {
    const account = signedIn(context)
    const { big, order } = subOrderOf(context.device, account, ids)
    // A claim just gets the link to its form: no state changes, and settling is skipped.
    if (action === 'aftersales') {
      const { id } = orderItemOf(order, itemid)
      if (!order.sent) throw new Refusal('商品还没有发货，不能申请售后')
      return { goto: `/pages/me/order/aftersales?id=${order.id}&itemid=${id}&aftersalestype=1` }
    }
    if (action === 'receive') {
      // Refusing a second receipt also keeps settleFor from bringing the rebate again for a
      // finished order.
      if (!order.sent || order.received) throw new Refusal('该订单现在不能收货')
      receive(order)
    } else {
      // Sending, receiving and cancelling all clear cancelable, so a sub-order is refunded once at
      // most.
      if (!order.cancelable) throw new Refusal('卖家已经发货，不能取消了')
      // Must be worked out before cancel, because refundFor counts the sub-orders already
      // cancelled. With 110 paid for sub-orders of 60 and 40 and no deductions, cancelling the
      // first returns 60 and the second the remaining 50, fees included. Cancelled too early, the
      // first would count as the last one and return 50.
      const refund = refundFor(big, order)
      cancel(order)
      moveMoney(context.device, account, refund, `取消订单 ${order.ordernum}`)
    }
    settleFor(context, big)
    return { orders: [{ id: order.id }] }
  },
  'user/doBigorderReceive': ({ bid }, context) => {
    const big = known(context, bid)
    // Sub-orders not yet sent stay as they are, and then settle leaves the big order open.
    const open = big.orders.filter(({ sent, received }) => sent && !received)
    if (!open.length) throw new Refusal('没有可以收货的订单')
    open.forEach(receive)
    // Settles once after all receipts, so one request brings one rebate at most.
    settleFor(context, big)
    return { count: open.length }
  },
  'user/getLogisticsData': ({ lognum }, context) => {
    // The account is tested first so that a caller who isn't signed in can still ask about other
    // parcels. The number may be the big order's own or the carrier's.
    const big = context.device.account && mine(context).find((each) => [each.bigordernum, each.logisticsv2?.logisticnum].includes(lognum))
    return big
      ? { timeline: shipmentEvents(big), express_no: big.logisticsv2?.logisticnum }
      : { timeline: parcelEvents(context.device, lognum) ?? suppliesParcel(context, lognum) }
  },
  'user/getBigorderDownloadUrl': ({ boid }, context) => ({
    url: publish(context.origin, 'csv', 'text/csv', exportOf(known(context, boid))),
    fileType: 'csv',
  }),
  'user/addOrderComment': ({ orderid, itemsids, product_star, content }, context) => {
    const { order } = subOrderOf(context.device, signedIn(context), orderid)
    const items = itemsids.map((id) => orderItemOf(order, id))
    if (!order.received) throw new Refusal('收货后才能评价')
    // Checked before anything is written: one line with a comment refuses the whole request.
    if (items.some(({ comment }) => comment)) throw new Refusal('该商品已经评价过了')
    order.comment = { product_star, content }
    for (const item of items) item.comment = order.comment
    // Stays true until every line has a comment, so the lines can be commented in several goes.
    order.commentable = order.items.some(({ comment }) => !comment)
    return { count: items.length }
  },
  'main/decodeOrderNum': ({ num }, context) => {
    const all = mine(context)
    // Sub-order numbers are tried first and lead to their own page; a big order's number leads to
    // the list, searched by that number.
    const order = all.flatMap(({ orders }) => orders).find(({ ordernum }) => ordernum === num)
    if (order) return { url: `/pages/me/order/detail?id=${order.id}`, redirect: true }
    if (all.some(({ bigordernum }) => bigordernum === num)) return { url: `/pages/me/order/biglist?keyword=${num}` }
    throw new Refusal('没有找到该订单')
  },

  'user/getAftersales': ({ q__created__gte, q__created__lte, keyword, q__addr_id, ...request }, context) => {
    const days = claimsOf(mine(context)).filter(
      ({ big, claim: { created } }) =>
        (!q__created__gte || created.date >= q__created__gte) &&
        (!q__created__lte || created.date <= q__created__lte) &&
        (!keyword || big.bigordernum.includes(keyword.trim())) &&
        (!q__addr_id || big.addr?.id === Number(q__addr_id)),
    )
    return paged(
      days.map(({ entry }) => entry),
      request,
    )
  },
  'user/cancelAftersales': ({ subid, itemid }, context) => {
    const { order } = subOrderOf(context.device, signedIn(context), subid)
    cancelClaim(order, orderItemOf(order, itemid))
    return { count: 1 }
  },

  'user/recoverOrder': ({ orderid }, context) => {
    const account = signedIn(context)
    const { order } = subOrderOf(context.device, account, orderid)
    const rows = order.items.flatMap(({ pid, quantity }) => {
      const { stock, maxquantity, minquantity } = productOf(context.device, pid)
      // A maxquantity of 0 sets no limit. For 10 bought, 8 in stock and a maximum of 5, this gives
      // 5.
      const most = Math.min(quantity, stock, maxquantity || stock)
      // Lines that can't reach the minimum are dropped, as are those out of stock, where most is
      // 0.
      return most >= (minquantity || 1) ? [putOnList(context.device, account, pid, most, 'normal', false)] : []
    })
    // Nothing has been put on the list at this point, so refusing leaves no trace.
    if (!rows.length) throw new Refusal('这些商品都卖完了')
    return { carids: rows.map(({ id }) => id), ishours: !!order.supplier?.hours, whid: stationOf(rows[0]!.product.supplier_warehouse_text) }
  },
  'user/doAnotherOrder': ({ bid }, context) => ({
    groups: known(context, bid).orders.map(({ supplier, items }): RebuyGroup => {
      // Products that no longer exist are skipped; the rest get the price for this account as it
      // is now, not the one paid, and no more than the stock.
      const offered = items.flatMap(({ pid, quantity }) => {
        const product = products(context.device).get(pid)
        if (!product) return []
        const price = priceFor(signedIn(context), product)
        return [{ ...product, price, quantity: Math.min(quantity, product.stock), is_saling: true, weight: BUNDLE_WEIGHT }]
      })
      return {
        supplier: { ...supplier!, supliertrade: true, warehouse_id: stationOf(offered[0]?.supplier_warehouse_text) },
        items: offered,
      }
    }),
  }),
  'user/hideSupplierPProduct': ({ iid, pid }, context) => {
    // With a pid the product is switched directly; otherwise iid names an order line, which
    // decides for its equals.
    if (pid) return switchBlocked(signedIn(context), Number(pid))
    const all = mine(context).flatMap(({ orders }) => orders.flatMap(({ items, supplier }) => items.map((item) => ({ item, supplier }))))
    const chosen = all.find(({ item }) => item.id === Number(iid))
    if (!chosen) throw new Refusal('订单商品不存在')
    // Works as a switch: a marked line loses its mark, an unmarked one gets it.
    const mark = chosen.item.ishidepproduct ? undefined : { id: chosen.item.id }
    // Goes through all the buyer's orders, so lines with the same name and supplier agree
    // whichever of them was chosen.
    for (const { item, supplier } of all) {
      if (item.name === chosen.item.name && supplier?.id === chosen.supplier?.id) item.ishidepproduct = mark
    }
    setBlocked(context.device, signedIn(context), chosen.item.pid, !!mark)
    return mark ?? {}
  },
})
