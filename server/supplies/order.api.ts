/*
 * Lets a buyer list, cancel, receive and comment on orders and carry a claim to its refund. Every
 * handler gets its orders through ordersOf, which first brings them up to date, so the checks here
 * see expired payments, sent parcels and store answers already applied. A claim is opened on a
 * sent order, answered by the store after a wait, then accepted by the buyer for a refund or
 * withdrawn. Receiving the goods or taking the refund both close the order and open it for
 * comments.
 */
import { CLAIM_HANDLED, CLAIM_OPEN, type ShopCommentEntry, type ShopOrder } from '../../src/types/supplies/order.api'
import { now } from '../core/clock'
import { handle, paged, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { moveMoney } from '../wallet/wallet'
import { comments } from './comments'
import { cancel, ordersOf, placedOf } from './orders'

/**
 * Tabs may overlap: a paid order with a claim shows under both unreceive and aftersales. A status
 * not listed here shows all orders.
 */
const TABS: Record<string, (order: ShopOrder) => unknown> = {
  unpay: ({ finalpaid, canceled }) => !finalpaid && !canceled,
  unreceive: ({ finalpaid, received }) => finalpaid && !received,
  aftersales: ({ aftersales }) => aftersales,
  canceled: ({ canceled }) => canceled,
}

const own = (context: Context, id: unknown) => placedOf(ordersOf(context), id)
/**
 * Shared by plain receipt and a settled claim, so both ways end in the same state.
 */
const receive = (order: ShopOrder) => Object.assign(order, { received: timeValue(now()), commentable: true })

/** A buyer's orders of supplies, with their comments and claims. */
handle({
  'shop/getOrders': ({ start, end, status, ...request }, context) =>
    paged(
      ordersOf(context)
        .map(({ order }) => order)
        .filter(
          (order) => (!TABS[status] || TABS[status](order)) && (!start || order.date!.date >= start) && (!end || order.date!.date <= end),
        ),
      request,
    ),

  'shop/getOrderDetail': ({ oid }, context) => own(context, oid).order,

  'shop/ordersAction': ({ ids, action }, context) => {
    // parseInt stops at the first character that is no digit, so "7001,7002" acts on 7001 alone.
    const placed = own(context, parseInt(String(ids), 10))
    const { order } = placed
    if (action === 'cancel') {
      if (!TABS.unpay!(order)) throw new Refusal('订单已支付或已取消')
      cancel(context.device, signedIn(context), placed)
    } else {
      // Reached by every action other than cancel. A settled claim has set received too, so it is
      // stopped here and not by the claim check below.
      if (!order.sent || order.received) throw new Refusal('订单当前不能收货')
      if (order.aftersales) throw new Refusal('请先完成或撤销售后')
      receive(order)
    }
    return { orders: [{ id: order.id }] }
  },

  'shop/addOrderComment': ({ datajson }, context) => {
    const entries = JSON.parse(datajson) as ShopCommentEntry[]
    const lineOf = (order: ShopOrder, oiid: number) => order.items!.find(({ id }) => id === oiid)
    // The request names no order: it is the one that contains all the commented lines. With no
    // entries every order would fit, hence the length check that follows.
    const order = ordersOf(context).find((each) => entries.every(({ oiid }) => lineOf(each.order, oiid)))?.order
    if (!entries.length || !order?.commentable) throw new Refusal('该订单不能评价')
    const { id: author, user } = signedIn(context)
    for (const { oiid, content, product_star, service_star } of entries) {
      // Product and store are read from the order line, not from the request.
      const about = { product: lineOf(order, oiid)!.shopproduct!.id, store: order.shopseller!.id }
      comments(context.device).unshift({ ...about, author, name: user.name ?? '', content, product_star, service_star, at: now() })
    }
    // Closes commenting, so an order is commented once. Only the first entry is kept on the order
    // itself.
    Object.assign(order, { commentable: false, comment: entries[0] })
    return {}
  },

  'shop/getOrderAftersales': ({ oid }, context) => {
    const { order } = own(context, oid)
    return { ...order, productinfo: order.items!.map(({ name, quantity }) => `${name}×${quantity}`).join('，') }
  },

  'shop/saveAftersalesApply': ({ soid, datajson }, context) => {
    const placed = own(context, soid)
    const { order } = placed
    if (!order.sent || order.received) throw new Refusal('该订单不能申请售后')
    const { describe, expect, images, video, aftersalereason, quantity: typed } = JSON.parse(datajson)
    // Typed text is converted first; an empty one becomes 0 and is refused. The upper limit is the
    // quantity of the whole order, not of one line.
    const quantity = Number(typed)
    if (!Number.isInteger(quantity) || quantity < 1 || quantity > order.quantity) throw new Refusal('涉及数量不正确')
    // Applying again replaces the claim, including any store answer, and the wait for an answer
    // starts over. The claim shares the order's id.
    order.aftersales = {
      id: order.id,
      status: CLAIM_OPEN,
      describe,
      expect,
      video,
      aftersalereason,
      quantity,
      images: String(images).split(';'),
    }
    placed.claimedAt = timeValue(now()).timestamp
    return {}
  },

  'shop/cancelAftersales': ({ aid }, context) => {
    const order = ordersOf(context).find((each) => each.order.aftersales?.id === Number(aid))?.order
    // The status stays open after the store has answered, so a claim can be withdrawn until the
    // buyer accepts the refund.
    if (order?.aftersales?.status !== CLAIM_OPEN) throw new Refusal('售后不存在或已处理')
    order.aftersales = null
    return {}
  },

  'shop/handleAftersales': ({ orderid }, context) => {
    const { order } = own(context, orderid)
    const claim = order.aftersales
    // Needs the store's answer, which sets the amount, and refuses a second call that would pay
    // the refund twice.
    if (!claim?.sellerhandled || claim.handled) throw new Refusal('售后尚未处理或已完成')
    moveMoney(context.device, signedIn(context), claim.discountsmoney!, `资材售后退款 ${order.ordernum}`)
    Object.assign(claim, { status: CLAIM_HANDLED, handled: timeValue(now()), result: `已退款${claim.discountsmoney}元到钱包` })
    receive(order)
    return {}
  },
})
