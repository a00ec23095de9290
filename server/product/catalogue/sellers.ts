/*
 * Lists the packing stations, brands and suppliers from which products are put together. Products
 * choose among them by remainder, so the order and length of these lists matter as much as their
 * contents.
 */
import type { Supplier, Warehouse } from '../../../src/types/product/product'

/** The sub-stations where goods are packed, and the growers that sell there. */
export const warehouses: Warehouse[] = [
  { id: 1, name: '中心站' },
  { id: 2, name: '成都分站' },
  { id: 3, name: '重庆分站' },
  { id: 4, name: '武汉分站' },
  { id: 5, name: '广州分站' },
]

/**
 * A product's brand is chosen by its class number: class 1 takes the first, class 5 wraps round to
 * it again.
 */
export const brands = [
  { id: 1, name: '云花优选', picture: 'rose-pink', intro: '晋宁高原温室种植，清晨采摘，两小时内进冷库预冷，每一扎都经过人工分级和质检。' },
  { id: 2, name: '七彩云花', picture: 'lisianthus-purple', intro: '专注洋桔梗与菊类二十年，花色全，瓶插期长。' },
  { id: 3, name: '高原花语', picture: 'tulip-yellow', intro: '海拔两千米的球根花卉基地，杆壮花大。' },
  { id: 4, name: '滇南花田' },
]

type Seed = [id: number, name: string, regions: string, more?: Partial<Supplier>]

/**
 * The position sets the ratings below and which products a supplier gets; the prestores module
 * also names some of these ids.
 */
const seeds: Seed[] = [
  [
    11,
    '阳光玫瑰园',
    '昆明 晋宁',
    { flag: '[showphone]', brands: '[基地],[质]', satisfaction: 99.2, is_flag_quality: true, invoice: true, age: '6年老店' },
  ],
  [12, '斗南老杨花卉', '昆明 斗南', { brands: '[基地]', satisfaction: 98.5, is_flag_fast: true, age: '8年老店' }],
  [13, '滇池花田合作社', '昆明 呈贡', { satisfaction: 100, invoice: true, age: '3年老店' }],
  [14, '云上百合种植基地', '曲靖 马龙', { brands: '[促销商品]', satisfaction: 97.34, age: '5年老店' }],
  [15, '小时花坊', '昆明 官渡', { hours: true, flag: '[hours]', age: '1年新店' }],
  [
    16,
    '平台自营',
    '昆明 斗南',
    { flag: 'selfsupport,showphone', brands: '[每日特价]', satisfaction: 99.8, invoice: true, is_flag_fast: true, age: '自营' },
  ],
  [17, '元江茉莉与配叶', '玉溪 元江', { is_new: true, age: '新店' }],
]

/**
 * Ratings fall by position, from 99 and 1830 for the first to 93 and 810 for the seventh. The
 * extra fields are spread last and win over the defaults.
 */
export const suppliers: Supplier[] = seeds.map(([id, name, regions, more], i) => ({
  id,
  name,
  regions,
  showname: name,
  goodrate: 99 - i,
  goodcount: 1830 - i * 170,
  ...more,
}))

/**
 * A two-digit id completes the eight digits after the area code; a longer id would make the number
 * too long.
 */
export const phoneOf = ({ id }: Pick<Supplier, 'id'>): string => `0871-650000${id}`
