/*
 * Works out what a user is about to settle, from the ids of chosen purchase-list rows and of
 * prestores. settleCheck first has the rows validated, then lets addPrestores measure them against
 * what the prestores ask for, and finally spreads both kinds into arrays. It is not a pure
 * reading: the prestore rows of an earlier check are replaced in the purchase list. A row that
 * cannot be bought stops the whole check, whereas a prestore that is not reached is just left out.
 */
import { ITEM_TYPES } from '../../src/types/product/product'
import type { SettleCheck, SettleItems } from '../../src/types/purchase-list/cart'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { prestores } from '../presale/prestores'
import { purchaseList, stationOf, type ListRow } from '../product/products'

/**
 * Takes a comma-separated text, a single number or nothing: "3,,5" gives [3, 5], and null gives
 * []. A part that is no number becomes NaN, which equals no id.
 */
export const idsIn = (text: unknown): number[] =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number)

/**
 * Rounds to cents, because three times 0.1 is 0.30000000000000004 in floating point and sums are
 * compared with thresholds.
 */
const sumOf = (rows: ListRow[]) => Math.round(rows.reduce((sum, { price, quantity }) => sum + price * quantity, 0) * 100) / 100

/** The rows that are asked for, each of which can still be bought as it stands. */
export function checkedRows(device: Device, account: Account, cartids: unknown): ListRow[] {
  const { rows } = purchaseList(device, account)
  // The result follows the order of the ids, and the first one that fails ends the check. The
  // refusal carries that cid, so the caller can tell which row it was.
  return idsIn(cartids).map((cid) => {
    const row = rows.find(({ id }) => id === cid)
    if (!row) throw new Refusal('采购单已变化，请刷新后重试', 1, { cid })
    if (row.quantity > row.product.stock) throw new Refusal(`${row.product.name}库存不足，仅剩${row.product.stock}扎`, 1, { cid })
    return row
  })
}

/** Puts the goods that were paid for earlier beside the checked rows, where these reach what is asked for them. */
export function addPrestores(device: Device, account: Account, prids: unknown, rows: ListRow[]): ListRow[] {
  const wanted = idsIn(prids)
  const { suppliers, platform } = prestores(device, account)
  // A supplier's prestore counts just the rows of that supplier, by bundles or by money as its
  // genre says. With needpaystock 20, rows of 12 and 8 bundles are enough. The test on
  // bought.length keeps a threshold of 0 from passing without such a row.
  const own = suppliers.filter(({ product, record }) => {
    const bought = rows.filter((row) => row.product.supplier?.id === product.supplier?.id)
    const bundles = bought.reduce((sum, { quantity }) => sum + quantity, 0)
    return (
      bought.length && (record.genre === 'number' ? bundles >= (record.needpaystock ?? 1) : sumOf(bought) >= (record.needpaymoney ?? 1))
    )
  })
  // A platform prestore counts the money of all checked rows, whoever sells them. Without a
  // threshold it passes even when no row is checked.
  const general = platform.filter(({ record }) => sumOf(rows) >= (record.needpaymoney ?? 0))
  const list = purchaseList(device, account)
  // Rows left by an earlier check go first; otherwise checking twice would put the same prestore
  // on the list twice.
  list.rows = list.rows.filter(({ prestore }) => !prestore)
  const added = [...own, ...general]
    .filter(({ record }) => wanted.includes(record.id))
    .map(({ product, record }): ListRow => {
      // The sell price covers the whole prestored quantity, so 300 for 100 bundles makes 3 a
      // bundle. Without one the goods cost 0.
      const price = 'sellprice' in record && record.sellprice ? record.sellprice / record.pretotalquantity! : 0
      return { id: ++list.lastId, prestore: record.id, product_id: product.id, itemtype: 0, quantity: record.backcount!, price, product }
    })
  list.rows.push(...added)
  return added
}

/**
 * The arrays run in parallel: the same index means the same row in all of them. A missing value
 * therefore becomes '' instead of being skipped, while a price of 0 stays 0.
 */
const itemsOf = (rows: ListRow[]): SettleItems => {
  const each = (read: (row: ListRow) => unknown) => rows.map((row) => read(row) ?? '')
  return {
    product_ids: each(({ product }) => product.id),
    product_names: each(({ product }) => product.name),
    pproduct_ids: each(({ product }) => product.pproduct_id),
    pproduct_names: each(({ product }) => product.pproduct_name),
    supplier_ids: each(({ product }) => product.supplier?.id),
    supplier_names: each(({ product }) => product.supplier?.name),
    product_colors: each(({ product }) => product.attribute?.color?.value),
    product_levels: each(({ product }) => product.attribute?.level?.value),
    product_places: each(({ product }) => product.place),
    product_lengths: each(({ product }) => product.attribute?.length?.value),
    product_maturitys: each(({ product }) => product.attribute?.maturity?.value),
    product_prices: each(({ price }) => price),
    products_weights: each(() => 0.8),
    product_quantitys: each(({ quantity }) => quantity),
  }
}

export function settleCheck(device: Device, account: Account, cartids: unknown, prids: unknown): SettleCheck {
  const rows = checkedRows(device, account, cartids)
  const added = addPrestores(device, account, prids, rows)
  const all = [...rows, ...added]
  // Without this, all[0] below could be undefined. Checked rows come first in the list, so the
  // warehouse is that of the first checked row, or of the first prestore when no row was checked.
  if (!all.length) throw new Refusal('未达到返还条件，请再选一些商品')
  const warehouse = stationOf(all[0]!.product)
  return {
    prciids: added.map(({ id }) => id),
    ishour: rows.length > 0 && rows.every(({ itemtype }) => itemtype === ITEM_TYPES.hours),
    iscollect: rows.some(({ itemtype }) => itemtype === ITEM_TYPES.collects),
    whid: warehouse.id,
    pitems: itemsOf(all),
    ids: rows.map(({ id }) => id),
    warehouse: { id: warehouse.id },
  }
}
