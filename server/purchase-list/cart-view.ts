/*
 * Turns the rows of a purchase list into what the cart page shows. cartData serves one sub-station
 * and collectiveCartData the collective-purchase station; they split the listed rows by item type,
 * so no row is in both. Either way the rows go through groupsOf, which makes a group for each
 * seller, and then become lines in lineOf. Nothing here writes to the rows: prices are shown as
 * the list holds them.
 */
import { ITEM_TYPES } from '../../src/types/product/product'
import type { CartData, CartGroup, CartLine } from '../../src/types/purchase-list/cart'
import { isNearMarket, SHORT_FREIGHT } from '../confirm/logistics'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { offersFor, unused } from '../coupons/coupons'
import { addressOf } from '../places/addresses'
import { prestores } from '../presale/prestores'
import { warehouses } from '../product/catalogue/sellers'
import { isFavourite } from '../product/favourites'
import { hasVipPrices, listedRows, priceAt, stationOf, type ListRow } from '../product/products'
import { suppliesCart } from '../supplies/cart'

/**
 * rawprice is set only if it is above what the row costs. An account without VIP prices is
 * compared with the price of a single bundle: with nprice 20 and a bulk reduction of 2 the row
 * costs 18 and rawprice is 20. At equal prices it is 0.
 */
function lineOf(device: Device, account: Account, { id, product_id, itemtype, quantity, price, product }: ListRow): CartLine {
  // the confirmation reckons a VIP's saving from what others pay for as many bundles
  const regular = hasVipPrices(account) ? priceAt(product, quantity, 'nprice') : product.nprice
  const record = { ...product, is_saling: true, weight: 0.8, supplier_id: product.supplier?.id }
  return {
    id,
    product_id,
    itemtype,
    quantity,
    price,
    rawprice: regular > price ? regular : 0,
    is_collected: isFavourite(device, 'product', product.id),
    product: record,
  }
}

/**
 * Needs at least one row, whose product has a supplier, since the first row names the seller for
 * the whole group. groupsOf takes its sellers from the rows themselves, so no group is empty.
 */
function groupOf(device: Device, account: Account, rows: ListRow[]): CartGroup {
  const supplier = rows[0]!.product.supplier!
  // Used for coupons held and for offers alike; what is marked as shop counts for neither, even
  // with the seller's id.
  const ofSupplier = ({ subid, shop }: { subid?: number | null; shop?: boolean }) => subid === supplier.id && !shop
  return {
    supplier: { supliertrade: true, ...supplier, hourname: supplier.hours ? '小时达' : undefined },
    items: rows.map((row) => lineOf(device, account, row)),
    prorders: prestores(device, account)
      .suppliers.filter(({ product }) => product.supplier?.id === supplier.id)
      .map(({ record }) => record),
    uccount: unused(device, account).filter(ofSupplier).length,
    coucount: offersFor(device, account).filter((offer) => ofSupplier(offer) && !offer.isreceive).length,
  }
}

function groupsOf(device: Device, account: Account, rows: ListRow[]): CartGroup[] {
  // A Set keeps the order of first appearance, so sellers come in the order in which their rows
  // were added.
  const sellers = [...new Set(rows.map(({ product }) => product.supplier?.id))]
  return sellers.map((seller) =>
    groupOf(
      device,
      account,
      rows.filter(({ product }) => product.supplier?.id === seller),
    ),
  )
}

export function collectiveCartData(device: Device, account: Account): CartData {
  const rows = listedRows(device, account).filter(({ itemtype }) => itemtype === ITEM_TYPES.collects)
  return { whid: 1, cartgroups: groupsOf(device, account, rows), zoneremark: '集采订单单独打包，当日 24:00 前下单，当晚打包交货。' }
}

/** The purchase list of one sub-station; without one asked for, that of the row added last. */
export function cartData(device: Device, account: Account, asked: unknown): CartData {
  const rows = listedRows(device, account).filter(({ itemtype }) => itemtype !== ITEM_TYPES.collects)
  const at = (id: number) => rows.filter(({ product }) => stationOf(product).id === id)
  const last = rows.at(-1)
  // A missing, zero or unreadable whid falls back to the station of the last row, and to 1 on an
  // empty list. A station that was asked for stays chosen even if it has no rows.
  const whid = Number(asked) || (last ? stationOf(last.product).id : 1)
  const shown = at(whid)
  // Station 1 and the chosen one are offered even when empty, the others only while a row is
  // packed there.
  const stations = warehouses.filter(({ id }) => id === 1 || id === whid || at(id).length)
  // The counts are of rows, not bundles. Spreading false adds nothing, so acrule is present at
  // station 1 alone.
  return {
    warehouses: [
      ...stations.map((wh) => ({ wh, ci: { count: at(wh.id).length } })),
      { wh: { id: 'qjd', name: '花艺资材' }, ci: { count: suppliesCart(device, account).rows.length } },
      { wh: { id: 'frequent', name: '常购商品' }, ci: { count: 0 } },
    ],
    whid,
    cartgroups: groupsOf(device, account, shown),
    prorderssystem: shown.length ? prestores(device, account).platform.map(({ record }) => record) : [],
    zdata: isNearMarket(addressOf(device, account)) ? SHORT_FREIGHT : null,
    zoneremark: '每天 18:00 截单，云南以外地区次日发车，请提前安排收货。',
    showzoneremark: true,
    ...(whid === 1 && {
      acrule: {
        couponsetjson: [
          { quantity: 100, promotionvalue: 15 },
          { quantity: 50, promotionvalue: 5 },
        ],
      },
    }),
  }
}
