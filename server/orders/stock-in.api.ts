/*
 * Lets a buyer take bought bundles into stock as goods of his own. One request lists the bought
 * lines with what is left to take in and the own products they could be added to. The other checks
 * a batch of lines and then raises stock, on a chosen product or a new one. Both work out the
 * remainder from the market's count of bundles taken in by order line.
 */
import type { RukuItem } from '../../src/types/orders/stock-in.api'
import { ITEM_TYPES } from '../../src/types/product/product'
import { marketSlice } from '../core/devices'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { productOf, products } from '../product/products'
import { idsIn } from '../purchase-list/settle-check'
import { addProduct, callingSupplier, checkedPrice, setPrice } from '../supplier/goods'
import { linesOf } from './bundles'
import { basicsOf } from './order-views'
import { bigOrdersOf } from './orders'
import type { StoredItem } from './stored-order'

/** Bundles that have been taken in, by order line. */
const takenIn = marketSlice(() => new Map<number, number>())

/**
 * Starts from the caller's own orders, so a line id of somebody else finds nothing.
 */
const boughtLines = (context: Context) =>
  bigOrdersOf(context.device, signedIn(context)).flatMap((big) => linesOf(big).map((line) => ({ big, ...line })))

/**
 * Of 10 bought and 4 taken in, 6 are left. A line without a count has had none taken in.
 */
const restOf = ({ device }: Context, item: StoredItem) => item.quantity - (takenIn(device).get(item.id) ?? 0)

/** The caller's own products of the same category. */
function linksOf(context: Context, { pid }: StoredItem) {
  // If the bought product is gone from the market, its category is undefined, and an own product
  // matches only when it has none either.
  const [own, bought] = [callingSupplier(context), products(context.device).get(pid)]
  return [...products(context.device).values()].filter(
    ({ supplier, classifyid }) => supplier?.id === own.id && classifyid === bought?.classifyid,
  )
}

handle({
  'user/getBigOrderRuku': ({ bids, surtostock, q__pproduct__classify_id: classify, oiids, ...request }, context) => {
    const lines = boughtLines(context).filter(({ big, item }) => idsIn(bids).includes(big.id) || idsIn(oiids).includes(item.id))
    const items = lines
      .filter(({ item }) => !classify || products(context.device).get(item.pid)?.classifyid === Number(classify))
      .map(({ order, item }): RukuItem => {
        const links = linksOf(context, item).map(({ id, name, images, price, attribute }) => ({ id, name, images, price, attribute }))
        return {
          ...basicsOf(item),
          surstock: restOf(context, item),
          supplier_text: order.supplier?.name,
          links,
          link: links.find((link) => link.name === item.name),
        }
      })
      .filter(({ surstock }) => !surtostock || (surtostock === '1') === !surstock)
    // `surtostock` '1' keeps lines with nothing left, another non-empty value those with something
    // left. The date comes from the lines before the filters on category and remainder, so it is
    // there even when these leave no items.
    return { ...paged(items, oiids ? { size: -1 } : request), date: lines[0]?.big.date }
  },
  'user/doBatchStockOrder': ({ items }, context) => {
    const { device } = context
    // The batch is checked as a whole before stock changes: a refusal in this pass leaves the
    // earlier lines untouched as well.
    const checked = items.map(({ itemid, pid, price, quantity }) => {
      const item = boughtLines(context).find((line) => line.item.id === Number(itemid))?.item
      if (!item) throw new Refusal('订单商品不存在')
      const bundles = Number(quantity)
      // With 6 left, 1 to 6 are accepted, while 0, 7 and 2.5 are refused.
      if (!Number.isInteger(bundles) || bundles < 1 || bundles > restOf(context, item)) throw new Refusal(`${item.name}的入库数量不正确`)
      const link = linksOf(context, item).find(({ id }) => id === Number(pid))
      if (pid && !link) throw new Refusal('关联商品不存在')
      return { item, link, model: productOf(device, item.pid), bundles, price: checkedPrice(price) }
    })
    for (const { item, link, model, bundles, price } of checked) {
      // Without a chosen product, the bought one serves as the model for a new one of the caller.
      const product = link ?? addProduct(device, callingSupplier(context), model, { itemtype: ITEM_TYPES.hours })
      product.stock += bundles
      setPrice(product, price)
      // Quantity less remainder is what was taken in before. For 10 bought, 4 taken in and 3 more
      // now, it stores 10 - 6 + 3 = 7.
      takenIn(device).set(item.id, item.quantity - restOf(context, item) + bundles)
    }
    return { count: checked.length }
  },
})
