import type { HallQuery, Norm } from '../../src/types/hall/hall.api'
import type { AttributeName, Product, Warehouse } from '../../src/types/product/product'
import { paged, type Context, handle } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'
import { dictionary } from '../product/catalogue/dictionary'
import { warehouses } from '../product/catalogue/sellers'
import { classifies, varieties } from '../product/catalogue/varieties'
import { seenBy } from '../product/favourites'
import { products } from '../product/products'

type Test = (product: Product, wanted: string[]) => boolean

/** Ids come as a list, joined by ",", or alone. */
const wantedOf = (value: unknown): string[] =>
  [value]
    .flat()
    .flatMap((each) => String(each ?? '').split(','))
    .filter(Boolean)

const attribute =
  (name: AttributeName): Test =>
  ({ attribute: own }, wanted) =>
    wanted.includes(String(own?.[name]?.id))
const isOn =
  (test: (product: Product) => unknown): Test =>
  (product, [value]) =>
    value !== 'true' || !!test(product)
const brandOf = ({ brand }: Product) => (brand ? 1 : 0)

/** A sub-station sells what is packed there and what the main station sends. */
const soldAt = ({ supplier_warehouse_text: packedAt }: Product, ids: string[]) =>
  packedAt === warehouses[0]!.name || warehouses.some(({ id, name }) => name === packedAt && ids.includes(String(id)))

/** What each key of a request asks of a product. */
const tests: Record<string, Test> = {
  whid: soldAt,
  q__classify_id__in: ({ classifyid }, wanted) => wanted.includes(String(classifyid)),
  attribute__level_id__in: attribute('level'),
  q__attribute__level_id__in: attribute('level'),
  attribute__norm_id__in: attribute('norm'),
  attribute__color_id__in: attribute('color'),
  attribute__length_id__in: attribute('length'),
  attribute__maturity_id__in: attribute('maturity'),
  pproduct__id__in: ({ pproduct_id }, wanted) => wanted.includes(String(pproduct_id)),
  pproduct__brand_id__in: (product, wanted) => wanted.includes(String(brandOf(product))),
  pproduct__group_id__in: ({ pproduct_id, classifyid = 0 }, wanted) => wanted.includes(String(classifyid * 10 + (pproduct_id % 2))),
  userexcludesuplierpproduct: ({ id }, wanted) => !wanted.includes(String(id)),
  flag: (product, wanted) =>
    wanted.some((flag) =>
      flag === 'sbrand:品牌'
        ? !!product.brand
        : flag === 'pbrand:新品'
          ? product.id % 10 === 4
          : product.productbrands?.includes(flag.replace(/^\w+:/, '')),
    ),
  minPrice: ({ price }, [least]) => price >= Number(least),
  maxPrice: ({ price }, [most]) => price <= Number(most),
  pquality: isOn(({ productbrands }) => productbrands?.includes('平台精选')),
  havevideo: isOn(({ live, video }) => live || video),
  hours: isOn(({ supplier }) => supplier?.hours),
  supquality: isOn(({ supplier }) => supplier?.is_flag_quality || Number(supplier?.satisfaction) >= 99),
  productstock: isOn(({ stock }) => stock > 0),
  supkfp: isOn(({ supplier }) => supplier?.invoice),
}

/** "P1010" is a product, "PP101" a variety, "C3" a colour; anything else are words. */
function matches(keyword: string, { id, name, pproduct_id, classifyid, attribute: own, supplier }: Product): boolean {
  return keyword.split(',').every((part) => {
    const [, kind, number] = /^(PP|P|C)0*(\d+)$/.exec(part) ?? []
    if (kind) return Number(number) === { P: id, PP: pproduct_id, C: own?.color?.id }[kind]
    const category = classifies.find((each) => each.id === classifyid)?.name
    return [name, category, own?.color?.value, supplier?.name].some((text) => text?.includes(part))
  })
}

const values: Record<string, (product: Product) => number> = {
  price: ({ price }) => price,
  stock: ({ stock }) => stock,
  sales: ({ totalsales }) => totalsales ?? 0,
  // runs from high to low by its plain name
  supplier__afterrate: ({ supplier }) => -(supplier?.satisfaction ?? 0),
}

function sorted(goods: Product[], orderby = ''): Product[] {
  const value = values[orderby.replace('-', '')]
  const direction = orderby.startsWith('-') ? -1 : 1
  // what is sold out stands behind the others
  return goods.sort((a, b) => Number(!a.stock) - Number(!b.stock) || (value ? direction * (value(a) - value(b)) : 0))
}

function found(request: HallQuery, { device }: Context): Product[] {
  const asked = Object.entries(tests).flatMap(([key, test]) => {
    const wanted = wantedOf(request[key])
    return wanted.length ? [(product: Product) => test(product, wanted)] : []
  })
  const goods = [...products(device).values()]
  return goods.filter((product) => asked.every((test) => test(product)) && (!request.keyword || matches(request.keyword, product)))
}

const sum = (goods: Product[], value: (product: Product) => number | undefined) =>
  goods.reduce((total, each) => total + (value(each) ?? 0), 0)
const inUse = (goods: Product[], kind: AttributeName) =>
  (dictionary([kind])[kind] ?? []).filter(({ id }) => goods.some((product) => product.attribute?.[kind]?.id === id))

/** The variety that a code or a whole name stands for. */
const varietyOf = (keyword = '') => varieties.find(({ id, name }) => name === keyword || new RegExp(`^PP${id}(?!\\d)`).test(keyword))

function hallProducts(request: HallQuery, context: Context) {
  const goods = sorted(found(request, context), request.orderby)
  const variety = varietyOf(request.keyword)
  const packings = inUse(found({ ...request, attribute__norm_id__in: undefined }, context), 'norm') as Norm[]
  const matching = request.keyword && !variety ? varieties.filter(({ id }) => goods.some(({ pproduct_id }) => pproduct_id === id)) : []
  const page = paged(goods, request)
  return {
    ...page,
    items: page.items.map((product) => seenBy(context.device, product)),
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
  const groups = classifies.flatMap(({ id, name }) => ['单头', '多头'].map((kind, at) => ({ id: id * 10 + at, value: kind + name })))
  return {
    ...Object.fromEntries((['color', 'level', 'norm', 'length', 'maturity'] as const).map((kind) => [kind, inUse(goods, kind)])),
    promoteflags: ['促销商品', '平台精选', '先检后卖'].map((value) => ({ id: `pbrand:${value}`, value })),
    pproductgroup: groups.filter(({ id }) => goods.some((product) => tests.pproduct__group_id__in!(product, [String(id)]))),
    ppbrand: goods.some(brandOf) ? [{ id: 1, value: '云花优选' }] : [],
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
    const dprice = Math.round((random() - 0.5) * yprice * 20) / 100
    const heaviest = 0.9 + random()
    return {
      market: { tprice: yprice + dprice, dprice, yprice },
      weight: [1, 2, 3, 4, 5, 6].map((level) => ({ level, weight: Math.round((heaviest - level * 0.08) * 10) / 10 })),
    }
  },
  'mall/getProductsDataDic': dataDic,
  'mall/choicesWarehouse': ({ areaid }) => ({
    warehouse: warehouses.filter(({ id }) => !Number(areaid) || id === Number(areaid)),
    citys: warehouses.map(cityOf),
  }),
})
