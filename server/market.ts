import { ITEM_TYPES, type CartRow, type ItemType, type Product } from '../src/types/product'
import type { Account } from './accounts'
import { seedProducts } from './catalogue/products'
import { Refusal } from './family'
import { slice, userSlice, type World } from './world'

/** The goods on sale for one device; stock goes down as it buys. */
export const products = slice((world) => new Map(seedProducts(world.origin).map((product) => [product.id, product])))

export function productOf(world: World, id: unknown): Product {
  const product = products(world).get(Number(id))
  if (!product) throw new Refusal('商品不存在或已下架')
  return product
}

/** A user's purchase list, of all kinds of rows. */
export const purchaseList = userSlice(() => ({ rows: [] as CartRow[], lastId: 0 }))

export const priceAt = (product: Product, quantity: number): number => {
  const reached = (product.bulkable && product.bulk?.filter((tier) => tier.quantity <= quantity).at(-1)) || undefined
  return Math.round((product.price - (reached?.reduce ?? 0)) * 100) / 100
}

/** Sets the quantity of a product on the list, or adds to it; 0 takes the row off. */
export function putOnList(world: World, account: Account, productId: unknown, quantity: number, kind: ItemType, add: boolean): CartRow {
  const product = productOf(world, productId)
  const list = purchaseList(world, account)
  const present = list.rows.find((row) => row.product_id === product.id && row.itemtype === ITEM_TYPES[kind])
  const wanted = (add ? (present?.quantity ?? 0) : 0) + quantity
  if (wanted > 0) checkQuantity(product, wanted)
  const row: CartRow = present ?? { id: ++list.lastId, product_id: product.id, itemtype: ITEM_TYPES[kind], quantity: 0, price: 0, product }
  row.quantity = Math.max(0, wanted)
  row.price = priceAt(product, row.quantity)
  list.rows = row.quantity ? [...list.rows.filter((each) => each !== row), row] : list.rows.filter((each) => each !== row)
  return row
}

function checkQuantity(product: Product, quantity: number): void {
  if (quantity > product.stock) throw new Refusal(`库存不足，仅剩${product.stock}扎`)
  if (product.maxquantity && quantity > product.maxquantity) throw new Refusal(`每人限购${product.maxquantity}扎`)
  if (quantity < (product.minquantity || 1)) throw new Refusal(`该商品${product.minquantity}扎起订`)
}

/** Rows and bundles on the list, of one kind or of all. */
export function listCount(world: World, account: Account, kind?: ItemType): { count: number; quantity: number } {
  const rows = purchaseList(world, account).rows.filter((row) => !kind || row.itemtype === ITEM_TYPES[kind])
  return { count: rows.length, quantity: rows.reduce((sum, row) => sum + row.quantity, 0) }
}
