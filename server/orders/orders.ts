/*
 * Turns a paid purchase into stored big orders and finds them again for the account that owns
 * them. Rows are split by `supplier_warehouse_text` into big orders, then by supplier into
 * sub-orders, then into lines. Big orders, sub-orders and lines draw their ids from one counter in
 * the account's book. Both new and seeded purchases go through `addTo`, while the lookups of big
 * orders and sub-orders go through `bigOrdersOf`, which first moves on what is due.
 */
import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import type { TimeValue } from '../../src/types/account/user'
import { ORDER_STATUS } from '../../src/types/orders/order'
import { ITEM_TYPES, type CartRow } from '../../src/types/product/product'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { Refusal, timeValue } from '../core/handlers'
import { tellUser } from '../messages/inbox'
import { addressOf } from '../places/addresses'
import { priceFor } from '../product/products'
import { deliver, send } from './order-states'
import { seedOrders } from './past-orders'
import type { Purchase, StoredBigOrder, StoredItem, StoredOrder } from './stored-order'

/** kg */
export const BUNDLE_WEIGHT = 0.8

/**
 * A type that is not listed here is shown as '普通' by `subOrder`.
 */
const KINDS: Record<number, string> = {
  [ITEM_TYPES.normal]: '普通',
  [ITEM_TYPES.seckill]: '秒杀',
  [ITEM_TYPES.collects]: '集采',
  [ITEM_TYPES.wxvideo]: '视频号',
  [ITEM_TYPES.hours]: '小时达',
}

/** A user's big orders, newest first. */
const books = userSlice((account, device) => {
  // `lastId` is raised before use, so account 3 starts at 30001. The step of 10,000 leaves 9,999
  // ids before the range of account 4 begins.
  const book = { lastId: account.id * 10_000, orders: [] as StoredBigOrder[] }
  // The book is handed to `addTo` directly because it is still being made here. `seedOrders` goes
  // from the oldest purchase to the newest, and `addTo` puts the later one in front, which gives
  // the order newest first.
  if (account.hasPast) seedOrders(device, account, (purchase) => addTo(book, device, account, purchase))
  return book
})
type Book = ReturnType<typeof books>

/** Nobody packs or drives here: a new order arrives by itself once it can no longer be cancelled. */
export const ARRIVES_AFTER = 5 * 60_000
/**
 * Holds the orders made without a date of their own. Seeded ones stay out, so a seeded order that
 * is still paid does not move on by itself. Membership goes by object identity: a stored order
 * must be changed in place, as a copy would no longer be found here.
 */
const underWay = new WeakSet<StoredBigOrder>()

/**
 * There is no timer: orders are moved on when they are read. The array is the one in the book, not
 * a copy.
 */
export function bigOrdersOf(device: Device, account: Account): StoredBigOrder[] {
  const { orders } = books(device, account)
  for (const big of orders) {
    // `timestamp` is in seconds and `now()` in milliseconds. An order with timestamp 1,000 is due
    // once `now()` reaches 1,000,000 + 300,000 = 1,300,000. The status test leaves alone an order
    // that has already left the paid state.
    if (!underWay.has(big) || big.status !== ORDER_STATUS.paid || now() < big.date.timestamp * 1000 + ARRIVES_AFTER) continue
    send(big)
    deliver(big)
  }
  return orders
}

/** Makes the big orders of a purchase, one for each sub-station, with a sub-order for each supplier. */
export function createBigOrders(device: Device, account: Account, purchase: Purchase): StoredBigOrder[] {
  const made = addTo(books(device, account), device, account, purchase)
  // A purchase with a date of its own is history: it gets no message and is not put under way.
  for (const big of purchase.at ? [] : made) {
    underWay.add(big)
    const content = `订单 ${big.bigordernum} 已付款，共 ${big.bigorderquantity} 扎，我们会尽快为您打包发货。`
    tellUser(device, account, { title: '下单成功', content, link: '/pages/me/order/biglist' })
  }
  return made
}

/** The rows in groups of one key each, in the order in which the keys come. */
function rowsBy(rows: CartRow[], keyOf: (row: CartRow) => unknown): CartRow[][] {
  // A Map keeps the order in which keys were first set. Rows with keys A, B, A give two groups,
  // the first holding rows one and three. Rows whose key is undefined share a group.
  const groups = new Map<unknown, CartRow[]>()
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row])
  return [...groups.values()]
}

/**
 * Used for live and seeded purchases alike. A purchase without rows makes no big order and leaves
 * the book as it was.
 */
function addTo(book: Book, device: Device, account: Account, purchase: Purchase): StoredBigOrder[] {
  const stations = rowsBy(purchase.rows, ({ product }) => product.supplier_warehouse_text)
  // fees and deductions are those of the whole purchase: the first big order carries them
  const made = stations.map((rows, at) => bigOrder(book, device, account, at ? { ...withoutFees(purchase), rows } : { ...purchase, rows }))
  // One `unshift` of the whole list keeps its inner order: stations A and B come out as A, B, then
  // the older orders, with the fees on A.
  book.orders.unshift(...made)
  return made
}

/**
 * Names what is kept, not what is dropped. A new field of `Purchase` reaches the second and later
 * big orders only if it is added here too. The caller replaces `rows` by those of the station.
 */
const withoutFees = ({ rows, address, at, pickupsite, remark, logistics, freeFreight, paytype }: Purchase): Purchase => ({
  rows,
  address,
  at,
  pickupsite,
  remark,
  logistics,
  freeFreight,
  paytype,
})

function bigOrder(book: Book, device: Device, account: Account, purchase: Purchase): StoredBigOrder {
  const { rows, at = now(), pickupsite, freeFreight = false, rebate = 0, coupon = 0 } = purchase
  const { transportfee = 0, shortfee = 0, packagefee = 0, otherfee = 0, buyercomm = 0 } = purchase
  const date = timeValue(at)
  const id = ++book.lastId
  const orders = rowsBy(rows, ({ product }) => product.supplier?.id).map((own) => subOrder(book, account, own, date, purchase))
  // Null counts as not given, so it too falls back to the account's own address.
  const addr = purchase.address ?? addressOf(device, account) ?? null
  // Bundles, not rows: quantities 4 and 6 make 10, and a possible weight of 8 kg.
  const bundles = rows.reduce((sum, { quantity }) => sum + quantity, 0)
  const productfee = addMoney(...orders.map(({ totalprice }) => totalprice))
  // Rebate and coupon are stored beside this sum and not taken off it. Goods of 100 with transport
  // 36 and packaging 12 give 148, whatever the coupon.
  const allfee = addMoney(productfee, buyercomm, transportfee, shortfee, packagefee, otherfee)
  return {
    id,
    bigordernum: `B${date.date.replaceAll('-', '')}${id}`,
    date,
    status: ORDER_STATUS.paid,
    bigtype: 0,
    orders,
    payment: allfee,
    settlement: 0,
    productfee,
    buyercomm,
    alltransportfee: transportfee,
    packagefee,
    otherfee,
    allfee,
    rebordermoney: rebate,
    usercounp_money: coupon,
    presettlement: 0,
    is_free_trans: freeFreight,
    shortfee,
    bigorderquantity: bundles,
    weight: 0,
    possibleweight: multiplyMoney(BUNDLE_WEIGHT, bundles),
    piecenum: 0,

    addr,
    receivermsg: addr ? `${addr.receiver} ${addr.telphone}` : '',
    remark: purchase.remark,
    logisticsmsg: purchase.logistics ?? '快递',

    pickupsite: pickupsite && { id: pickupsite.id, name: pickupsite.name, address: pickupsite.address },
    pickupsite_text: pickupsite?.name,
    pickupsite_address: pickupsite?.address,
    bigordermark: '',
    can_invoice: { can: false, yikai: false },
  }
}

/** A ledger row that holds such a number opens the order. */
export const orderNumber = ({ date }: TimeValue, id: unknown): string => `S${date.replaceAll('-', '')}${id}`

/**
 * `rows` must not be empty, which `rowsBy` ensures. Supplier and kind are read from the first row,
 * so a sub-order of mixed kinds shows the kind of that row.
 */
function subOrder(book: Book, account: Account, rows: CartRow[], date: TimeValue, { paytype = '余额支付' }: Purchase): StoredOrder {
  const id = ++book.lastId
  const items = rows.map((row) => orderItem(++book.lastId, account, row))
  const totalprice = addMoney(...items.map(({ sumprice }) => sumprice))
  return {
    id,
    ordernum: orderNumber(date, id),
    supplier: rows[0]!.product.supplier,
    itemtype_text: KINDS[rows[0]!.itemtype] ?? '普通',
    status: ORDER_STATUS.paid,
    status_text: '待发货',
    cancelable: true,
    cancelabletime: 0,
    items,
    created: date,
    finalpaid: date,
    count: items.length,
    quantity: rows.reduce((sum, { quantity }) => sum + quantity, 0),
    totalprice,
    finalprice: totalprice,
    discount: addMoney(...items.map(({ discountitem }) => discountitem)),
    otherfee: 0,
    paytype_text: paytype,
    xpackaged: false,
    sent: false,
    received: false,
    commentable: false,
  }
}

function orderItem(id: number, account: Account, { product, itemtype, quantity, price }: CartRow): StoredItem {
  // What buying more has saved against the price for a single one. With 10 for one, 8 paid and 5
  // bundles it is 10. A paid price above the single price counts as 0, which is stored as
  // undefined.
  const saved = multiplyMoney(Math.max(0, subtractMoney(priceFor(account, product, 1, itemtype), price)), quantity)
  return {
    id,
    pid: product.id,
    itemtype,
    image: product.images?.split(';')[0],
    name: product.name,
    hotproduct: product.subname,
    attribute: product.attribute,
    price,
    quantity,
    sumprice: multiplyMoney(price, quantity),
    discountitem: saved || undefined,
  }
}

/** A sub-order of the user with the big order that holds it. */
export function subOrderOf(device: Device, account: Account, id: unknown): { big: StoredBigOrder; order: StoredOrder } {
  for (const big of bigOrdersOf(device, account)) {
    // `parseInt` reads leading digits, so '30002-1' finds sub-order 30002. `bigOrderOf` uses
    // `Number`, for which such text matches nothing.
    const order = big.orders.find((each) => each.id === parseInt(String(id), 10))
    if (order) return { big, order }
  }
  throw new Refusal('订单不存在')
}

export function bigOrderOf(device: Device, account: Account, id: unknown): StoredBigOrder {
  const found = bigOrdersOf(device, account).find((each) => each.id === Number(id))
  if (!found) throw new Refusal('订单不存在')
  return found
}

/** A line of a sub-order; claims and comments are written on it. */
export function orderItemOf(order: StoredOrder, itemId: unknown): StoredItem {
  // Searches the given sub-order alone, so a line of another one is refused even if it belongs to
  // the same user.
  const item = order.items.find((each) => each.id === Number(itemId))
  if (!item) throw new Refusal('订单商品不存在')
  return item
}
