import type { ColumnProductsRequest } from '../../src/types/columns/column.api'
import type { AttributeName, Product } from '../../src/types/product/product'
import { daysAgo, paged, type Context, handle } from '../core/handlers'
import { classifies } from '../product/catalogue/varieties'
import { seenBy } from '../product/favourites'
import { products } from '../product/products'

const COLUMN = 5

/** A trader picks the better grades. */
const picked = ({ device }: Context): Product[] => [...products(device).values()].filter(({ id, stock }) => id % 10 < 3 && stock > 0)

const FIELDS: Record<string, 'price' | 'totalsales' | 'stock'> = {
  product__price: 'price',
  product__totalsales: 'totalsales',
  product__stock: 'stock',
}

function sorted(goods: Product[], orderby = ''): Product[] {
  const field = FIELDS[orderby.replace('-', '')]
  if (!field) return goods
  const sign = orderby.startsWith('-') ? -1 : 1
  return [...goods].sort((a, b) => sign * (Number(a[field]) - Number(b[field])))
}

function matches(product: Product, request: ColumnProductsRequest): boolean {
  const { cid, q__product__name__icontains: keyword, minPrice, maxPrice } = request
  if (Number(cid) && product.classifyid !== Number(cid)) return false
  if (keyword && !product.name.includes(keyword)) return false
  if ((minPrice && product.price < Number(minPrice)) || (maxPrice && product.price > Number(maxPrice))) return false
  return (['level', 'maturity', 'length', 'norm', 'color'] as AttributeName[]).every((name) => {
    const chosen = request[`q__product__attribute__${name}__in`]
    return !chosen || String(chosen).split(',').includes(String(product.attribute?.[name]?.id))
  })
}

/** The column in which one trader recommends goods to the florists of an area. */
handle({
  'mall/getHomeRecColumnInfo': () => ({
    id: COLUMN,
    detail: '<p>十年斗南选花经验，每天凌晨到场挑货。</p>',
    starttime: daysAgo(1200),
    qrcode: '',
    social_info: [],
  }),
  'mall/getRecColumnProducts': (request, context) => {
    const goods = picked(context)
    const page = paged(
      sorted(
        goods.filter((product) => matches(product, request)),
        request.orderby,
      ),
      request,
    )
    return {
      ...page,
      items: page.items.map((product) => seenBy(context.device, product)),
      classfiy: classifies.filter(({ id }) => goods.some(({ classifyid }) => classifyid === id)),
    }
  },
  'mall/getRecColumnDataDic': ({ types }, context) => {
    const entriesOf = (type: string) => {
      const found = picked(context).flatMap(({ attribute }) => attribute?.[type as AttributeName] ?? [])
      return [...new Map(found.map((entry) => [entry.id, entry])).values()].sort((a, b) => a.id - b.id)
    }
    return Object.fromEntries(types.split(',').map((type) => [type, entriesOf(type)]))
  },
})
