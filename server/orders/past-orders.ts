/*
 * Builds a history of twelve purchases for an account, from 27 days ago to a tenth of a day ago,
 * and brings each to its own state. Products, quantities and fees follow from the position in
 * `fates`, without chance, so equal goods and prices give equal orders. `add` stores a purchase
 * and returns its big orders, on which the matching change is then run.
 */
import { multiplyMoney } from '../../src/services/format/money'
import { formatDate } from '../../src/services/format/time'
import type { CartRow } from '../../src/types/product/product'
import { offerMessage } from '../claims/claims'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { DAY, timeValue } from '../core/handlers'
import { firstGoods, priceFor } from '../product/products'
import { cancel, deliver, finish, send, settle } from './order-states'
import type { Purchase, StoredBigOrder } from './stored-order'

/**
 * Must return the stored objects themselves, because the changes are written on them.
 */
type Add = (purchase: Purchase) => StoredBigOrder[]

/** How a past order has gone on since it was paid. */
const fates: [daysAgo: number, change: (order: StoredBigOrder, buyer: Account) => void][] = [
  [27, (order) => (finish(order), (order.can_invoice = { can: false, yikai: true }))],
  [24, finish],
  [21, finish],
  [18, finish],
  [15, finish],
  [12, finish],
  [9, finish],
  [7, cancelled],
  [5, (order) => (finish(order), (order.feedback = { id: order.id }))],
  [3, delivered],
  [1, send],
  [0.1, () => {}],
]

/**
 * The sub-orders are cancelled first, so `settle` meets them in that state.
 */
function cancelled(big: StoredBigOrder): void {
  big.orders.forEach(cancel)
  settle(big)
}

/** Has arrived, and one flower was not as it should be. */
function delivered(big: StoredBigOrder, buyer: Account): void {
  send(big)
  deliver(big)
  // The claim goes on the first line of the first sub-order; the other lines are merely delivered.
  const [order] = big.orders
  const [item] = order!.items
  order!.aftersales_id = item!.id
  // The offer is 30% of the price of one bundle: 6 for a price of 20. The claim is dated one day
  // ago, two days after the purchase, and the supplier's offer follows an hour later.
  const [describe, at, offer] = ['打开包装后发现有三枝断头，外瓣发黑。', now() - DAY, multiplyMoney(item!.price, 0.3)]
  const time = formatDate(new Date(at), 'yyyy-MM-dd hh:mm:ss')
  item!.aftersales = {
    describe,
    quantity: 3,
    expect: '退款',
    images: [item!.image!],
    status: 0,
    created: timeValue(at),
    aftersalereason: '花头受损',
    reasons: ['1'],
    offer,
    communicate: [
      { id: buyer.id, genre: 'buyer', name: buyer.user.name, time, text: describe, images: item!.image },
      { genre: 'service', name: '小蔡', time, text: '您好，售后已经转给供货商，请留意回复。' },
      offerMessage(order!, offer, at + DAY / 24),
    ],
  }
}

/** Where the flower shops of the city have collected the orders of their last days. */
const USUAL_SITE = { id: 4, name: '盘龙江自提点', address: '北京路延长线 612 号' }
/**
 * Account ids. They collect the purchases of less than six days ago, which are the last four of
 * `fates`.
 */
const COLLECTING = new Set([1, 2, 10])

/** Gives an account the purchases of its last weeks. */
export function seedOrders(device: Device, account: Account, add: Add): void {
  fates.forEach(([daysAgo, change], at) => {
    // what one sub-station sells, of two or three suppliers; nobody buys of himself
    const own = firstGoods(device).filter(({ id, supplier }) => id % 3 === at % 3 && supplier?.id !== account.user.supplier?.id)
    const rows = Array.from({ length: 2 + (at % 3) }, (_, n): CartRow => {
      // `own` must hold at least one product, since a remainder by 0 gives no index.
      const product = own[(at * 5 + n * 3) % own.length]!
      // Stays within 5 to 20. The fifth purchase has `at` 4 and three rows, with quantities 17, 5
      // and 9.
      const quantity = 5 + ((at * 7 + n * 4) % 16)
      return { id: n, product_id: product.id, itemtype: 0, quantity, price: priceFor(account, product, quantity), product }
    })
    // The fourth purchase, with `at` 3, has transport 39, commission 8.5 and coupon 10.
    const fees = { transportfee: 36 + at, packagefee: 12, buyercomm: at % 2 ? 8.5 : 0, coupon: at % 4 === 3 ? 10 : 0 }
    const pickupsite = COLLECTING.has(account.id) && daysAgo < 6 ? USUAL_SITE : undefined
    add({
      rows,
      pickupsite,
      at: now() - daysAgo * DAY,
      ...fees,
      paytype: '微信支付',
      remark: at % 3 ? undefined : '玫瑰请不要打刺，谢谢',
    }).forEach((big) => change(big, account))
  })
}
