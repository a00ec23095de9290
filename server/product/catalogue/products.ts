/*
 * Builds the market's starting goods, one product for each variety in each grade. Prices, stock
 * and sales come from a random source seeded with the product id, while offers, labels and the
 * supplier follow from remainders of that id. Changing how ids are made therefore changes nearly
 * everything about a product.
 */
import type { Product } from '../../../src/types/product/product'
import { now } from '../../core/clock'
import { timeValue } from '../../core/handlers'
import { randomFrom } from '../../core/pictures/random'
import { word } from './dictionary'
import { brands, suppliers, warehouses } from './sellers'
import { varieties, type Variety } from './varieties'

/**
 * The position is the grade number: it lowers the price and becomes the last digit of the product
 * id. Each grade must be a level in the dictionary.
 */
const GRADES = ['A', 'B', 'C', 'D', 'O']
/**
 * Taken in turn by grade: A, B and C get 60, 50 and 40 cm, then D starts again at 60.
 */
const LENGTHS = ['60cm', '50cm', '40cm']
const HOUR = 3_600_000

const cents = (amount: number) => Math.round(amount * 100) / 100

export const priceWithoutVip = (price: number): number => cents(price * 1.08)

/** Shot this morning: by the grower, before the sale, or by nobody in particular. */
function videoOf(id: number, origin: string): string {
  // two hours ago, as the market's clocks show it (UTC+8)
  const stamp = new Date(now() + 6 * HOUR).toISOString().replace(/\D/g, '').slice(0, 14)
  // The remainder picks the folder: id 1010 leaves 2 and lies under live/.
  return `${origin}/videos/${['', 'live/sup/', 'live/'][id % 3]}${id}.webm#video?time=${stamp}`
}

function product(variety: Variety, grade: number, id: number, origin: string): Product {
  // The draws are used up in order: price, total, stock, sales, update time. Adding or moving one
  // changes the values after it, and sold-out goods skip the stock draw.
  const random = randomFrom(`${id}`)
  const supplier = suppliers[id % suppliers.length]!
  // Each grade takes 16 per cent of the base price off, then the draw varies it by up to 8 per
  // cent either way. Grade C at a base of 20 is 13.6, so between 12.51 and 14.69.
  const price = cents(variety.price * (1 - grade * 0.16) * (0.92 + random() * 0.16))
  const total = 60 + Math.floor(random() * 400)
  const picture = `${origin}/pictures/${variety.picture}.webp`
  // Other goods get 15 to 95 per cent of the total, rounded up, so their stock never starts at 0.
  const soldOut = id % 17 === 0
  const bulkable = id % 3 === 0
  const freefillable = id % 7 === 3
  return {
    id,
    name: variety.name,
    subname: grade === 0 ? '大花头 当日采摘' : '',
    brand: id % 5 === 1 ? brands[(variety.classify - 1) % brands.length]!.name : '',
    pproduct_id: variety.id,
    pproduct_name: variety.name,
    images: `${picture};${picture}?w=750&h=750`,
    video: variety.picture === 'rose-red' ? videoOf(id, origin) : undefined,
    live: null,
    price,
    nprice: priceWithoutVip(price),
    stock: soldOut ? 0 : Math.ceil(total * (0.15 + random() * 0.8)),
    total,
    minquantity: id % 4 === 0 ? 5 : 1,
    maxquantity: id % 11 === 0 ? 20 : 0,
    totalsales: Math.floor(random() * 15000),
    place: supplier.regions,
    area_text: `云南 ${supplier.regions}`,
    info: '当日采摘，冷库预冷，支持 24 小时售后',
    attribute: {
      color: word('color', variety.colour),
      level: word('level', GRADES[grade]!),
      norm: word('norm', variety.norm),
      length: word('length', LENGTHS[grade % LENGTHS.length]!),
      maturity: word('maturity', id % 2 ? '2.5度' : '3度'),
    },
    bulkable,
    bulk: bulkable
      ? [
          { quantity: 10, reduce: 0.5 },
          { quantity: 30, reduce: 1.2 },
        ]
      : [],
    freefillable,
    freefill: freefillable
      ? [
          { quantity: 20, freequantity: 1 },
          { quantity: 50, freequantity: 3 },
        ]
      : [],
    productbrands: [id % 6 === 0 && '[平台精选]', id % 8 === 2 && '[先检后卖]', id % 9 === 4 && '[促销商品]'].filter(Boolean).join(','),
    supplier,
    supplier_warehouse_text: warehouses[id % 3]!.name,
    classifyid: variety.classify,
    updated: timeValue(now() - random() * 12 * HOUR),
    showordering: id % 13 === 1,
    rpordering: `热销第${(id % 9) + 1}名`,
    iscollected: false,
    collectrec: false,
    itemtype: supplier.hours ? 170000 : 0,
  }
}

/** All goods of the market, as they are before anybody buys; the pictures' addresses lie on the caller's origin. */
export function seedProducts(origin: string): Product[] {
  // Variety 101 in grade C becomes id 1012. The presale modules pick their goods by this last
  // digit.
  return varieties.flatMap((variety) => GRADES.map((_, grade) => product(variety, grade, variety.id * 10 + grade, origin)))
}
