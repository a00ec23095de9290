/*
 * Builds the supplies mall: stores, departments with their classes, and goods with their variants.
 * The links are made by position: store n sells department n, a class id holds its department and
 * its place there, and a supply's id is its place in GOODS plus one. supplies derives the goods
 * per market, supplyOf and variantOf turn a client's input into those entries or refuse it, and
 * the view functions shape them for the client.
 */
import { addMoney } from '../../src/services/format/money'
import { ON_SALE } from '../../src/types/supplies/cart.api'
import type { ShopProduct, ShopSeller, SkuRow } from '../../src/types/supplies/shop-product'
import { marketSlice } from '../core/devices'
import { Refusal, type Context } from '../core/handlers'
import { supplyPicture, type Shape } from './pictures'

/**
 * The order must follow that of departments, since a supply's store is the number of its
 * department.
 */
const seeds = [
  [
    '花艺包装旗舰店',
    'ribbon',
    'red',
    '云南省 昆明市 呈贡区',
    3.456,
    '周丽萍',
    '当天发',
    '十二年专做鲜花包装，纸张、丝带、花盒均为自有工厂生产。',
  ],
  ['巧手花艺工具', 'scissors', 'pine', '浙江省 金华市 义乌市', 1682.4, '吴建国', '', '花艺师每天要用的工具与耗材，刃口一年内免费换新。'],
  ['素瓷花器', 'vase', 'blue', '江西省 景德镇市 珠山区', 1451.8, '沈青', '包邮', '玻璃与手作陶瓷花器，加厚包装，破损包赔。'],
] as const

export const stores = seeds.map(([name, shape, tone, areanames, calcdistance, principal, shopstate, remark], at) => ({
  id: at + 1,
  name,
  shape,
  tone,
  areanames,
  calcdistance,
  principal,
  shopstate,
  remark,
  star: 4.9 - at * 0.15,
  freeFreight: shopstate === '包邮',
}))

export function storeOf(id: unknown): (typeof stores)[number] {
  const store = stores.find((each) => each.id === Number(id))
  if (!store) throw new Refusal('店铺不存在')
  return store
}

export function sellerView(id: number, origin: string): ShopSeller {
  const { name, shape, tone, shopstate, star } = storeOf(id)
  return { id, name, showname: name, fullname: name, image: supplyPicture(origin, shape, tone), shopstate, star }
}

/** A class's id is that of its department times ten, and its place in it. */
export const departments: [name: string, classes: [name: string, shape: Shape, tone: string][]][] = [
  [
    '包装材料',
    [
      ['包装纸', 'paper', 'pink'],
      ['丝带', 'ribbon', 'champagne'],
      ['手提袋', 'bag', 'kraft'],
      ['花盒', 'box', 'red'],
      ['贺卡灯串', 'card', 'pink'],
    ],
  ],
  [
    '花艺工具',
    [
      ['剪刀', 'scissors', 'pine'],
      ['打刺钳', 'stripper', 'red'],
      ['花泥', 'foam', 'pine'],
      ['保鲜用品', 'sachet', 'blue'],
    ],
  ],
  [
    '花器',
    [
      ['玻璃花瓶', 'glass', 'blue'],
      ['陶瓷花瓶', 'vase', 'champagne'],
    ],
  ],
]

/**
 * Works as long as a department has at most ten classes, places 0 to 9.
 */
export const departmentOf = (classify: number): number => Math.floor(classify / 10)
/**
 * Departments count from 1 and places from 0: class 23 is department 2, place 3, so 保鲜用品. The
 * class must exist, or the lookup throws.
 */
export const className = (classify: number): string => departments[departmentOf(classify) - 1]![1][classify % 10]![0]

const ATTRIBUTE_NAMES = { color: '颜色', size: '规格' }

/**
 * Keyed by the colour names used in GOODS; for a name absent here toneOf falls back to the
 * supply's own tone.
 */
const TONES: Record<string, string> = {
  奶油白: 'white',
  雾霾蓝: 'blue',
  豆沙粉: 'pink',
  香槟: 'champagne',
  酒红: 'red',
  墨绿: 'pine',
  牛皮色: 'kraft',
  香芋紫: 'purple',
  烟灰: 'grey',
}

interface Variant {
  color?: string
  size?: string
  price: number
  stock: number
}

type More = Partial<Pick<ShopProduct, 'minquantity' | 'maxquantity' | 'stock'>> & { colours?: string[]; sizes?: string[] }

/**
 * Position counts: the id, sales, bulk reduction and default stock come from it, so a row put in
 * the middle shifts those of the rows after it.
 */
const GOODS: [name: string, classify: number, shape: Shape, tone: string, price: number, material: string, more?: More][] = [
  ['雾面欧雅纸 20张', 10, 'paper', 'pink', 12.8, '纸', { colours: ['奶油白', '雾霾蓝', '豆沙粉'] }],
  ['缎面丝带 2.5cm×20m', 11, 'ribbon', 'red', 6.5, '涤纶', { colours: ['香槟', '酒红', '墨绿'] }],
  ['加厚鲜花保鲜袋 50个', 23, 'sachet', 'blue', 9.9, '塑料'],
  ['花泥 方砖 20块', 22, 'foam', 'pine', 26, '树脂'],
  ['手提抱抱桶 10个', 13, 'box', 'pink', 32, '纸', { colours: ['豆沙粉', '牛皮色'], sizes: ['小号', '大号'] }],
  ['营养液 5ml×100袋', 23, 'sachet', 'green', 18, '塑料', { maxquantity: 5 }],
  ['玻璃花瓶 直筒 25cm', 30, 'glass', 'blue', 15.8, '玻璃', { colours: ['雾霾蓝', '烟灰'] }],
  ['园艺剪刀 防锈', 20, 'scissors', 'pine', 22.5, '不锈钢', { colours: ['墨绿', '酒红'] }],
  ['贺卡 50张', 14, 'card', 'red', 8.8, '纸'],
  ['LED 灯串 2m×10条', 14, 'lights', 'yellow', 19.9, '铜线'],
  ['打刺钳', 21, 'stripper', 'red', 11, '不锈钢'],
  ['牛皮纸手提袋 加厚带绳 鲜花外送专用', 12, 'bag', 'kraft', 1.5, '纸', { minquantity: 10, sizes: ['小号', '中号', '大号'] }],
  ['手作陶瓷花瓶 细口', 31, 'vase', 'champagne', 39, '陶瓷', { colours: ['香槟', '雾霾蓝', '墨绿'] }],
  ['防水双色包花纸 20张', 10, 'paper', 'purple', 16.5, '塑料', { colours: ['香芋紫', '墨绿'] }],
  ['雪纱丝带 4cm×45m', 11, 'ribbon', 'blue', 9.6, '雪纱', { colours: ['雾霾蓝', '豆沙粉'] }],
  ['丝绒圆形花盒', 13, 'box', 'red', 14.9, '丝绒', { stock: 8 }],
  ['碳钢粗枝剪', 20, 'scissors', 'orange', 45, '碳钢'],
  ['复古牛皮包花纸 40张', 10, 'paper', 'kraft', 11.9, '纸'],
  ['竖纹玻璃花瓶 琥珀色', 30, 'glass', 'orange', 21, '玻璃'],
  ['开窗鲜花礼品袋 10个', 12, 'bag', 'pink', 24, '纸'],
  ['粗陶大肚花瓶', 31, 'vase', 'grey', 68, '陶瓷', { stock: 0 }],
  ['高密度干花泥 10块', 22, 'foam', 'grey', 17.5, '树脂'],
]

/**
 * Combines colours with sizes, each step 0.5 dearer and 30 fewer in stock: two colours and two
 * sizes at 32 give 32, 32.5, 33 and 33.5 with stocks of 120, 90, 60 and 30. A fifth combination
 * would have a stock of 0 and a sixth a negative one.
 */
function variantsOf(price: number, { colours, sizes }: More): Variant[] {
  if (!colours && !sizes) return []
  // An absent list becomes one undefined entry, so the other list still yields its combinations;
  // the spread then leaves the absent key out.
  return (colours ?? [undefined])
    .flatMap((color) => (sizes ?? [undefined]).map((size) => ({ ...(color && { color }), ...(size && { size }) })))
    .map((values, at) => ({ ...values, price: addMoney(price, at * 0.5), stock: 120 - at * 30 }))
}

/** Each department has one store. */
export const supplies = marketSlice(() =>
  GOODS.map(([name, classify, shape, tone, price, material, more = {}], at) => {
    const variants = variantsOf(price, more)
    // With variants the stock is their sum, 300 for four of them. Using ?? rather than || lets a
    // stock of 0 in GOODS stand; without a given stock it is 600 less 23 per place.
    const stock = variants.length ? variants.reduce((sum, each) => sum + each.stock, 0) : (more.stock ?? 600 - at * 23)
    // Every third supply, from the first on, is 0.5 cheaper per piece from ten pieces.
    return {
      id: at + 1,
      name,
      classify,
      store: departmentOf(classify),
      shape,
      tone,
      price,
      material,
      variants,
      stock,
      sales: 40 + ((at * 577) % 1900),
      minquantity: more.minquantity ?? 1,
      maxquantity: more.maxquantity ?? 0,
      bulkset: at % 3 ? [] : [{ quantity: 10, reduce: 0.5 }],
      /** kg */
      weight: departmentOf(classify) === 3 ? 0.9 : 0.25,
    }
  }),
)

export type Supply = ReturnType<typeof supplies>[number]

export function supplyOf({ device }: Context, id: unknown): Supply {
  // Relies on ids being places plus one. Text that is no number, 0 or an id past the end finds
  // undefined and is refused.
  const supply = supplies(device)[Number(id) - 1]
  if (!supply) throw new Refusal('商品不存在或已下架')
  return supply
}

const toneOf = (supply: Supply, { color }: Variant) => TONES[color ?? ''] ?? supply.tone

export function productView(supply: Supply, origin: string): ShopProduct {
  const { id, name, price, stock, minquantity, maxquantity, bulkset, shape, tone, variants } = supply
  // The set drops repeated tones and keeps the supply's own first: pink with white, blue and pink
  // variants gives three pictures.
  const tones = new Set([tone, ...variants.map((each) => toneOf(supply, each))])
  return {
    id,
    name,
    price,
    stock,
    minquantity,
    maxquantity,
    bulkset,
    bulkable: bulkset.length > 0,
    status: ON_SALE,
    images: [...tones].map((each) => supplyPicture(origin, shape, each)).join(';'),
    shopseller: sellerView(supply.store, origin),
  }
}

export const skuView = (supply: Supply, variant: Variant, origin: string): SkuRow => ({
  ...variant,
  images: supplyPicture(origin, supply.shape, toneOf(supply, variant)),
})

export const attributesOf = (variant: Variant | undefined) =>
  (['color', 'size'] as const).flatMap((key) => (variant?.[key] ? [{ key, name: ATTRIBUTE_NAMES[key], value: variant[key] }] : []))

/** The variant that a client's row names; its price and stock there count for nothing. */
export function variantOf({ variants }: Supply, row: Record<string, unknown> | null | undefined): Variant | undefined {
  // A key that the variant lacks must be undefined in the row as well; null would not match.
  const variant = variants.find(({ color, size }) => color === row?.color && size === row?.size)
  // Goods without variants pass whatever the row holds and yield undefined, so callers then use
  // the supply's own price and stock.
  if (variants.length && !variant) throw new Refusal('请选择商品属性')
  return variant
}
