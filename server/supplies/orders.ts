/*
 * Builds orders and keeps each account's list of them, moving them along as time passes. There is
 * no timer: ordersOf runs catchUp over the list on every read, which cancels, sends and answers
 * claims according to the clock and then sets the status. Callers should therefore reach orders
 * through ordersOf and not rely on a status held from earlier. newOrder only builds the record;
 * taking stock, spending the coupon and adding to the list are left to the checkout, and cancel
 * undoes the first two.
 */
import { addMoney, subtractMoney } from '../../src/services/format/money'
import { $maskPhone } from '../../src/services/format/text'
import { formatDate } from '../../src/services/format/time'
import type { LogisticsEvent } from '../../src/types/orders/order'
import type { ReceivingAddress } from '../../src/types/places/address'
import { CLAIM_OPEN, CLAIMED, FINISHED, PAY_WINDOW, type ShopOrder } from '../../src/types/supplies/order.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { DAY, daysAgo, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { handOver, type Held } from '../coupons/coupons'
import { addressOf } from '../places/addresses'
import { moneyOf, priceOf, type Goods } from './cart'
import { attributesOf, productView, sellerView, skuView, supplies } from './catalogue'

/** Nobody plays the stores: they send, and answer a claim, after this many seconds. */
const STORE_TAKES = 60

/** An order with what only the server knows of it. */
export interface Placed {
  order: ShopOrder
  /**
   * Refers to the live supplies and variants, so that canceling can put the quantities back.
   */
  goods: Goods[]
  carrier: string
  remark?: string
  /**
   * Kept so that it can be given back if the order is canceled.
   */
  coupon?: Held
  /** Unix seconds of the claim's last change */
  claimedAt?: number
}

/**
 * Shared by the device's accounts, which keeps order ids unique among them; the first is 7001.
 */
const counter = marketSlice(() => ({ last: 7000 }))

type Terms = Omit<Placed, 'order'> & { address: ReceivingAddress; freight: number; at?: number }

/**
 * Address and freight end up only inside the order, while goods, coupon, carrier and remark stay
 * beside it. Goods must not be empty, since the first one names the store.
 */
export function newOrder(device: Device, { address, freight, at = now(), ...placed }: Terms): Placed {
  const { goods, coupon } = placed
  const id = ++counter(device).last
  const created = timeValue(at)
  const totalprice = moneyOf(goods)
  // Capped at the price of the goods, so a coupon never pays for freight: 20 off goods of 15 with
  // freight 6 takes off 15 and leaves 6 to pay.
  const discount = Math.min(coupon?.promotionvalue ?? 0, totalprice)
  const order: ShopOrder = {
    id,
    ordernum: `Z${created.date.replaceAll('-', '')}${id}`,
    status: 0,
    created,
    date: created,
    count: goods.length,
    quantity: goods.reduce((sum, { quantity }) => sum + quantity, 0),
    totalprice,
    transportfee: freight,
    otherfee: 0,
    buyercomm: 0,
    discount,
    finalprice: subtractMoney(addMoney(totalprice, freight), discount),
    receiver: address.receiver,
    maskname: $maskPhone(address.telphone),
    area_text: address.areanames,
    address: address.address,
    shopseller: sellerView(goods[0]!.supply.store, device.origin),
    items: goods.map((each, place) => {
      const { supply, variant, quantity } = each
      // Goods without a variant have no sku, and their line falls back to the first product
      // picture.
      const skudata = variant ? skuView(supply, variant, device.origin) : null
      return {
        id: id * 100 + place,
        name: supply.name,
        quantity,
        price: priceOf(each),
        shopproduct: { id: supply.id },
        skudata,
        image: skudata?.images ?? productView(supply, device.origin).images!.split(';')[0],
        attr_text: attributesOf(variant)
          .map(({ name, value }) => `${name}：${value}`)
          .join(' '),
      }
    }),
  }
  return { ...placed, order }
}

/** Takes goods from the stock, or with -1 puts them back. */
export function takeStock(goods: Goods[], sign = 1): void {
  // Supply and variant stock move together. With 3 taken, a stock of 10 becomes 7 and sales rise
  // by 3; a sign of -1 reverses both.
  for (const { supply, variant, quantity } of goods) {
    supply.stock -= sign * quantity
    supply.sales += sign * quantity
    if (variant) variant.stock -= sign * quantity
  }
}

/**
 * Does not check the order's state. Callers must make sure it is unpaid and not yet canceled, or
 * the stock would be put back twice.
 */
export function cancel(device: Device, account: Account, { order, goods, coupon }: Placed): void {
  order.canceled = timeValue(now())
  takeStock(goods, -1)
  if (coupon) handOver(device, account, coupon, 1)
}

function pastOrders(account: Account, device: Device): Placed[] {
  const address = addressOf(device, account)
  // An order needs a receiver, so an account without an address starts with an empty list.
  if (!address) return []
  const past = (days: number, ids: number[], more: Partial<ShopOrder>): Placed => {
    // Ids are used as positions counted from 1, which needs the catalogue to be in id order
    // without gaps. Quantities grow from 2: [8, 4] gives 2 and 3.
    const goods = ids
      .map((id) => supplies(device)[id - 1]!)
      .map((supply, at) => ({ supply, variant: supply.variants[0], quantity: 2 + at }))
    const placed = newOrder(device, { goods, address, freight: 8, carrier: '快递', at: now() - days * DAY })
    // Marked as paid unless canceled; an unpaid order this old would be canceled on the first
    // read.
    Object.assign(placed.order, more.canceled ? {} : { finalpaid: daysAgo(days) }, more)
    return placed
  }
  const aftersales = { status: CLAIM_OPEN, describe: '有一只瓶口磕裂了', quantity: 1, expect: '退这一只的钱', aftersalereason: [1] }
  const claimed = past(5, [7], {})
  claimed.order.aftersales = { ...aftersales, id: claimed.order.id, images: [claimed.order.items![0]!.image!] }
  // A day old, so the store's answer is already there when the list is first read.
  claimed.claimedAt = daysAgo(1).timestamp
  return [
    past(2, [1, 2, 5, 9], {}),
    claimed,
    past(9, [8, 4], { received: daysAgo(6), commentable: true }),
    past(14, [13], { canceled: daysAgo(14) }),
    past(21, [18], { received: daysAgo(18), comment: { product_star: 5, content: '质量好,物流快' } }),
  ]
}

const books = userSlice(pastOrders)

/**
 * The first match wins. Received comes before aftersales because a settled claim stays on the
 * order, which must then show as finished.
 */
const stateOf = ({ canceled, received, aftersales, sent, finalpaid }: ShopOrder): [status: number, text: string] =>
  canceled
    ? [-1, '已取消']
    : received
      ? [FINISHED, '已完成']
      : aftersales
        ? [CLAIMED, '售后中']
        : sent
          ? [5, '待收货']
          : finalpaid
            ? [1, '待发货']
            : [0, '待付款']

/** What has happened to an order by now. */
function catchUp(device: Device, account: Account, placed: Placed): void {
  // The order of steps matters: a payment that ran out cancels first, sending needs a payment, and
  // the status is derived last from what the steps have set. Each step checks its own result, so
  // repeated reads change nothing twice.
  const { order, carrier, claimedAt } = placed
  // Order times are in seconds, the clock in milliseconds.
  const isPast = (timestamp: number) => timestamp * 1000 <= now()
  if (!order.finalpaid && !order.canceled && isPast(order.created!.timestamp + PAY_WINDOW)) cancel(device, account, placed)
  if (order.finalpaid && !order.sent && isPast(order.finalpaid.timestamp + STORE_TAKES)) {
    // Stamped with the moment it was due, not the moment of reading, so an order first read hours
    // later still shows as sent 60 seconds after payment.
    order.sent = timeValue((order.finalpaid.timestamp + STORE_TAKES) * 1000)
    order.logistnumber = `ZC5320${order.id}`
    order.logisticsdata = { sltype: carrier, ordernumber: order.logistnumber }
  }
  const claim = order.aftersales
  if (claim && !claim.sellerhandled && isPast(claimedAt! + STORE_TAKES)) {
    claim.sellerhandled = timeValue((claimedAt! + STORE_TAKES) * 1000)
    // A claim doesn't say which line it concerns, so the lowest price counts. With prices 12 and
    // 30 and a quantity of 2 the refund is 24, or 20 if only 20 was paid for the order.
    const cheapest = Math.min(...order.items!.map(({ price }) => price))
    claim.discountsmoney = Math.min(order.finalprice, addMoney(cheapest * Number(claim.quantity)))
    claim.sellerresult = '非常抱歉，同意按涉及数量退款'
  }
  ;[order.status, order.status_text] = stateOf(order)
}

/** The caller's orders, newest first. */
export function ordersOf(context: Context): Placed[] {
  const account = signedIn(context)
  const all = books(context.device, account)
  for (const placed of all) catchUp(context.device, account, placed)
  // The kept list itself, not a copy: the checkout adds new orders by putting them in front of it.
  return all
}

export function placedOf(all: Placed[], id: unknown): Placed {
  const placed = all.find(({ order }) => order.id === Number(id))
  if (!placed) throw new Refusal('订单不存在')
  return placed
}

/** Where a parcel of supplies has been, newest first; nothing for another number. */
export function suppliesParcel(context: Context, number: string): LogisticsEvent[] | undefined {
  // The account is tested first, so a caller who isn't signed in gets nothing instead of reaching
  // signedIn.
  const sent = context.device.account && ordersOf(context).find(({ order }) => order.logistnumber === number)?.order.sent
  if (!sent) return
  // Hours are counted from sending, and the latest step stands first to give the promised order.
  const way: [hours: number, event: Omit<LogisticsEvent, 'time'>][] = [
    [40, { status: '派送中', event: '快递员正在为您派送', phone: '13800000070' }],
    [18, { status: '运输中', event: '快件已到达目的地转运中心' }],
    [0, { status: '已揽收', event: '商家已发货，快件已揽收' }],
  ]
  return way.flatMap(([hours, event]) => {
    const at = (sent.timestamp + hours * 3600) * 1000
    // Steps still ahead are left out: 20 hours after sending, the 18 and 0 hour events are listed
    // and the 40 hour one is not.
    return at <= now() ? [{ ...event, time: formatDate(new Date(at), 'yyyy-MM-dd hh:mm:ss') }] : []
  })
}
