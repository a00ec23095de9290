import { priceAt } from '@/features/product/tiers'
import { exact } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { DeskItem, ScannedProduct } from '@/types/cashier/cashier.api'

export interface DeskRow extends ScannedProduct {
  quantity: number
  /** the unit price set at the desk */
  setprice?: number
  /** given when it is first charged: by this its sale finds it, on the desk or in a parked list */
  line?: string
}

/** How much of one row a sale takes. */
export interface SoldLine {
  line: string
  quantity: number
}

export interface ParkedList {
  id?: string
  /** its name */
  msg: string
  products: DeskRow[]
  showImg?: string
}

export const stockOf = ({ stock }: ScannedProduct): number => Math.max(0, $parseInt(stock))

export const inBounds = (row: DeskRow, quantity: unknown): number => Math.min(Math.max(0, $parseInt(quantity)), stockOf(row))

export const isSellable = (row: ScannedProduct): boolean => !!row.supplier_trade && stockOf(row) > 0

/** With what a product comes onto the desk: a scan brings the least that is sold. */
export function firstQuantity(product: ScannedProduct, count: number): number {
  if (!product.supplier_trade) return 0
  if (count > 1) return Math.min(count, stockOf(product))
  const least = Math.max(1, $parseInt(product.minquantity))
  return stockOf(product) >= least ? least : 0
}

export const unitPrice = (row: DeskRow): number => row.setprice ?? priceAt(row, 'price', row.quantity)

/** The money is cut to whole cents, never rounded up. */
export function totalsOf(rows: DeskRow[]): { bundles: number; money: number } {
  const sold = rows.filter(isSellable)
  const money = sold.reduce((sum, row) => sum.plus(exact(unitPrice(row)).times(row.quantity)), exact(0))
  return { bundles: sold.reduce((sum, { quantity }) => sum + quantity, 0), money: money.round(2, 0).toNumber() }
}

export const toSell = (rows: DeskRow[]): DeskRow[] => rows.filter((row) => isSellable(row) && row.quantity > 0)

export const holdsAny = (rows: DeskRow[], sold: SoldLine[]): boolean => rows.some((row) => sold.some(({ line }) => line === row.line))

/** What a paid sale leaves of a list: the goods that came since. Another customer's list stays as it is. */
export function restOf(rows: DeskRow[], sold: SoldLine[]): DeskRow[] {
  const soldOf = (row: DeskRow) => sold.find(({ line }) => line === row.line)?.quantity ?? 0
  if (!holdsAny(rows, sold)) return rows
  return rows.map((row) => ({ ...row, quantity: row.quantity - soldOf(row) })).filter(({ quantity }) => quantity > 0)
}

export const itemsOf = (rows: DeskRow[]): DeskItem[] =>
  toSell(rows).map(({ id, quantity, setprice }) => ({ product_id: id, quantity, setprice: setprice ?? 0, isvdqcsyt: true }))

/** One more than the highest number with which a name begins. */
export const nextName = (parked: Pick<ParkedList, 'msg'>[]): string => String(Math.max(0, ...parked.map(({ msg }) => $parseInt(msg))) + 1)
