/*
 * Serves the traders' columns, the goods recommended in them and a price list as an HTML page. A
 * request for goods runs from picked through matches and sorted to paged, and only the products on
 * the resulting page go through seenBy. The categories and attribute values to filter by are
 * gathered from all picked goods, so they don't depend on the filters already set.
 */
import type { ColumnProductsRequest } from '../../src/types/columns/column.api'
import type { AttributeName, Product } from '../../src/types/product/product'
import { serveFiles } from '../core/files'
import { paged, Refusal, type Context, handle } from '../core/handlers'
import { classifies, varieties } from '../product/catalogue/varieties'
import { seenBy } from '../product/favourites'
import { products } from '../product/products'
import { postView, visiblePosts } from '../social/posts'
import { columnsFor, keptColumns } from './columns'

/** A trader picks the better grades. */
const picked = ({ device }: Context): Product[] => [...products(device).values()].filter(({ id, stock }) => id % 10 < 3 && stock > 0)

/** the column whose trader tells of the market every day */
const WITH_QUOTES = 5
const quotes = (context: Context) =>
  visiblePosts(context.device)
    .slice(0, 6)
    .map((post) => postView(post, context))

/**
 * The sort keys that a request may name; with any other key the goods keep their order.
 */
const FIELDS: Record<string, 'price' | 'totalsales' | 'stock'> = {
  product__price: 'price',
  product__totalsales: 'totalsales',
  product__stock: 'stock',
}

function sorted(goods: Product[], orderby = ''): Product[] {
  // The leading minus, which asks for descending order, is taken off for the lookup:
  // '-product__price' finds price and gets sign -1.
  const field = FIELDS[orderby.replace('-', '')]
  if (!field) return goods
  const sign = orderby.startsWith('-') ? -1 : 1
  // sort works in place, so it is given a copy and the caller's array stays as it was.
  return [...goods].sort((a, b) => sign * (Number(a[field]) - Number(b[field])))
}

function matches(product: Product, request: ColumnProductsRequest): boolean {
  const { cid, q__product__name__icontains: keyword, minPrice, maxPrice } = request
  // A cid that is missing, 0 or no number stands for all categories.
  if (Number(cid) && product.classifyid !== Number(cid)) return false
  if (request.bulkable && !product.bulkable) return false
  if (keyword && !product.name.includes(keyword)) return false
  // Both limits are inclusive, so a minPrice of 10 keeps goods at exactly 10. An empty limit is
  // not applied.
  if ((minPrice && product.price < Number(minPrice)) || (maxPrice && product.price > Number(maxPrice))) return false
  // The ids chosen for one attribute are alternatives, but each attribute with a choice has to
  // match: level '3,4' and color '7' needs level 3 or 4 and also color 7. A product that lacks a
  // chosen attribute drops out.
  return (['level', 'maturity', 'length', 'norm', 'color'] as AttributeName[]).every((name) => {
    const chosen = request[`q__product__attribute__${name}__in`]
    return !chosen || String(chosen).split(',').includes(String(product.attribute?.[name]?.id))
  })
}

/** The columns in which traders recommend goods to florists. */
handle({
  'mall/getHomeRecColumnInfo': (_request, { device }) => columnsFor(device)[0]!,
  'mall/getRecColumnInfo': ({ recId }, context) => {
    const column = columnsFor(context.device).find(({ id }) => id === Number(recId))
    if (!column) throw new Refusal('专区不存在')
    return { ...column, social_info: column.id === WITH_QUOTES ? quotes(context) : undefined }
  },
  'mall/getRecColumn': (request, { device }) => {
    const keyword = request.q__name__icontains ?? ''
    // Besides part of a name, the exact text REC with the id finds a column, such as REC7. An
    // empty keyword is contained in every name and so lists them all.
    return paged(
      columnsFor(device).filter(({ id, name }) => name.includes(keyword) || keyword === `REC${id}`),
      request,
    )
  },
  'user/getUserReccolumn': (_request, { device }) => ({ items: keptColumns(device), myrec: columnsFor(device).find(({ own }) => own) }),
  'mall/getRecColumnProducts': (request, context) => {
    const goods = picked(context)
    // Filtering and sorting come before paging, so that the order runs on from one page to the
    // next.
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
      // A product without this attribute contributes an empty array, which flatMap removes.
      const found = picked(context).flatMap(({ attribute }) => attribute?.[type as AttributeName] ?? [])
      // The Map keeps one entry for each id, so a value shared by many products is listed once.
      return [...new Map(found.map((entry) => [entry.id, entry])).values()].sort((a, b) => a.id - b.id)
    }
    return {
      ...Object.fromEntries(types.split(',').map((type) => [type, entriesOf(type)])),
      productState: [{ key: 'bulkable', value: true, name: '量大优惠' }],
    }
  },
})

/** The price list that staff send their customers. */
serveFiles(/^\/tools\/supplieroffer\/$/, (_url, response) => {
  // The closing tags of rows and cells are left out, which HTML allows.
  const rows = varieties.map(({ name, norm, price }) => `<tr><td>${name}<td>${norm}<td>￥${price.toFixed(2)}`)
  response.setHeader('Content-Type', 'text/html; charset=utf-8')
  response.end(
    '<!doctype html><meta name="viewport" content="width=device-width"><title>报价单</title>' +
      `<body style="margin:20px;font:16px/2 sans-serif"><h1>今日报价</h1><table width="100%">${rows.join('')}</table>`,
  )
})
