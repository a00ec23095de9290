/*
 * Keeps the demand lists of fast ordering and finds goods for them. A demand names a variety with
 * optional level, norm, colour and preference, not a product. matching turns it into products in
 * order of preference; matchOf sums these up for display, and sharesOf splits a wanted quantity
 * among them. Lists are maps under keyOf, so a list holds each demand once.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { Product } from '../../src/types/product/product'
import type { Demand, DemandLine, DemandMatch } from '../../src/types/purchase-list/fast.api'
import { userSlice } from '../core/devices'
import { Refusal, type Context } from '../core/handlers'
import { found, sorted } from '../hall/goods-query'
import { dictionary } from '../product/catalogue/dictionary'
import { varieties } from '../product/catalogue/varieties'
import { priceFor } from '../product/products'

export interface Wanted {
  demand: Demand
  quantity: number
}

export interface DemandList {
  id: number
  name?: string
  /** by their key */
  lines: Map<string, Wanted>
}

export const PREFERENCES = [
  { key: 'price', value: '价格优先' },
  { key: 'supplier__afterrate', value: '口碑优先' },
  { key: '-sales', value: '销量优先' },
]

/**
 * Missing parts become empty text, and numbers and strings read alike: variety 101 by price gives
 * '101::::price'. The preference is part of the key, so the same flowers under another preference
 * are another line.
 */
export const keyOf = ({ pproductid, levelid, normid, colorid, orderby }: Demand) =>
  [pproductid, levelid, normid, colorid, orderby].join(':')

/**
 * The three varieties get 10, 20 and 30 bundles.
 */
const weekly = (id: number): DemandList => {
  const demands: Demand[] = [101, 102, 301].map((pproductid) => ({ pproductid, orderby: 'price' }))
  return { id, name: '每周一常规补货', lines: new Map(demands.map((demand, at) => [keyOf(demand), { demand, quantity: 10 * (at + 1) }])) }
}

/** A user's demand list, and those that were saved, the newest first. */
export const demandLists = userSlice((account) => {
  // Ids start from the account's: account 7 has 7000 as its current list and 7001 for the seeded
  // one, and the next saved list becomes 7002.
  const first = account.id * 1000
  return { current: { id: first, lines: new Map() } as DemandList, saved: account.hasPast ? [weekly(first + 1)] : [], lastId: first + 1 }
})

/** The goods that answer a demand, the preferred ones first. */
export function matching({ pproductid, levelid, normid, colorid, orderby }: Demand, context: Context): Product[] {
  const asked = {
    pproduct__id__in: pproductid,
    attribute__level_id__in: levelid,
    attribute__norm_id__in: normid,
    attribute__color_id__in: colorid,
  }
  return sorted(found({ ...asked, productstock: true }, context), String(orderby ?? ''))
}

function varietyOf({ pproductid }: Demand) {
  const variety = varieties.find(({ id }) => id === Number(pproductid))
  if (!variety) throw new Refusal('没有这个品种')
  return variety
}

/**
 * The average is a plain mean of single-bundle prices for the device's account, whatever the
 * stock: 10, 12 and 14 give 12. Without goods it is 0, which avoids a division by zero. An unknown
 * variety is refused.
 */
export function matchOf(demand: Demand, context: Context): DemandMatch & { fkey: string } {
  const goods = matching(demand, context)
  const { name, picture } = varietyOf(demand)
  return {
    fkey: keyOf(demand),
    name,
    image: `${context.origin}/pictures/${picture}.webp`,
    sumstock: goods.reduce((sum, { stock }) => sum + stock, 0),
    avgprice: goods.length
      ? multiplyMoney(addMoney(...goods.map((product) => priceFor(context.device.account, product))), 1 / goods.length)
      : 0,
  }
}

const textOf = (kind: string, id: unknown) => dictionary([kind])[kind]!.find((entry) => entry.id === Number(id))?.value

export function lineOf({ demand, quantity }: Wanted, context: Context): DemandLine {
  const { pproductid, levelid, normid, colorid, orderby } = demand
  // Turns 0, empty text and what is no number into undefined, so that such a filter counts as not
  // chosen.
  const id = (value: unknown) => Number(value) || undefined
  return {
    ...matchOf(demand, context),
    quantity,
    orderby,
    orderby_text: PREFERENCES.find(({ key }) => key === orderby)?.value,
    attr_text: {
      level_text: levelid ? `${textOf('level', levelid)}级` : '',
      color_text: textOf('color', colorid),
      norm_text: textOf('norm', normid),
    },
    filters: {
      pproduct_id__in: [Number(pproductid)],
      attribute__level_id: id(levelid),
      attribute__norm_id: id(normid),
      attribute__color_id: id(colorid),
    },
  }
}

/** Which products make up the wanted bundles, and how many of each. */
export function sharesOf({ demand, quantity }: Wanted, context: Context, held: (product: Product) => number): [Product, number][] {
  // Goes through the goods in order of preference until nothing is missing. With 30 wanted, a
  // first product with stock 20 of which 5 are held gives 15, and the next gives the other 15 if
  // it can.
  let missing = quantity
  const shares = matching(demand, context).flatMap((product): [Product, number][] => {
    // Takes off what is held already, as putOnList will check the total against stock and the
    // limit per buyer.
    const share = Math.min(missing, Math.min(product.stock, product.maxquantity || Infinity) - held(product))
    // The minimum is compared with share and held together. A product that stays below it is
    // skipped, and its part is left for the next ones.
    if (share <= 0 || share + held(product) < (product.minquantity || 1)) return []
    missing -= share
    return [[product, share]]
  })
  // It is all or nothing: a remainder refuses the whole demand, so callers never get partial
  // shares.
  if (missing) throw new Refusal(`${varietyOf(demand).name}凑不足${quantity}扎，或未达到起订量`)
  return shares
}
