/*
 * Moves bought goods from order lines into stock, either into the calling supplier's products or
 * into a buyer's international catalogue. A batch first passes through waitingRows, which finds
 * the caller's lines and checks them and their prices; only then does a handler change anything.
 * Taking goods raises `stocked` on the line, so the same goods cannot be taken twice. A price can
 * also be set alone, which leaves the goods waiting.
 */
import type { Supplier } from '../../src/types/product/product'
import type { StockInRequest } from '../../src/types/sourcing/stock-in.api'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { accountById } from '../core/session'
import { attributeText, callingSupplier, checkedPrice, goodsOf, realStockOf, realStocks, setPrice } from '../supplier/goods'
import { hasAttributes, pictureOf } from './catalogue'
import { isInternational, isStaff, ordersFor, ownLine, waitingOf, type Line } from './orders'
import { internationalProducts, newOwnProduct } from './own-products'
import { lineView } from './views'

/** The rows of a batch whose goods wait; one wrong entry refuses all. */
function waitingRows(context: Context, { data }: StockInRequest) {
  // An id that is not the caller's throws in ownLine, while a line with nothing waiting is
  // silently dropped. A line sent twice yields two rows; the second then takes 0.
  const rows = data.map((entry) => ({ ...entry, ...ownLine(context, entry.id) })).filter(({ line }) => waitingOf(line) > 0)
  if (!rows.length) throw new Refusal('没有待入库的商品')
  // Prices are checked before any handler changes a line, so a bad one leaves the whole batch
  // untouched. Rows dropped above are not checked.
  return rows.map((row) => ({ ...row, price: checkedPrice(row.price) }))
}

/** Takes what waits of a line; answers how much that is. */
function take(line: Line, price: number): number {
  // Read before `stocked` changes: with 30 bought and 10 stocked this gives 20, stocked becomes 30
  // and nothing waits any more.
  const quantity = waitingOf(line)
  Object.assign(line, { stocked: line.stocked + quantity, productprice: price })
  return quantity
}

/**
 * Matches by name and attributes, because a line holds no product id. Goods are sorted by id, so
 * the oldest match wins.
 */
const productFor = (device: Device, supplier: Supplier, { variety, attribute }: Line) =>
  goodsOf(device, supplier).find((product) => product.name === variety.name && hasAttributes(product, attribute))

handle({
  'trans/getTransferOrderitemList': (request, context) => {
    // The defaults let every waiting amount through. The upper bound is exclusive: from 1 to below
    // 10 keeps 1 to 9.
    const { q__order_id, q__date, q__product__classify_id, q__surtostock__gte = 0, q__surtostock__lt = Infinity } = request
    const rows = ordersFor(context.device, signedIn(context))
      .filter(({ id, date, confirmed }) => confirmed && (!q__order_id || id === Number(q__order_id)) && (!q__date || date === q__date))
      .flatMap((order) =>
        order.lines
          .filter(({ variety }) => !q__product__classify_id || variety.classify === Number(q__product__classify_id))
          .filter((line) => waitingOf(line) >= q__surtostock__gte && waitingOf(line) < q__surtostock__lt)
          .map((line) => lineView(context.device, order, line)),
      )
    return paged(rows, request)
  },
  'trans/batchSynProductStocks': (request, context) => {
    const { device } = context
    const supplier = callingSupplier(context)
    const rows = waitingRows(context, request)
    for (const { line, price } of rows) {
      const product = productFor(device, supplier, line) ?? newOwnProduct(device, supplier, line.variety, line.attribute)
      const quantity = take(line, price)
      // Has to come before `total` is raised, since realStockOf falls back to a tenth of it. With
      // a total of 100 and 20 taken, the record becomes 10 + 20 = 30; the other way round it would
      // be 32.
      realStocks(device).set(product.id, realStockOf(device, product) + quantity)
      setPrice(Object.assign(product, { stock: product.stock + quantity, total: (product.total ?? 0) + quantity }), price)
    }
    return { count: rows.length }
  },
  'trans/batchIntProduct': (request, context) => {
    const rows = waitingRows(context, request)
    // Looks at the whole batch before the loop takes anything, so one buyer without the edition
    // leaves all lines as they were.
    if (!rows.every(({ order }) => isInternational(order.buyer))) throw new Refusal('该用户没有国际版商品库')
    for (const { order, line, price, int_id, raw_name } of rows) {
      const catalogue = internationalProducts(context.device, order.buyer)
      const matched = catalogue.find(({ id }) => id === Number(int_id))
      // take runs whether or not an entry matched; without a match the quantity becomes the
      // opening stock of a new entry.
      const stock = (matched?.stock ?? 0) + take(line, price)
      if (matched) Object.assign(matched, { stock, price })
      else {
        const looks = { images: pictureOf(line.variety, context.origin), attribute_text: attributeText(line) }
        // Entries are appended and not removed here, so the length plus one is a free id.
        catalogue.push({ id: catalogue.length + 1, name: raw_name || line.variety.name, price, stock, ...looks })
      }
    }
    return { count: rows.length }
  },
  'trans/batchSynProductPrice': (request, context) => {
    const supplier = callingSupplier(context)
    const rows = waitingRows(context, request)
    for (const { line, price } of rows) {
      // The line keeps the price even when no product exists yet; lineView then shows it in place
      // of the marked-up one.
      line.productprice = price
      const product = productFor(context.device, supplier, line)
      if (product) setPrice(product, price)
    }
    return { count: rows.length }
  },
  'trans/getIntProduct': (request, context) => {
    const caller = signedIn(context)
    const buyer = accountById(context.device, request.new_buyer_id ?? caller.id)
    // Callers may look at their own catalogue, staff at anyone's. An unknown buyer gets the same
    // refusal as a forbidden one.
    if (!buyer || (buyer.id !== caller.id && !isStaff(caller))) throw new Refusal('无权查看该用户的商品')
    // A buyer without the international edition gets an empty page and no refusal.
    const catalogue = isInternational(buyer) ? internationalProducts(context.device, buyer) : []
    return paged(
      catalogue.filter(({ name }) => name.includes(request.name ?? '')),
      request,
    )
  },
})
