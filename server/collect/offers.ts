/*
 * Derives joint-purchase offers from the products of a device. Nothing is stored: buyers, lot size
 * and flags are computed from the product id, so they come out the same at each call, while names
 * and prices follow the product. Only products in stock whose id ends in 1 are offered.
 */
import type { BuyerLine, CollectProduct } from '../../src/types/collect/collect'
import type { Context } from '../core/handlers'
import { warehouses } from '../product/catalogue/sellers'
import { products } from '../product/products'

const cents = (amount: number) => Math.round(amount * 100) / 100
const BUYERS: [name: string, city: string][] = [
  ['花间集', '成都'],
  ['一束晨光', '重庆'],
  ['小满花坊', '武汉'],
  ['四月鲜花', '西安'],
  ['南风花艺', '广州'],
  ['禾木花店', '长沙'],
  ['朝颜花社', '贵阳'],
]

/**
 * The remainder gives 0 to 7 buyers, which the list can just supply, with 10 to 50 bundles each.
 * Id 11 has three buyers, taking 20, 30 and 40.
 */
const buyersOf = (id: number): BuyerLine[] =>
  BUYERS.slice(0, id % 8).map(([buyername, buyerareacity], at) => ({
    icon: '',
    buyername,
    buyerareacity,
    quantity: 10 * (1 + ((id + at) % 5)),
  }))

/** Of some goods the growers offer large lots to all buyers together. */
export const offers = ({ device }: Pick<Context, 'device'>): (CollectProduct & { classifyid?: number })[] =>
  [...products(device).values()]
    .filter(({ id, stock }) => id % 10 === 1 && stock > 0)
    .map(({ id, name, images, price, attribute, classifyid, info }) => {
      const buyers = buyersOf(id)
      // Between 500 and 1100. Seven buyers take 240 at the most, so the stock left stays positive:
      // id 11 has 900, less 90 bought, which leaves 810.
      const rawstock = 500 + (id % 7) * 100
      const bought = buyers.reduce((sum, { quantity }) => sum + quantity!, 0)
      return {
        id,
        name,
        images,
        attribute,
        classifyid,
        rawstock,
        intro: info,
        title: `${name}基地直供 越买越省`,
        firstimg: images?.split(';')[0],
        video: 'None',
        warehouse: { name: warehouses[id % 3]!.name },
        stock: rawstock - bought,
        minquantity: 10,
        finishquantity: bought,
        sellprice: price,
        bulkpickprice: cents(price * 0.8),
        bulkset: [
          { quantity: 30, price: cents(price * 0.9) },
          { quantity: 100, price: cents(price * 0.8) },
        ],
        weight: 1.2,
        tag: id % 3 ? '' : '次日凌晨装车',
        starttime: '00:00',
        endtime: '23:59:59',
        buyercommdisable: id % 4 === 1,
        coproductbrands: id % 2 ? '[基地,裸价]' : '',
        collectordersdetail: buyers,
        needspokesman: id % 3 === 0,
      }
    })
