/*
 * Holds the cart and its arithmetic: price, total, weight and limits for pieces of a supply. The
 * sums take Goods rather than cart rows, so they need no row id. Prices are worked out from the
 * catalogue at each call and not stored on the row.
 */
import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import type { ShopCartItem } from '../../src/types/supplies/cart.api'
import { userSlice } from '../core/devices'
import { Refusal } from '../core/handlers'
import { attributesOf, productView, skuView, type Supply } from './catalogue'

/** So many pieces of one variant. */
export interface Goods {
  supply: Supply
  variant?: Supply['variants'][number]
  quantity: number
}

export type CartRow = Goods & { id: number }

/** What a user has on the cart of the supplies mall. */
export const suppliesCart = userSlice(() => ({ rows: [] as CartRow[], lastId: 0 }))

/**
 * The first tier that the quantity reaches wins, so with several tiers the largest must stand
 * first. At 12.8 with 0.5 off from 10, nine pieces cost 12.8 each and ten cost 12.3 each.
 */
export const priceOf = ({ supply, variant, quantity }: Goods): number =>
  subtractMoney((variant ?? supply).price, supply.bulkset.find((tier) => quantity >= tier.quantity)?.reduce)

export const moneyOf = (goods: Goods[]): number => addMoney(...goods.map((each) => multiplyMoney(priceOf(each), each.quantity)))

export const weightOf = (goods: Goods[]): number => addMoney(...goods.map(({ supply, quantity }) => multiplyMoney(supply.weight, quantity)))

export function checkQuantity({ supply, variant, quantity }: Goods): void {
  if (!Number.isInteger(quantity) || quantity < supply.minquantity) throw new Refusal(`不能低于起购量${supply.minquantity}件`)
  // A maxquantity of 0 means no limit.
  if (supply.maxquantity && quantity > supply.maxquantity) throw new Refusal(`此商品限购${supply.maxquantity}件`)
  if (quantity > (variant ?? supply).stock) throw new Refusal(`${supply.name}库存不足`)
}

export const lineView = (row: CartRow, origin: string): ShopCartItem => ({
  id: row.id,
  quantity: row.quantity,
  price: priceOf(row),
  product: productView(row.supply, origin),
  skudata: row.variant ? skuView(row.supply, row.variant, origin) : null,
  finalattr: attributesOf(row.variant),
})

/**
 * A Set keeps the order of insertion, so stores appear in the order of their first row.
 */
export const byStore = (rows: CartRow[]): [store: number, rows: CartRow[]][] =>
  [...new Set(rows.map(({ supply }) => supply.store))].map((store) => [store, rows.filter(({ supply }) => supply.store === store)])
