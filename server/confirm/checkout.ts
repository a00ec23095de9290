/*
 * Works out the cost of the chosen rows of a purchase list and the ways to deliver them.
 * checkoutOf gathers rows, address, pickup sites, transport rules and supplier coupons into one
 * Checkout, from which vipSaving and linesOf derive further figures. checkStock stands apart: it
 * takes the rows and throws if they can no longer be supplied.
 */
import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import type { ConfirmLine } from '../../src/types/confirm/confirm'
import type { LogisticsRule, PickupSite } from '../../src/types/confirm/delivery'
import { PRE_STORE } from '../../src/types/orders/order'
import type { ReceivingAddress } from '../../src/types/places/address'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { unused, type Held } from '../coupons/coupons'
import { checkSales } from '../flash-sales/sales'
import { BUNDLE_WEIGHT } from '../orders/orders'
import { addressOf } from '../places/addresses'
import { hasVipPrices, priceAt, productOf, purchaseList, savedByVip, type ListRow } from '../product/products'
import { idsIn } from '../purchase-list/settle-check'
import { sitesFor } from '../sites/pickup-sites'
import { hourRules, rulesFor, stationRules } from './logistics'

/**
 * A share of the goods' price: 200 yuan of goods make a commission of 3.
 */
const COMMISSION = 0.015
/** kg; larger orders fill boxes of their own */
const MOST_TOGETHER = 60
const SHARED = 0.7

export interface Checkout {
  rows: ListRow[]
  bundles: number
  kg: number
  /** yuan, as all that follows */
  goods: number
  /** of buyers who are no VIP */
  commission: number
  address?: ReceivingAddress
  sites: PickupSite[]
  site?: PickupSite
  sharable: boolean
  rules: LogisticsRule[]
  supplierCoupons: Held[]
  supplierDiscount: number
}

export type Channel = 'market' | 'hours' | 'collects'

interface Asked {
  cartids?: unknown
  addressid?: unknown
  pickupsiteid?: unknown
  scpids?: unknown
}

/** What an order of these rows costs a user, wherever it is asked: at the confirmation, at the check, and when it is paid. */
export function checkoutOf(
  device: Device,
  account: Account,
  { cartids, addressid, pickupsiteid, scpids }: Asked,
  channel: Channel = 'market',
): Checkout {
  const wanted = new Set(idsIn(cartids))
  // Ids that match no row are passed over; the order is refused only if no row at all is left.
  const rows = purchaseList(device, account).rows.filter(({ id }) => wanted.has(id))
  if (!rows.length) throw new Refusal('没有需要结算的商品')
  const bundles = rows.reduce((sum, { quantity }) => sum + quantity, 0)
  const kg = multiplyMoney(bundles, BUNDLE_WEIGHT)
  const goods = priceOf(rows)
  const address = addressOf(device, account, addressid)
  const sites = address ? sitesFor(device, account, address, kg) : []
  const sharable = kg <= MOST_TOGETHER
  // Exactly 60 kg may still share. A site that isn't among those found for the address, or that
  // comes with a heavier order, is dropped without a refusal, and the checkout goes on without a
  // site.
  const site = sharable ? sites.find(({ id }) => id === Number(pickupsiteid)) : undefined
  // SHARED is passed on only when a site was found; otherwise rulesFor receives undefined.
  const carried = rulesFor(device, account, address, kg, site && SHARED)
  // All three lists are worked out and the channel picks one. stationRules builds on the carried
  // rules, which therefore have to come first.
  const rules = { market: carried, hours: hourRules(kg), collects: stationRules(carried, kg) }[channel]
  const chosen = new Set(idsIn(scpids))
  // Keeps coupons that are tied to a supplier and not to a shop. Chosen ids that unused doesn't
  // return are ignored.
  const supplierCoupons = unused(device, account).filter(({ id, subid, shop }) => chosen.has(id) && subid && !shop)
  // A coupon takes off no more than the rows of its own supplier cost: one of 20 yuan on goods for
  // 15 is worth 15.
  const off = ({ subid, promotionvalue }: Held) =>
    Math.min(promotionvalue, priceOf(rows.filter(({ product }) => product.supplier?.id === subid)))
  // goods is the plain sum of the rows, with neither commission nor discount in it. Commission is
  // charged in the collects channel only, and not to users who have VIP prices.
  return {
    rows,
    bundles,
    kg,
    goods,
    address,
    sites,
    site,
    sharable,
    rules,
    supplierCoupons,
    commission: hasVipPrices(account) || channel !== 'collects' ? 0 : multiplyMoney(goods, COMMISSION),
    supplierDiscount: addMoney(...supplierCoupons.map(off)),
  }
}

export const priceOf = (rows: ListRow[]): number => addMoney(...rows.map(({ price, quantity }) => multiplyMoney(price, quantity)))

/** What VIP prices save on the rows, or would save. */
export const vipSaving = (account: Account, { rows, commission }: Checkout): number =>
  addMoney(
    commission,
    ...rows.map((row) =>
      hasVipPrices(account)
        ? savedByVip(row)
        : multiplyMoney(Math.max(0, subtractMoney(row.price, priceAt(row.product, row.quantity))), row.quantity),
    ),
  )

/** Somebody else may have bought the last bundles meanwhile. */
export function checkStock(device: Device, rows: ListRow[]): void {
  // Runs before the stock is compared, so a refusal from the flash-sale check comes first.
  checkSales(device, rows)
  for (const { product, quantity } of rows) {
    // The stock is looked up anew instead of being taken from the row, which may have been read
    // earlier. Asking for exactly what is left passes.
    const { name, stock } = productOf(device, product.id)
    if (quantity > stock) throw new Refusal(`${name}库存不足，仅剩${stock}扎`)
  }
}

/**
 * A prestore row is reported as PRE_STORE whatever its own itemtype. rbtmoney is one percent of
 * the line: 4 bundles at 25 yuan give 1.
 */
export const linesOf = ({ rows }: Checkout): (ConfirmLine & { productname: string; quantity: number; price: number })[] =>
  rows.map(({ product, itemtype, prestore, quantity, price }) => ({
    itemtype: prestore ? PRE_STORE : itemtype,
    productname: product.name,
    suppliername: product.supplier?.name,
    quantity,
    price,
    attrtext: Object.values(product.attribute ?? {})
      .map(({ value }) => value)
      .join(' '),
    rbtmoney: multiplyMoney(price, quantity, 0.01),
  }))
