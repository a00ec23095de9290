/*
 * Sells stocks of bundles at 60 per cent of the price, to be handed back a few at a time with
 * later orders. The goods and their remaining stock belong to the market; what a user has bought
 * is kept as batches by the prestores module. Selling is tied to eight-hour windows worked out
 * from the clock. Both the check before ordering and the payment go through checked, and only the
 * payment lowers the stock and stores a batch.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { PrestoreOrder, PrestoreProduct } from '../../src/types/presale/presale'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { handle, paged, Refusal, signedIn, timeValue } from '../core/handlers'
import { onPaid } from '../pay/pay-orders'
import { firstGoodsNow } from '../product/products'
import { advanceProduct, categoriesOf, checkQuantity, found, goodsById, joinChain, seedChain, sellerOf } from './advance-goods'
import { prestores, storeBatch, type Batch } from './prestores'

const SHIFT = 8 * 3_600_000
const strstoretime = '0/8/16点'
const INTRO = '基地直供，品质稳定；在本店下单达到条件时随单返还。'

/**
 * Takes goods whose id ends in 1, the second grade as seedProducts numbers them, from varieties
 * whose number ends below 03, and leaves out suppliers with hours. Stock starts at 300, 320, 340
 * and so on.
 */
const offered = marketSlice((device) =>
  firstGoodsNow(device)
    .filter(({ id, pproduct_id, supplier }) => id % 10 === 1 && pproduct_id % 100 < 3 && !supplier?.hours)
    .map((product, at) => ({ id: 301 + at, product, stock: 300 + at * 20, chain: seedChain(device.origin, at ? (at * 5) % 7 : 17) })),
)
type Goods = ReturnType<typeof offered>[number]

/** A day has three windows, and each product rests in one of them. */
function windowOf(id: number): { start: number; end: number } {
  // Windows start at the server's local midnight. While a product rests, the next window is
  // returned, so its start lies ahead. Id 301 rests from 16:00, as 301 + 2 divides by 3: at 17:00
  // its start is the coming midnight and its end 8:00.
  const midnight = new Date(now()).setHours(0, 0, 0, 0)
  const shift = Math.floor((now() - midnight) / SHIFT)
  const start = midnight + (shift + Number((id + shift) % 3 === 0)) * SHIFT
  return { start, end: start + SHIFT }
}

/**
 * True exactly when windowOf returned the current window and not the one after a rest.
 */
const isOpen = ({ id }: Goods) => windowOf(id).start <= now()

function recordOf(goods: Goods): PrestoreProduct {
  const { id, product, stock } = goods
  const { start, end } = windowOf(id)
  return {
    ...advanceProduct(goods),

    product: { id: product.id },
    intro: INTRO,
    prestorebrands: product.supplier?.brands,
    starttime: timeValue(start),
    endtime: timeValue(end),
    price: multiplyMoney(product.price, 0.6),
    getporductprice: product.price,
    stock,
    minquantity: 10,
    maxquantity: 100,
    backcount: 5,
    ...(id % 2 ? { genre: 'money', needpaymoney: 100 } : { genre: 'number', needpaystock: 10 }),
  }
}

/**
 * Payment repeats this check, because the window may have closed or the stock been sold since the
 * order was checked.
 */
function checked(device: Device, id: unknown, quantity: number): Goods {
  const goods = goodsById(offered(device), id)
  if (!isOpen(goods)) throw new Refusal('暂未开放')
  checkQuantity(quantity, recordOf(goods), goods.stock)
  return goods
}

/**
 * Turns a stored batch into the order the client lists. A backcount of 0 means that nothing is
 * left to come, hence the finished status.
 */
function orderOf({ product, record, paid, at }: Batch): PrestoreOrder {
  const created = timeValue(at)
  return {
    ...record,
    ordernum: `YC${created.date.replaceAll('-', '')}${record.id}`,
    created,
    product,
    supplier: sellerOf(product),
    sellprice: paid,
    prestoreproduct: { intro: INTRO },
    buyerlimitecount: 100,
    status_text: record.backcount ? '返还中' : '已完成',
  }
}

handle({
  'pre/getPrestoreProducts': (request, { device }) => {
    // Open goods come first; the sort is stable, so otherwise the order of found remains.
    const goods = found(offered(device), request).sort((a, b) => Number(isOpen(b)) - Number(isOpen(a)))
    return { ...paged(goods.map(recordOf), request), strstoretime }
  },
  'pre/getPrestoreClassify': (_request, { device }) => categoriesOf(offered(device)),
  'pre/getSolitaireOrder': (request, { device }) => {
    const goods = goodsById(offered(device), request.pid)
    return { ...paged(goods.chain, request), product: recordOf(goods), strstoretime }
  },
  'pre/checkPrestoreOrder': ({ ptid, quantity }, context) => {
    signedIn(context)
    return { id: checked(context.device, ptid, quantity).id }
  },
  'pre/getPrestoreOrder': (request, context) => {
    const { suppliers, finished } = prestores(context.device, signedIn(context))
    // Without the finished status both lists are shown, running batches first. Platform offers are
    // not listed here.
    return paged([...(request.status === 'finished' ? [] : suppliers), ...finished].map(orderOf), request)
  },
})

onPaid('prestoreproduct', ({ device, origin }, { account, data, money, fromWallet }) => {
  const quantity = Number(data?.totalquantity)
  const goods = checked(device, data?.ptid, quantity)
  const { price, genre, needpaymoney, needpaystock, backcount } = recordOf(goods)
  const paid = addMoney(money, fromWallet)
  // Compared before the stock is touched, so a refused payment leaves the goods as they were.
  if (paid !== multiplyMoney(price, quantity)) throw new Refusal('价格已变化，请重新下单')
  goods.stock -= quantity
  joinChain(goods, origin, account, quantity)
  // The batch keeps its own terms. Of 12 bundles with a backcount of 5, countReturns lowers it to
  // 2 once 10 have come, and to 0 at the end.
  const terms = { genre: genre as 'money' | 'number', needpaymoney, needpaystock, backcount, pretotalquantity: quantity }
  return { id: storeBatch(device, account, goods.product, terms, paid) }
})
