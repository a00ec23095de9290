import { multiplyMoney, subtractMoney } from '../../src/services/format/money'
import { ITEM_TYPES, type CartRow, type ItemType, type Product, type Warehouse } from '../../src/types/product/product'
import type { Account } from '../core/accounts'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { salePrice } from '../flash-sales/sales'
import { seedProducts } from './catalogue/products'
import { warehouses } from './catalogue/sellers'

/**
 * The goods with which a market opens. Samples are made of these when they are first needed, so that they are the same
 * whatever has been sold, added or taken off by then.
 */
export const firstGoods = marketSlice((device) => seedProducts(device.origin))

/** The goods on sale in a market; stock goes down as they are bought. */
export const products = marketSlice((device) => new Map(seedProducts(device.origin).map((product) => [product.id, product])))

export function productOf(device: Device, id: unknown): Product {
  const product = products(device).get(Number(id))
  if (!product) throw new Refusal('商品不存在或已下架')
  return product
}

/** The first goods as they stand now. What is no longer on sale stays as it was. */
export const firstGoodsNow = (device: Device): Product[] => firstGoods(device).map((product) => products(device).get(product.id) ?? product)

/** A row with what only the server knows of it. */
export interface ListRow extends CartRow {
  /** set by staff in place of the product's price */
  fixedprice?: number
  /** came with a settle check, for goods paid for earlier: no row of the list itself */
  prestore?: number
}

/** A user's purchase list, of all kinds of rows. Traders have one that is in use; who is new begins with none. */
export const purchaseList = userSlice((account, device) => {
  const list = { rows: [] as ListRow[], lastId: 0 }
  if (hasVipPrices(account)) seedRows(device, account, list)
  return list
})

function seedRows(device: Device, account: Account, list: { rows: ListRow[]; lastId: number }): void {
  const goods = firstGoodsNow(device).filter(({ maxquantity }) => !maxquantity)
  // the main sub-station's come last, so that the list opens there
  const chosen = [1, 4, 13, 16, 19, 34, 2, 5].map((at) => goods[at]!).sort((a, b) => stationOf(b).id - stationOf(a).id)
  for (const product of chosen) {
    const [itemtype, quantity] = [product.itemtype ?? 0, (product.minquantity || 1) * 5]
    const price = priceFor(account, product, quantity, itemtype)
    list.rows.push({ id: ++list.lastId, product_id: product.id, itemtype, quantity, price, product })
  }
}

/** The rows that the list shows. */
export const listedRows = (device: Device, account: Account): ListRow[] =>
  purchaseList(device, account).rows.filter(({ prestore }) => !prestore)

/** The sub-station that packs a product. */
export const stationOf = (product: Product): Warehouse =>
  warehouses.find(({ name }) => name === product.supplier_warehouse_text) ?? warehouses[0]!

/** Where a seller's goods are packed, as it is named beside him. */
export const stationsOf = (goods: Product[]): string => [...new Set(goods.map((product) => stationOf(product).name))].join('、')

/** What a bundle costs when so many are bought, with VIP or without. */
export const priceAt = (product: Product, quantity: number, field: 'price' | 'nprice' = 'price'): number => {
  const reached = (product.bulkable && product.bulk?.filter((tier) => tier.quantity <= quantity).at(-1)) || undefined
  return Math.round((product[field] - (reached?.reduce ?? 0)) * 100) / 100
}

/** What the VIP price spares on a row: nothing where everybody pays the same, or on what comes for nothing. */
export const savedByVip = ({ product, quantity, itemtype, price }: Omit<CartRow, 'id' | 'product_id'>): number =>
  !price || itemtype === ITEM_TYPES.seckill || itemtype === ITEM_TYPES.collects
    ? 0
    : multiplyMoney(Math.max(0, subtractMoney(priceAt(product, quantity, 'nprice'), priceAt(product, quantity))), quantity)

/** Staff order at the VIP price, which their cashier desk shows. */
export const hasVipPrices = (account: Account | null): boolean => !!(account?.user.vipflag || account?.user.makeorder)

/**
 * What a bundle costs an account, or a visitor, when so many are bought: where one price is named, it is this one.
 * At the collective-purchase station everybody has the VIP price.
 */
export const priceFor = (account: Account | null, product: Product, quantity = 1, itemtype: number = ITEM_TYPES.normal): number =>
  priceAt(product, quantity, hasVipPrices(account) || itemtype === ITEM_TYPES.collects ? 'price' : 'nprice')

/** Who becomes a VIP has the VIP prices at once. */
export function repriceList(device: Device, account: Account): void {
  for (const row of listedRows(device, account))
    if (!row.fixedprice && row.itemtype !== ITEM_TYPES.seckill) row.price = priceFor(account, row.product, row.quantity, row.itemtype)
}

/** Sets the quantity of a product on the list, or adds to it; 0 takes the row off. */
export function putOnList(device: Device, account: Account, productId: unknown, quantity: number, kind: ItemType, add: boolean): ListRow {
  const product = productOf(device, productId)
  const list = purchaseList(device, account)
  const present = list.rows.find((row) => !row.prestore && row.product_id === product.id && row.itemtype === ITEM_TYPES[kind])
  const wanted = (add ? (present?.quantity ?? 0) : 0) + quantity
  if (wanted > 0) checkQuantity(product, wanted)
  const onSale = kind === 'seckill' && wanted > 0 ? salePrice(device, product, wanted) : undefined
  const row: ListRow = present ?? { id: ++list.lastId, product_id: product.id, itemtype: ITEM_TYPES[kind], quantity: 0, price: 0, product }
  row.quantity = Math.max(0, wanted)
  row.price = row.fixedprice ?? onSale ?? priceFor(account, product, row.quantity, row.itemtype)
  if (!row.quantity) list.rows = list.rows.filter((each) => each !== row)
  else if (!present) list.rows.push(row)
  return row
}

function checkQuantity(product: Product, quantity: number): void {
  if (quantity > product.stock) throw new Refusal(`库存不足，仅剩${product.stock}扎`)
  if (product.maxquantity && quantity > product.maxquantity) throw new Refusal(`每人限购${product.maxquantity}扎`)
  if (quantity < (product.minquantity || 1)) throw new Refusal(`该商品${product.minquantity}扎起订`)
}

/** Rows and bundles on the list, of one kind, or of all but those of the collective-purchase station, which has its own list. */
export function listCount(device: Device, account: Account, kind?: ItemType): { count: number; quantity: number } {
  const rows = listedRows(device, account).filter(({ itemtype }) =>
    kind ? itemtype === ITEM_TYPES[kind] : itemtype !== ITEM_TYPES.collects,
  )
  return { count: rows.length, quantity: rows.reduce((sum, row) => sum + row.quantity, 0) }
}
