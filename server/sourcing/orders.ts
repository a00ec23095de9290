/*
 * Holds sourcing orders in one book per market slice and derives their figures from the lines.
 * Orders enter through addOrder and addLine, and buyGoods turns a confirmed one into purchase
 * records. Bought, paid and waiting amounts and the status are worked out on each call from
 * `records` and `stocked`, so no totals have to be kept in step. Reads on behalf of a user go
 * through ordersFor, which seeds sample orders first; ownOrder and ownLine search only that list
 * and refuse other ids.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { Product } from '../../src/types/product/product'
import { DEMAND_STATUS, type PurchaseRecord } from '../../src/types/sourcing/demand'
import { accounts, type Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { daysAgo, Refusal, signedIn, type Context } from '../core/handlers'
import { word } from '../product/catalogue/dictionary'
import type { Variety } from '../product/catalogue/varieties'
import { products } from '../product/products'
import { varietyOf } from './catalogue'

export interface Line {
  id: number
  variety: Variety
  attribute: NonNullable<Product['attribute']>
  quantity: number
  /** expected; 0 for none */
  price: number
  info: string
  remark: string
  /**
   * Entries with `pickrecord` set are picks that do not count as bought until buyGoods clears the
   * flag.
   */
  records: PurchaseRecord[]
  /**
   * Part of the bought quantity already taken into stock; the difference is what waitingOf
   * returns.
   */
  stocked: number
  /** of the product that takes the goods, once it has been set */
  productprice?: number
}

export interface Order {
  id: number
  /** who placed it */
  owner: Account
  buyer: Account
  createdAt: number
  date: string
  logisticid: number
  aid?: number
  remark: string
  confirmed: boolean
  lines: Line[]
}

const book = marketSlice(() => ({ orders: [] as Order[], lastId: 0, lastLineId: 0 }))

export const isInternational = ({ user }: Account): boolean => !!user.flag?.includes('[intsup]')
export const isStaff = ({ user }: Account): boolean => !!user.flag?.includes('[dkxd]')

/**
 * The given fields override the defaults, so a caller can set another buyer or a confirmed state,
 * but the id comes last and is always drawn from the book.
 */
export function addOrder(device: Device, owner: Account, fields: Pick<Order, 'date' | 'logisticid'> & Partial<Order>): Order {
  const all = book(device)
  const order: Order = { owner, buyer: owner, createdAt: now(), remark: '', confirmed: false, lines: [], ...fields, id: ++all.lastId }
  // Adding at the front is what keeps the book newest first; nothing sorts it later.
  all.orders.unshift(order)
  return order
}

export function removeOrder(device: Device, order: Order): void {
  book(device).orders = book(device).orders.filter((each) => each !== order)
}

/**
 * Line ids count through the whole book and not per order, which lets ownLine find a line without
 * knowing its order.
 */
export function addLine(device: Device, order: Order, fields: Pick<Line, 'variety' | 'attribute' | 'quantity'> & Partial<Line>): Line {
  const line: Line = { price: 0, info: '', remark: '', records: [], stocked: 0, ...fields, id: ++book(device).lastLineId }
  order.lines.push(line)
  return line
}

export const sumOf = <T>(list: T[], valueOf: (each: T) => number): number => list.reduce((sum, each) => sum + valueOf(each), 0)

const bought = (line: Line) => line.records.filter(({ pickrecord }) => !pickrecord)
export const boughtOf = (line: Line): number => sumOf(bought(line), ({ quantity }) => quantity)
/**
 * Each record is priced by itself: 20 at 3 and 10 at 4 make 60 + 40 = 100.
 */
export const paidFor = (line: Line): number => addMoney(...bought(line).map(({ price, quantity }) => multiplyMoney(price, quantity)))
export const waitingOf = (line: Line): number => boughtOf(line) - line.stocked
export const isUntouched = (order: Order): boolean => order.lines.every(({ stocked }) => !stocked)

export function statusOfOrder({ confirmed, lines }: Order): number {
  if (!confirmed) return DEMAND_STATUS.open
  // The length check matters because every() is true for an empty list: a confirmed order without
  // lines stays confirmed and does not become finished.
  return lines.length && lines.every((line) => line.stocked >= line.quantity) ? DEMAND_STATUS.finished : DEMAND_STATUS.confirmed
}

/** The platform's buyers need no time here: they take what was picked from its sellers, and the rest on the market. */
export function buyGoods(device: Device, order: Order): void {
  for (const line of order.lines) {
    for (const record of line.records.filter(({ pickrecord }) => pickrecord)) {
      const product = products(device).get(record.productid)
      // A pick cannot exceed what the seller has: 30 picked with a stock of 12 becomes 12, and a
      // product no longer on sale gives 0.
      record.quantity = Math.min(record.quantity, product?.stock ?? 0)
      // Clearing the flag makes the record count in boughtOf below, and keeps a second run from
      // taking the same stock again.
      record.pickrecord = false
      if (product) product.stock -= record.quantity
    }
    // Must follow the loop over the picks: 40 ordered with 12 picked leaves 28 for the market. On
    // a second run nothing is left, so no record is added.
    const quantity = line.quantity - boughtOf(line)
    if (quantity > 0) {
      // An expected price of 0 means none was given, so the price of the variety stands in;
      // productid 0 marks goods that come from no seller's product.
      line.records.push({ supplier: '市场配货', price: line.price || line.variety.price, quantity, pickrecord: false, productid: 0 })
    }
  }
}

/** Those who source regularly have a finished order of yesterday, and today one that has arrived and one that is open. */
const seed = userSlice((account, device) => {
  if (account.id !== accounts.grower!.id && !isInternational(account)) return
  const orders: [days: number, confirmed: boolean, remark: string, varietyIds: number[]][] = [
    [1, true, '', [102, 501]],
    [0, true, '发车前请电话联系，加冰袋', [101, 103, 301, 801]],
    [0, false, '', [104, 201, 401]],
  ]
  // The older day comes first because addOrder puts each order in front of the one before.
  for (const [days, confirmed, remark, varietyIds] of orders) {
    const { date, timestamp } = daysAgo(days)
    // The timestamp is in seconds: one hour is taken off before it is turned into the milliseconds
    // that createdAt holds.
    const order = addOrder(device, account, { date, createdAt: (timestamp - 3600) * 1000, logisticid: 1629, confirmed, remark })
    for (const [at, variety] of varietyIds.map(varietyOf).entries()) {
      const attribute = { color: word('color', variety.colour), level: word('level', 'A'), norm: word('norm', variety.norm) }
      // Quantities climb 20, 30, 40, 50 along the lines, and only the first line carries the mark
      // in `info`.
      addLine(device, order, { variety, attribute, quantity: 20 + at * 10, price: Math.floor(variety.price), info: at ? '' : '[不可缺货]' })
    }
    if (confirmed) buyGoods(device, order)
    // Runs after buyGoods, so bought and stocked are equal and nothing of yesterday's order waits.
    // Today's confirmed order keeps stocked at 0, so all of it waits.
    if (days) for (const line of order.lines) line.stocked = line.quantity
  }
})

/** What a user has placed, or what was placed for them; newest first. */
export function ordersFor(device: Device, account: Account): Order[] {
  // Seeding comes before the read, or the first call would miss the sample orders.
  seed(device, account)
  return book(device).orders.filter(({ owner, buyer }) => owner.id === account.id || buyer.id === account.id)
}

export function ownOrder(context: Context, id: unknown): Order {
  // Ids may arrive as text. One that is not a number becomes NaN, equals nothing and ends in the
  // refusal.
  const order = ordersFor(context.device, signedIn(context)).find((each) => each.id === Number(id))
  if (!order) throw new Refusal('需求单不存在')
  return order
}

export function ownLine(context: Context, id: unknown): { order: Order; line: Line } {
  for (const order of ordersFor(context.device, signedIn(context))) {
    const line = order.lines.find((each) => each.id === Number(id))
    if (line) return { order, line }
  }
  throw new Refusal('商品不存在')
}
