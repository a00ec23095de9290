/*
 * Answers the requests about transfer orders that are already stored: listing and viewing them,
 * bidding, accepting, cancelling, sending and receiving. Each handler finds its order and refuses
 * the wrong person or status before it changes the order in place. An order goes from WAITING to
 * GRABBED through agree, then to DELIVERED and FINISHED, or ends as CANCELLED. The money in
 * transfer.payment goes back to the publisher on a cancellation and to the holder once receipt is
 * confirmed.
 */
import { gcj02towgs84 } from '../../src/services/format/gcj02'
import { addMoney, subtractMoney } from '../../src/services/format/money'
import {
  CANCELLED,
  DELIVERED,
  FINISHED,
  GRABBED,
  OFFERS_ALLOWED,
  OFFER_OPEN,
  STATUS_OF_TAB,
  UNPAID,
  WAITING,
} from '../../src/types/transfer-hall/states'
import { now } from '../core/clock'
import { handle, paged, Refusal, signedIn, timeValue } from '../core/handlers'
import { notifyUser } from '../core/notices'
import { agree, openOffer, ownOrder, payOut, sharedOrder, voidOffers } from './dealing'
import type { Transfer } from './stored-transfer'
import { acceptedOf, floristOf, transferOf, transfers, viewOf } from './transfers'

const KM_PER_DEGREE = 111.2
/**
 * Shared by all devices, so that a new offer's id is unique: deleteBarginItem finds the order by
 * offer id and offerer alone. Seeded offers have ids up to 80, well below the first one here,
 * 1001.
 */
let lastOffer = 1000

/**
 * A tab without an entry falls back to the order's own status, which equals itself, so it lists
 * every status but UNPAID.
 */
const onTab = (tab: string) => (transfer: Transfer) =>
  transfer.status === (STATUS_OF_TAB[tab] ?? transfer.status) && transfer.status !== UNPAID
/**
 * The status stays WAITING after the deadline, so the time has to be compared on each call.
 */
const isToBeHad = ({ status, terms }: Transfer) => status === WAITING && terms.ends > now()

/**
 * Flat-earth distance in km, with the point given as longitude, then latitude. Degrees of
 * longitude shrink with the cosine of the latitude: at 25° north, 0.01° east is about 1.01 km,
 * while 0.01° north is 1.11 km.
 */
function distanceOf({ terms }: Transfer, [east, north]: number[]): number {
  const across = (Number(terms.longitude) - east!) * Math.cos((north! * Math.PI) / 180)
  return Math.hypot(across, Number(terms.latitude) - north!) * KM_PER_DEGREE
}

handle({
  'florist/getRobTransOrder': (request, context) => {
    const account = signedIn(context)
    const here = gcj02towgs84(Number(request.user_longitude), Number(request.user_latitude))
    const listed = transfers(context.device).filter(
      (each) => onTab(request.status)(each) && (isToBeHad(each) || acceptedOf(each)?.by.id === account.id),
    )
    return paged(
      listed.map((each) => ({ ...viewOf(each, account), distance: distanceOf(each, here) })),
      request,
    )
  },
  'florist/getSendTransOrder': (request, context) => {
    const account = signedIn(context)
    const listed = transfers(context.device).filter((each) => onTab(request.status)(each) && each.publisher.id === account.id)
    return paged(
      listed.map((each) => viewOf(each, account)),
      request,
    )
  },
  'florist/getFloristTransOrderDetail': ({ id }, context) => {
    const account = signedIn(context)
    const transfer = transferOf(context.device, id)
    // A waiting order is open to any signed-in user, any other to its two sides. Passing the
    // order's own status makes the state check succeed, so that just the person is tested.
    if (transfer.status !== WAITING) sharedOrder(context, id, transfer.status)
    // A set of account ids: a second look by the same user does not raise the page views.
    transfer.viewers.add(account.id)
    return viewOf(transfer, account)
  },
  'florist/saveFloristRobItem': ({ id, price }, context) => {
    const account = signedIn(context)
    const transfer = transferOf(context.device, id)
    if (transfer.publisher.id === account.id) throw new Refusal('不能抢自己的单子')
    if (!isToBeHad(transfer)) throw new Refusal('来晚了，该订单已被抢或已截止')
    // No price means taking the order at the publisher's price. The negated comparison also
    // refuses NaN.
    if (price !== undefined && (transfer.terms.quoteway !== OFFERS_ALLOWED || !(addMoney(price) > 0)))
      throw new Refusal('该订单不接受这个还价')
    const offer = {
      id: ++lastOffer,
      by: floristOf(account),
      price: addMoney(price ?? transfer.payment),
      status: OFFER_OPEN,
      updated: timeValue(now()),
    }
    // A florist has one offer per order, so a new one replaces the last. It must be in the list
    // even when agreed at once, because agree does not add it and acceptedOf looks for the holder
    // there.
    transfer.offers = [...transfer.offers.filter(({ by }) => by.id !== account.id), offer]
    if (price === undefined) agree(transfer, offer)
    return { id: offer.id }
  },
  'florist/deleteBarginItem': ({ bargin_id }, context) => {
    const account = signedIn(context)
    const transfer = transfers(context.device).find(({ offers }) =>
      offers.some(({ id, by }) => id === Number(bargin_id) && by.id === account.id),
    )
    if (!transfer) throw new Refusal('还价不存在')
    // openOffer throws for an accepted or void offer before anything is removed, so a holder
    // cannot drop an order this way.
    transfer.offers.splice(transfer.offers.indexOf(openOffer(transfer, bargin_id)), 1)
    return { id: transfer.id }
  },
  'florist/acceptBarginItem': ({ trans_id, bargin_id }, context) => {
    const transfer = ownOrder(context, trans_id, WAITING)
    const offer = openOffer(transfer, bargin_id)
    if (offer.price > transfer.payment) throw new Refusal('请先支付差价')
    // Must come before agree, which overwrites payment with the offer's price. With 200 held, an
    // offer of 185 returns 15; one of 220 was refused above until the 20 are paid.
    payOut(context, transfer.publisher, subtractMoney(transfer.payment, offer.price), '转单退回差价')
    agree(transfer, offer)
    return { id: transfer.id }
  },
  'florist/checkAccept': ({ trans_id, bargin_id, diff_price }, context) => {
    const transfer = ownOrder(context, trans_id, WAITING)
    // Changes nothing; it confirms the difference the client is about to pay, as in 220 - 200 - 20
    // = 0.
    if (subtractMoney(openOffer(transfer, bargin_id).price, transfer.payment, diff_price)) throw new Refusal('还价已变化，请刷新')
    return { id: transfer.id }
  },
  'florist/cancleTransOrder': ({ id, resason = '' }, context) => {
    const transfer = sharedOrder(context, id, WAITING, GRABBED)
    if (transfer.cancelling) throw new Refusal('已有取消申请在处理中')
    // Once a florist holds the order, cancelling needs the other side's consent, so this records a
    // request. A waiting order has no holder, so its publisher cancels it at once.
    if (transfer.status === GRABBED) transfer.cancelling = { by: signedIn(context).id, reason: resason }
    else {
      voidOffers(transfer)
      transfer.status = CANCELLED
      payOut(context, transfer.publisher, transfer.payment, '取消转单退款')
    }
    return { id: transfer.id }
  },
  'florist/replyCancelRequest': ({ id, reply }, context) => {
    const transfer = sharedOrder(context, id, GRABBED)
    if (!transfer.cancelling || transfer.cancelling.by === signedIn(context).id) throw new Refusal('对方没有申请取消')
    // Any answer ends the request; an answer other than consent leaves the order GRABBED.
    transfer.cancelling = undefined
    if (reply === '同意') {
      transfer.status = CANCELLED
      payOut(context, transfer.publisher, transfer.payment, '取消转单退款')
    }
    return { id: transfer.id }
  },
  'florist/revokeCancel': ({ trans_id }, context) => {
    const transfer = sharedOrder(context, trans_id, GRABBED)
    if (transfer.cancelling?.by !== signedIn(context).id) throw new Refusal('没有可撤回的申请')
    transfer.cancelling = undefined
    return { id: transfer.id }
  },
  'florist/sendGoods': ({ id, images }, context) => {
    const transfer = sharedOrder(context, id, GRABBED)
    if (transfer.publisher.id === signedIn(context).id) throw new Refusal('只有抢单方可以发货')
    if (!/^https?:/.test(images)) throw new Refusal('请上传发货图片')
    // Sending drops a cancellation request that is still unanswered.
    Object.assign(transfer, { status: DELIVERED, cancelling: undefined })
    return { id: transfer.id }
  },
  'florist/receiveGoods': ({ id }, context) => {
    const transfer = sharedOrder(context, id, DELIVERED)
    // The holder's call just reminds the publisher; the publisher's own call finishes the order
    // and pays the holder. A delivered order has an accepted offer, hence the assertion.
    if (transfer.publisher.id !== signedIn(context).id) {
      notifyUser(context.device, transfer.publisher.id, { title: '转单提醒', content: '您的转单已送达，请确认收货' })
    } else {
      transfer.status = FINISHED
      payOut(context, acceptedOf(transfer)!.by, transfer.payment, '转单收入')
    }
    return { id: transfer.id }
  },
})
