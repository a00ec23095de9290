/*
 * Answers the general search, the search for suppliers and the list of frequently bought goods.
 * Both searches begin with the goods found for the keyword and derive varieties, pictures and
 * sellers from them, so what they offer belongs to goods that match. The frequent list begins with
 * what the user bought and leaves out the products he dropped. Those are kept in a set per user,
 * which setFrequentlyProducts changes and getFrequently reads.
 */
import type { Product } from '../../src/types/product/product'
import type { SearchGroup, SearchItem } from '../../src/types/search/search.api'
import { userSlice } from '../core/devices'
import { handle, paged, signedIn, type Context } from '../core/handlers'
import { found } from '../hall/goods-query'
import { seed } from '../news/news.api'
import { suppliers, warehouses } from '../product/catalogue/sellers'
import { varieties } from '../product/catalogue/varieties'
import { priceFor, stationOf, stationsOf } from '../product/products'
import { boughtProducts } from '../purchase-list/bought'
import { idsIn } from '../purchase-list/settle-check'

/**
 * The words are further terms by which an entry is found beside its title: 购物车 leads to 采购单,
 * though the title does not contain it. An entry without a page has a key instead of a path.
 */
const FUNCTIONS: (SearchItem & { words: string })[] = [
  { title: '我的订单', path: '/pages/me/order/biglist', words: '订单 物流 售后' },
  { title: '采购单', path: '/pages/mall/shopcart', words: '购物车 下单' },
  { title: '极速下单', path: '/pages/mall/fast', words: '清单' },
  { title: '常购', path: '/pages/mall/frequently', words: '收藏 最近购买' },
  { title: '品牌专区', path: '/pages/mall/brands', words: '玫瑰 基地' },
  { title: '行情中心', path: '/pages/mall/marketcenter', words: '价格 玫瑰 百合' },
  { title: '收货地址', path: '/pages/me/address/list', words: '配送' },
  { key: 'onlineservice', title: '在线客服', words: '帮助 售后 投诉' },
]

/**
 * Images are one text joined by semicolons, of which the first is the cover. No product or no
 * images gives undefined.
 */
const coverOf = (product?: Product) => product?.images?.split(';')[0]
const soldBy = (goods: Product[], id: number) => goods.filter(({ supplier }) => supplier?.id === id)

/** products that a user no longer wants among the frequent ones */
const dropped = userSlice(() => new Set<number>())

/**
 * Expects a trimmed keyword that is not empty: every text includes '', so an empty one would match
 * all functions and all news.
 */
function groupsFor(keyword: string, context: Context): SearchGroup[] {
  const goods = found({ keyword }, context)
  // Encoded because a keyword with & or # would otherwise cut the link short.
  const query = `keyword=${encodeURIComponent(keyword)}`
  const image = coverOf(goods[0])
  // Goes through the catalogue rather than the goods, so a variety appears once however many of
  // its goods were found.
  const pproduts = varieties
    .filter(({ id }) => goods.some(({ pproduct_id }) => pproduct_id === id))
    .map(({ id, name, picture }) => ({
      name,
      image: `${context.origin}/pictures/${picture}.webp`,
      link: `/pages/mall/index?keyword=PP${id}`,
    }))
  // These entries are built in any case but shown only when there are goods; otherwise they would
  // lead to empty pages.
  const entries = [
    { title: `交易大厅搜索“${keyword}”`, desc: `${goods.length} 件商品在售`, path: `/pages/mall/index?${query}`, image, pproduts },
    { title: `卖“${keyword}”的商家`, desc: '按口碑、成交额挑选', path: `/pages/other/searchdetail?${query}` },
  ]
  const articles = seed(context.origin).filter(({ tag, title }) => tag === 'news' && title.includes(keyword))
  const groups: SearchGroup[] = [
    { key: 'first', items: goods.length ? entries : [] },
    {
      key: 'RecColumn',
      title: '买手专栏',
      items: goods.length ? [{ re: { name: '斗南严选', image }, path: `/pages/mall/index?recid=5&${query}` }] : [],
    },
    { key: 'function', title: '功能', items: FUNCTIONS.filter(({ title, words }) => `${title} ${words}`.includes(keyword)) },
    { key: 'news', title: '资讯', items: articles.map(({ id, title, image }) => ({ title, image, path: `/pages/news/detail?id=${id}` })) },
  ]
  // Groups without items are left out, so a keyword that matches nothing gives an empty list.
  return groups.filter(({ items }) => items?.length)
}

handle({
  'main/getSearchResult': ({ keyword }, context) => ({ keyword, groups: keyword.trim() ? groupsFor(keyword.trim(), context) : [] }),
  'user/getFrequently': (request, { device }) => {
    const { account } = device
    // Without a signed-in account the list is empty rather than refused.
    const goods = account ? boughtProducts(device, account).filter(({ id }) => !dropped(device, account).has(id)) : []
    // Groups follow the order of the suppliers, and one with no remaining goods is skipped. The
    // warehouse shown is that of the supplier's first product.
    const groups = suppliers.flatMap(({ id, name }) => {
      const product = soldBy(goods, id)
      return product.length ? [{ supplier: { id, name, warehouse: stationOf(product[0]!).name }, product }] : []
    })
    // Pages count suppliers, not products.
    return paged(groups, request)
  },
  'user/setFrequentlyProducts': ({ pids, value }, context) => {
    const mine = dropped(context.device, signedIn(context))
    // A value makes the products wanted again by taking them out of the dropped set; without one
    // they are added to it. With pids "4,9" and no value, products 4 and 9 disappear from the
    // frequent list.
    for (const id of idsIn(pids)) mine[value ? 'delete' : 'add'](id)
    return {}
  },
  'mall/getSupplierSearch': ({ keyword, orderby, warehouseids }, context) => {
    const goods = found({ keyword }, context)
    const stations = idsIn(warehouseids)
    const sups = suppliers.flatMap((supplier) => {
      // No station ids means all stations. Otherwise a supplier is judged, pictured and summed up
      // by the goods at those stations alone.
      const own = soldBy(goods, supplier.id).filter((each) => !stations.length || stations.includes(stationOf(each).id))
      if (!own.length) return []
      return {
        ...supplier,
        icon: supplier.icon ?? coverOf(own[0]),
        warehouse: stationsOf(own),
        path: `/pages/mall/supplier?id=${supplier.id}`,
        allquantity: own.reduce((sum, { totalsales = 0 }) => sum + totalsales, 0),
        mainproduct: [...new Set(own.map(({ name }) => name))],
        product: own
          .slice(0, 3)
          .map((each) => ({ id: each.id, name: each.name, price: priceFor(context.device.account, each), image: coverOf(each) })),
      }
    })
    // Highest first, for these two fields. Any other orderby keeps the order of the catalogue.
    if (orderby === 'goodcount' || orderby === 'allquantity') sups.sort((a, b) => Number(b[orderby]) - Number(a[orderby]))
    // The first three warehouses as a map from id to name, whatever the search found.
    return { sups, warehouseids: Object.fromEntries(warehouses.slice(0, 3).map(({ id, name }) => [id, name])) }
  },
})
