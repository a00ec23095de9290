import type { HallQuery } from '../../src/types/hall/hall.api'
import type { AttributeName, Product } from '../../src/types/product/product'
import type { Context } from '../core/handlers'
import { dictionary } from '../product/catalogue/dictionary'
import { brands, warehouses } from '../product/catalogue/sellers'
import { classifies } from '../product/catalogue/varieties'
import { products } from '../product/products'

export const ATTRIBUTES = ['color', 'level', 'norm', 'length', 'maturity'] as const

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
export const brandOf = ({ brand }: Product) => brands.find(({ name }) => name === brand)?.id ?? 0

/** What a seller gives for a video that sells the product: yuan a bundle, or a share. */
export const rewardOf = ({ id }: Product) => ['0.5', '5%'][id % 4]

/** A sub-station sells what is packed there and what the main station sends. */
const soldAt = ({ supplier_warehouse_text: packedAt }: Product, ids: string[]) =>
  packedAt === warehouses[0]!.name || warehouses.some(({ id, name }) => name === packedAt && ids.includes(String(id)))

/** What each key of a request asks of a product. */
export const tests: Record<string, Test> = {
  whid: soldAt,
  q__classify_id__in: ({ classifyid }, wanted) => wanted.includes(String(classifyid)),
  attribute__level_id__in: attribute('level'),
  q__attribute__level_id__in: attribute('level'),
  attribute__norm_id__in: attribute('norm'),
  attribute__color_id__in: attribute('color'),
  attribute__length_id__in: attribute('length'),
  attribute__maturity_id__in: attribute('maturity'),
  ...Object.fromEntries(ATTRIBUTES.map((name) => [`q__attribute__${name}__in`, attribute(name)])),
  pproduct__id__in: ({ pproduct_id }, wanted) => wanted.includes(String(pproduct_id)),
  pproduct__brand_id__in: (product, wanted) => wanted.includes(String(brandOf(product))),
  pproduct__group_id__in: ({ pproduct_id, classifyid = 0 }, wanted) => wanted.includes(String(classifyid * 10 + (pproduct_id % 2))),
  userexcludesuplierpproduct: ({ id }, wanted) => !wanted.includes(String(id)),
  flag: (product, wanted) =>
    wanted.some((flag) =>
      flag === 'suprewardrate'
        ? !!rewardOf(product)
        : flag === 'sbrand:品牌'
          ? !!product.brand
          : flag === 'pbrand:新品'
            ? product.id % 10 === 4
            : product.productbrands?.includes(flag.replace(/^\w+:/, '')),
    ),
  ppbrand: isOn(brandOf),
  minPrice: ({ price }, [least]) => price >= Number(least),
  maxPrice: ({ price }, [most]) => price <= Number(most),
  pquality: isOn(({ productbrands }) => productbrands?.includes('平台精选')),
  havevideo: isOn(({ live, video }) => live || video),
  hours: isOn(({ supplier }) => supplier?.hours),
  supquality: isOn(({ supplier }) => supplier?.is_flag_quality || Number(supplier?.satisfaction) >= 99),
  productstock: isOn(({ stock }) => stock > 0),
  supkfp: isOn(({ supplier }) => supplier?.invoice),
}

/** "P1010" is a product, "P11" the auction room of a seller, "PP101" a variety, "C3" a colour; anything else are words. */
function matches(keyword: string, { id, name, pproduct_id, classifyid, attribute: own, supplier }: Product): boolean {
  return keyword.split(',').every((part) => {
    const [, kind, number] = /^(PP|P|C)0*(\d+)$/.exec(part) ?? []
    if (kind) return { P: [id, supplier?.id], PP: [pproduct_id], C: [own?.color?.id] }[kind]!.includes(Number(number))
    const category = classifies.find((each) => each.id === classifyid)?.name
    // the name of a category means its flowers, not all that a grower with that word in his name sells
    if (classifies.some((each) => each.name === part)) return category === part
    return [name, category, own?.color?.value, supplier?.name].some((text) => text?.includes(part))
  })
}

const values: Record<string, (product: Product) => number> = {
  price: ({ price }) => price,
  stock: ({ stock }) => stock,
  totalsales: ({ totalsales }) => totalsales ?? 0,
  sales: ({ totalsales }) => totalsales ?? 0,
  // runs from high to low by its plain name
  supplier__afterrate: ({ supplier }) => -(supplier?.satisfaction ?? 0),
}

export function sorted(goods: Product[], orderby = ''): Product[] {
  const value = values[orderby.replace('-', '')]
  const direction = orderby.startsWith('-') ? -1 : 1
  // what is sold out stands behind the others
  return goods.sort((a, b) => Number(!a.stock) - Number(!b.stock) || (value ? direction * (value(a) - value(b)) : 0))
}

export function found(request: HallQuery, { device }: Context): Product[] {
  const asked = Object.entries(tests).flatMap(([key, test]) => {
    const wanted = wantedOf(request[key])
    return wanted.length ? [(product: Product) => test(product, wanted)] : []
  })
  const goods = [...products(device).values()]
  return goods.filter((product) => asked.every((test) => test(product)) && (!request.keyword || matches(request.keyword, product)))
}

export const inUse = (goods: Product[], kind: AttributeName) =>
  (dictionary([kind])[kind] ?? []).filter(({ id }) => goods.some((product) => product.attribute?.[kind]?.id === id))

/** The properties that occur among goods, by kind. */
export const attributesOf = (goods: Product[]) => Object.fromEntries(ATTRIBUTES.map((kind) => [kind, inUse(goods, kind)]))
