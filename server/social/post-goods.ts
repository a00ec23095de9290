/*
 * Turns the product ids linked to a post into what its page and its card show. `linkedProducts`
 * resolves the whole list, and `firstProduct` builds one card whose shape depends on the type of
 * goods. Shop products and collection offers come from the handlers of those channels, called
 * directly through `offered`; other products come from the market's own map. Goods no longer found
 * are left out, so a post outlives what it links to.
 */
import { addMoney } from '../../src/services/format/money'
import type { ApiData, ApiRequest, FullApiName } from '../../src/types/contract'
import { RUNNING } from '../../src/types/flash-sales/sale.api'
import type { Product } from '../../src/types/product/product'
import type { AttributeTexts, LinkedProduct, ProductSummary } from '../../src/types/social/post'
import { handlers, type Context } from '../core/handlers'
import { saleOf } from '../flash-sales/sales'
import { products } from '../product/products'
import type { StoredPost } from './stored-post'

/** Goods of other channels, as those tell them to anybody; nothing for what they no longer sell. */
function offered<N extends FullApiName>(name: N, request: ApiRequest<N>, context: Context): ApiData<N> | undefined {
  // Whatever the handler throws becomes undefined, a refusal and a programming error alike, and so
  // does a name without a handler. This suits handlers that answer at once: the rejection of a
  // returned promise would pass by the catch.
  try {
    return handlers.get(name)!(request as Record<string, unknown>, context) as ApiData<N>
  } catch {
    return undefined
  }
}

/**
 * Keeps just the text of each attribute: `{ color: { value: 'red' } }` becomes `{ color: 'red' }`,
 * and no attributes give an empty object.
 */
const textsOf = ({ attribute }: Product): AttributeTexts =>
  Object.fromEntries(Object.entries(attribute ?? {}).map(([name, { value }]) => [name, value]))

export function linkedProducts({ goods }: StoredPost, context: Context): LinkedProduct[] {
  const find = (id: number) =>
    goods?.type === 'shopproduct'
      ? offered('shop/getReadyAddCartProduct', { spid: id }, context)?.product
      : products(context.device).get(id)
  // Ids without a product vanish, so the result can be shorter than `ids` and positions need not
  // match. The spread leaves the stored products unmarked.
  return (goods?.ids ?? []).flatMap((id) => find(id) ?? []).map((product) => ({ ...product, is_saling: true, supliertrade: true }))
}

export function firstProduct(post: StoredPost, context: Context): ProductSummary | null {
  // The ids are cut to one before the lookup, to spare the others. If that one is gone there is no
  // card, whatever follows it.
  const [first] = linkedProducts({ ...post, goods: post.goods && { ...post.goods, ids: post.goods.ids.slice(0, 1) } }, context)
  if (!first) return null
  // A first product can only come from `goods`, so it is present here.
  const { type } = post.goods!
  const product = first as Product
  const { id, name, stock, price, nprice, supplier } = product
  const img_array = product.images?.split(';') ?? []
  if (type === 'collectionproduct') {
    // The price shown is the offer's `bulkpickprice`; without an offer there is no card.
    const offer = offered('mall/getCollectProducts', { q__id: id }, context)?.items[0]
    return offer ? { ...offer, type, pickprice: offer.bulkpickprice } : null
  }
  if (type !== 'seckillproduct')
    return {
      type,
      id,
      name,
      stock,
      price,
      nprice,
      supplier,
      shopseller: first.shopseller,
      img_array,
      is_saling: true,
      attribute_dict: textsOf(product),
    }
  // All linked ids are tried here, not just the first, since any of them may carry the sale to
  // show.
  const sales = post.goods!.ids.flatMap((each) => {
    const listed = products(context.device).get(each)
    return (listed && saleOf(context.device, listed)) ?? []
  })
  // A running sale wins over its position: with an ended one first and a running one second, the
  // second is shown. If none is running, the first found is taken.
  const sale = sales.find(({ status }) => status === RUNNING) ?? sales[0]
  // Below, `addprice` goes into the price and is then set to 0: 12 and 3 leave as 15 and 0, so a
  // reader who adds the two does not count it twice.
  if (!sale) return null
  // the card over a video shows the price as it comes
  return {
    ...sale,
    type,
    price: addMoney(sale.price, sale.addprice),
    addprice: 0,
    totalsales: sale.sales,
    video: post.media.find((entry) => entry.includes('#video')),
  }
}
