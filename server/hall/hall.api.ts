/*
 * Answers the requests of the trading hall: a page of products with its surroundings, the choices
 * for the filters, market figures of a variety, brands and warehouses. Products come from the
 * search in goods-query, and the filter choices are worked out from the goods found, so that a
 * choice without any product is not offered. Nothing is stored here.
 */
import type { HallQuery, Norm } from '../../src/types/hall/hall.api'
import type { Product, Warehouse } from '../../src/types/product/product'
import { paged, signedIn, type Context, handle } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'
import { brands, warehouses } from '../product/catalogue/sellers'
import { classifies, varieties } from '../product/catalogue/varieties'
import { seenBy } from '../product/favourites'
import { boughtProducts } from '../purchase-list/bought'
import { attributesOf, brandOf, found, inUse, rewardOf, sorted, tests } from './goods-query'

const sum = (goods: Product[], value: (product: Product) => number | undefined) =>
  goods.reduce((total, each) => total + (value(each) ?? 0), 0)
/** The variety that a code or a whole name stands for. */
const varietyOf = (keyword = '') => varieties.find(({ id, name }) => name === keyword || new RegExp(`^PP${id}(?!\\d)`).test(keyword))

/** In place of a sub-station, the product picker may ask for what the user sells or has bought. */
function offered(request: HallQuery, context: Context): Product[] {
  // These two words are no warehouse ids. They are taken out of whid before the search, since the
  // test for whid would compare them with real ids.
  if (request.whid !== 'supply' && request.whid !== 'bought') return found(request, context)
  const account = signedIn(context)
  const goods = found({ ...request, whid: '' }, context)
  if (request.whid === 'supply') return goods.filter(({ supplier }) => supplier?.id === account.user.supplier?.id)
  // Starts from the bought products and keeps their order; the search only decides which of them
  // stay.
  return boughtProducts(context.device, account).filter((product) => goods.includes(product))
}

function hallProducts(request: HallQuery, context: Context) {
  // Sorting happens in place, which is harmless to others because offered returns a newly filtered
  // array.
  const goods = sorted(offered(request, context), request.orderby)
  // A code must end where the id ends: "PP101" stands for variety 101, not for a variety 10.
  const variety = varietyOf(request.keyword)
  // Searched again without the norm filter, so that picking one packing does not make the others
  // vanish from the choice.
  const packings = inUse(found({ ...request, attribute__norm_id__in: undefined }, context), 'norm') as Norm[]
  // Varieties are suggested only for a keyword that does not already name one. They and the totals
  // below cover all goods, not just the current page.
  const matching = request.keyword && !variety ? varieties.filter(({ id }) => goods.some(({ pproduct_id }) => pproduct_id === id)) : []
  const page = paged(goods, request)
  return {
    ...page,
    items: page.items.map((product) => ({
      ...seenBy(context.device, product),
      ...(!!request.needreward && { supproductreward: rewardOf(product) }),
    })),
    classfiy: classifies,
    pproduct: variety && {
      id: variety.id,
      name: variety.name,
      totalsales: sum(goods, ({ totalsales }) => totalsales),
      stocks: sum(goods, ({ stock }) => stock),
    },
    pproducts: matching.map(({ id, name, picture }) => ({
      name,
      image: `${context.origin}/pictures/${picture}.webp`,
      link: `/pages/mall/index?keyword=PP${id}&whid=${request.whid ?? ''}`,
    })),
    cnorms: packings,
  }
}

function dataDic(request: HallQuery, context: Context) {
  const goods = found(request, context)
  // The ids must follow the same formula as the test pproduct__group_id__in: category 3 gives 30
  // and 31, and a product of variety 101 in it falls under 31.
  const groups = classifies.flatMap(({ id, name }) => ['单头', '多头'].map((kind, at) => ({ id: id * 10 + at, value: kind + name })))
  return {
    ...attributesOf(goods),
    promoteflags: ['促销商品', '平台精选', '先检后卖'].map((value) => ({ id: `pbrand:${value}`, value })),
    pproductgroup: groups.filter(({ id }) => goods.some((product) => tests.pproduct__group_id__in!(product, [String(id)]))),
    ppbrand: brands.filter(({ id }) => goods.some((product) => brandOf(product) === id)).map(({ id, name }) => ({ id, value: name })),
    productState: [{ key: 'productstock', name: '仅看有货', value: true, selected: false }],
  }
}

const CITY_OF: Record<number, string> = { 1: '昆明市', 2: '成都市', 3: '重庆市', 4: '武汉市', 5: '广州市' }
const cityOf = ({ id }: Warehouse) => ({ id, name: CITY_OF[id] ?? '' })

handle({
  'mall/getMallProducts': hallProducts,
  'mall/getMallPProductStats': ({ ppid }) => {
    const random = randomFrom(`market ${ppid}`)
    const yprice = Math.round((varieties.find(({ id }) => id === Number(ppid))?.price ?? 0) * 100) / 100
    // Stays within a tenth of yprice either way, in whole cents: with yprice 20 and a draw of 0.75
    // it is 1, so tprice becomes 21. An unknown variety has all prices at 0.
    const dprice = Math.round((random() - 0.5) * yprice * 20) / 100
    // Each level weighs 0.08 less before rounding: from 1.4, level 1 gives 1.3 and level 6 gives
    // 0.9.
    const heaviest = 0.9 + random()
    return {
      market: { tprice: yprice + dprice, dprice, yprice },
      weight: [1, 2, 3, 4, 5, 6].map((level) => ({ level, weight: Math.round((heaviest - level * 0.08) * 10) / 10 })),
    }
  },
  'mall/getProductsDataDic': dataDic,
  'mall/getMallBrand': (_request, { origin }) => ({
    items: brands.map(({ id, name, intro, picture }) => ({
      id,
      name,
      news: intro ? { id, title: `走进${name}`, intro, image: `${origin}/pictures/${picture}.webp` } : null,
    })),
  }),
  'mall/choicesWarehouse': ({ areaid }) => ({
    warehouse: warehouses.filter(({ id }) => !Number(areaid) || id === Number(areaid)),
    citys: warehouses.map(cityOf),
  }),
})
