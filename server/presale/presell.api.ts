/*
 * Sells bundles ahead of their harvest day: it lists the goods with their dates, takes paid
 * reservations and cancels them. Each market has its goods with a map of bundles reserved by day,
 * and each user a list of orders; a booking or cancellation has to change both. Dates, stock and
 * order status are not stored but worked out from that map and the clock on each request. A
 * payment passes the day, quantity and price checks before anything is booked.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { PresellDate, PresellOrder, PresellProduct } from '../../src/types/presale/presale'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { DAY, daysAgo, handle, paged, Refusal, signedIn, timeValue } from '../core/handlers'
import { onPaid } from '../pay/pay-orders'
import { word } from '../product/catalogue/dictionary'
import { firstGoodsNow } from '../product/products'
import { moveMoney } from '../wallet/wallet'
import { advanceProduct, categoriesOf, checkQuantity, found, goodsById, joinChain, seedChain, sellerOf } from './advance-goods'

/**
 * Already part of an order's unit price; addtotal only itemises it and is not added to finalprice
 * again.
 */
const ADDPRICE = 0.5
/** per cent; a VIP pays none */
const SERVICE_RATE = 3
const FEE_A_BUNDLE = 0.6
const FREE_FROM = 50
/** orders for a day close so long before it begins */
const CLOSES = 0.3 * DAY

/**
 * Takes goods whose id ends in 0, the best grade as seedProducts numbers them, and whose variety
 * id is odd. Ids follow the position from 501; the first chain is seeded with 8, the next with 3,
 * 1, 4, 2, 0.
 */
const offered = marketSlice((device) =>
  firstGoodsNow(device)
    .filter(({ id, pproduct_id }) => id % 10 === 0 && pproduct_id % 2)
    .map((product, at) => ({
      id: 501 + at,
      product,
      chain: seedChain(device.origin, at ? (at * 3) % 5 : 8),
      /** bundles reserved, by day */
      reserved: new Map<string, number>(),
    })),
)
type Goods = ReturnType<typeof offered>[number]

/** The harvests of the coming days; the second one is sold out. */
const datesOf = ({ id, product, reserved }: Goods): PresellDate[] =>
  [2, 3, 5, 7, 10].slice(0, id % 2 ? 5 : 3).map((days, at) => {
    const { date } = daysAgo(-days)
    // The second date is held at 200 sold, so its stock is 0 whatever the map says. The others
    // start at 30: with 10 reserved, 40 are sold and 160 left.
    const sales = at === 1 ? 200 : 30 + (reserved.get(date) ?? 0)
    return {
      date,
      level: at % 2 ? 'B' : 'A',
      length: '60cm',
      price: multiplyMoney(product.price, at % 2 ? 0.72 : 0.85),
      stock: 200 - sales,
      sales,
    }
  })

/**
 * Rebuilt on each call, so stock and sales follow the reserved map. Without an account the service
 * rate of a non-VIP is shown.
 */
function recordOf(goods: Goods, account: Account | null): PresellProduct {
  const dateset = datesOf(goods)
  // The price range includes the surcharge, while the prices in dateset do not: a product at 20
  // has days at 17 and 14.4 and shows 14.9~17.5.
  const prices = dateset.map(({ price }) => addMoney(price, ADDPRICE))
  const sum = (field: 'stock' | 'sales') => dateset.reduce((total, each) => total + each[field]!, 0)
  const vip = account?.user.vipflag ?? 0
  return {
    ...advanceProduct(goods),
    dateset,
    stock: sum('stock'),
    sales: sum('sales'),
    addprice: ADDPRICE,
    minquantity: 5,
    maxquantity: 100,
    weight: '0.8',
    vip,
    buyerrate: vip ? 0 : SERVICE_RATE,
    prebrands: goods.product.supplier?.brands,
    intro: '基地按约定日期采收，当天冷链发出。',
    presellpricerange: `${Math.min(...prices)}~${Math.max(...prices)}`,
  }
}

/**
 * The bound counts as free: 49 bundles cost 29.4 to send, 50 cost nothing.
 */
const transportFee = (quantity: number) => (quantity >= FREE_FROM ? 0 : multiplyMoney(FEE_A_BUNDLE, quantity))

/**
 * Shared by all markets and users. orderOf raises it even when the payment is then refused, so
 * gaps in the ids are normal.
 */
let lastId = 8000

/**
 * Only prices the order; the caller books the bundles. For a non-VIP, 10 bundles at a day price of
 * 20 cost 20.5 each, 205 in total, plus 6.15 commission and 6 freight: finalprice 217.15.
 */
function orderOf(goods: Goods, day: PresellDate, quantity: number, account: Account) {
  const { name, images, attribute } = goods.product
  const price = addMoney(day.price, ADDPRICE)
  const totalprice = multiplyMoney(price, quantity)
  const [buyercomm, transfee] = [multiplyMoney(totalprice, recordOf(goods, account).buyerrate, 0.01), transportFee(quantity)]
  const order: PresellOrder = {
    id: ++lastId,
    ordernum: `YS${day.date.replaceAll('-', '')}${lastId}`,
    supplier: sellerOf(goods.product),
    presellproduct: { name, images },
    attribute: { ...attribute, level: word('level', day.level!) },
    date: timeValue(Date.parse(`${day.date}T00:00`)),
    finalpaid: true,
    price,
    addprice: ADDPRICE,
    quantity,
    totalprice,
    addtotal: multiplyMoney(ADDPRICE, quantity),
    buyercomm,
    transfee,
    finalprice: addMoney(totalprice, buyercomm, transfee),
  }
  return { order, goods }
}

/** What a user has reserved, newest first. */
const reservations = userSlice((account, device) => {
  if (!account.hasPast) return []
  const [first, second] = offered(device) as [Goods, Goods]
  const coming = datesOf(first)[2]!
  // The seeded order is counted in the day's reserve as a paid one would be, because a
  // cancellation takes its 10 bundles off again.
  first.reserved.set(coming.date, (first.reserved.get(coming.date) ?? 0) + 10)
  // The second order is moved to six days ago, so it stands as delivered and cannot be cancelled;
  // that is why it is not counted in the reserve.
  return [orderOf(first, coming, 10, account), orderOf(second, { ...datesOf(second)[0]!, date: daysAgo(6).date }, 30, account)]
})

/** An order is delivered on its day, and can be cancelled until the day before. */
function asItStands(order: PresellOrder): PresellOrder {
  // The timestamp is in seconds, the clock in milliseconds. During the last 24 hours before the
  // day an order is neither delivered nor open to cancellation.
  const left = order.date!.timestamp * 1000 - now()
  const delivered = !order.canceled && left <= 0
  return {
    ...order,
    delivered,
    finished: delivered,
    cancancelPresellOrder: !order.canceled && left > DAY,
    status_text: order.canceled ? '已取消' : delivered ? '已完成' : '待交割',
  }
}

function dayOf(device: Device, { pspid, date, level }: { pspid?: unknown; date?: string; level?: string }): [Goods, PresellDate] {
  const goods = goodsById(offered(device), pspid)
  // Date and level must both match, so a right date with the wrong level is refused too.
  const day = datesOf(goods).find((each) => each.date === date && each.level === level)
  if (!day || Date.parse(`${day.date}T00:00`) - now() < CLOSES) throw new Refusal('该日期已不可预定')
  return [goods, day]
}

handle({
  'presell/getPresellProducts': (request, { device }) =>
    paged(
      found(offered(device), request).map((goods) => recordOf(goods, device.account)),
      request,
    ),
  'presell/getPresellClassify': (_request, { device }) => categoriesOf(offered(device)),
  'presell/getSolitaireOrder': (request, { device }) => {
    const goods = goodsById(offered(device), request.pid)
    return { ...paged(goods.chain, request), product: recordOf(goods, device.account) }
  },
  'presell/getPresellProduct': ({ pspid }, context) => recordOf(goodsById(offered(context.device), pspid), signedIn(context)),
  'presell/getPresellOrderTransfee': (request, { device }) => {
    // Called only for its Refusal; the fee itself depends on the quantity alone.
    dayOf(device, request)
    return transportFee(Number(request.quantity))
  },
  'presell/getPresellOrder': (request, context) => {
    // Any status but "finished" asks for open orders, so cancelled ones appear only when no status
    // is given. Both date bounds are inclusive and compare as year-first text.
    const { status, start = '', end } = request
    const orders = reservations(context.device, signedIn(context))
      .map(({ order }) => asItStands(order))
      .filter(({ finished, canceled }) => !status || (status === 'finished' ? finished : !finished && !canceled))
      .filter(({ date }) => date!.date >= start && (!end || date!.date <= end))
    return paged(orders, request)
  },
  'presell/cancelPresellOrder': ({ poid }, context) => {
    const account = signedIn(context)
    // The empty object lets an unknown id end in the same Refusal as an order that is too late.
    const { order, goods } = reservations(context.device, account).find((each) => each.order.id === Number(poid)) ?? {}
    if (!order || !goods || !asItStands(order).cancancelPresellOrder) throw new Refusal('该订单不能取消')
    // Set on the stored order, since asItStands returns copies. It makes a second cancellation
    // fail, so the money is paid back once.
    order.canceled = true
    // The order's date text has to equal the key under which the day was booked.
    goods.reserved.set(order.date!.date, goods.reserved.get(order.date!.date)! - order.quantity)
    moveMoney(context.device, account, order.finalprice, '预售订单退款')
    return {}
  },
})

onPaid('presellproduct', ({ device, origin }, { account, data, money, fromWallet }) => {
  // Fetched before dayOf, because building this list can itself reserve 10 bundles, and day.stock
  // must be read after that.
  const own = reservations(device, account)
  const [goods, day] = dayOf(device, data ?? {})
  const quantity = Number(data.quantity)
  checkQuantity(quantity, recordOf(goods, account), day.stock)
  const reservation = orderOf(goods, day, quantity, account)
  // The price is worked out anew here, and the payment must match it exactly, wallet share
  // included.
  if (addMoney(money, fromWallet) !== reservation.order.finalprice) throw new Refusal('价格已变化，请重新下单')
  goods.reserved.set(day.date, (goods.reserved.get(day.date) ?? 0) + quantity)
  joinChain(goods, origin, account, quantity)
  own.unshift(reservation)
  return { id: reservation.order.id }
})
