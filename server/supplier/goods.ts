/*
 * Manages suppliers' products across two maps: those on sale, shared with the buyers' side, and
 * the storeroom with the rest and their status. A product belongs in one of them at a time, and
 * setOnSale moves it between them. Lookups for a supplier read both and check ownership. New
 * products, prices and real stocks also pass through here, so other handlers need not touch the
 * maps for them.
 */
import type { Product, Supplier } from '../../src/types/product/product'
import { PRODUCT_STATUS, type SupplierProduct } from '../../src/types/supplier/product'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'
import { priceWithoutVip } from '../product/catalogue/products'
import { suppliers } from '../product/catalogue/sellers'
import { products } from '../product/products'

export const today = (): string => timeValue(now()).date

export function supplierOf(account: Account): Supplier {
  const own = account.user.supplier
  if (!own) throw new Refusal('您还不是供货商')
  // A supplier outside the catalogue is built from the account, so its members can work as well.
  return suppliers.find(({ id }) => id === own.id) ?? { id: own.id, name: own.name ?? '', showname: own.name }
}

/** The supplier for whom the caller works; everybody else is refused. */
export const callingSupplier = (context: Context): Supplier => supplierOf(signedIn(context))

/** What buyers do not see: the products that are not on sale. Each supplier begins with two, one of them locked. */
const storeroom = marketSlice((device) => {
  // addProduct draws from the same counter, so stored copies and new products cannot get the same
  // id.
  const room = { kept: new Map<number, { product: Product; status: number }>(), lastId: 700_000 }
  const onSale = [...products(device).values()]
  for (const supplier of suppliers) {
    const own = onSale.filter((product) => product.supplier?.id === supplier.id)
    // The first copy is off sale and the second locked. A supplier with a single product gets only
    // the first, one without products none.
    for (const [at, model] of own.slice(0, 2).entries()) {
      const product = { ...model, id: ++room.lastId, name: `${model.name}（冷库货）`, stock: 0 }
      room.kept.set(product.id, { product, status: at ? PRODUCT_STATUS.locked : PRODUCT_STATUS.off })
    }
  }
  return room
})

export const allGoods = (device: Device): Product[] => [
  ...products(device).values(),
  ...[...storeroom(device).kept.values()].map(({ product }) => product),
]

/**
 * Sorting by id keeps the list steady when a product moves between the two maps. filter has
 * already made a new array, so sorting it disturbs nothing.
 */
export const goodsOf = (device: Device, supplier: Supplier): Product[] =>
  allGoods(device)
    .filter((product) => product.supplier?.id === supplier.id)
    .sort((a, b) => a.id - b.id)

export function ownProduct(device: Device, supplier: Supplier, id: unknown): Product {
  const product = products(device).get(Number(id)) ?? storeroom(device).kept.get(Number(id))?.product
  // A missing product and one of another supplier get the same refusal.
  if (product?.supplier?.id !== supplier.id) throw new Refusal('商品不存在')
  return product
}

/**
 * Only the storeroom records a status; whatever is not in it counts as on sale.
 */
export const statusOf = (device: Device, { id }: Product): number => storeroom(device).kept.get(id)?.status ?? PRODUCT_STATUS.on

export function setOnSale(device: Device, product: Product, onSale: boolean): void {
  // Checked before either map changes, so a locked product can neither be put on sale nor be reset
  // to plain off.
  if (statusOf(device, product) === PRODUCT_STATUS.locked) throw new Refusal('商品已被锁定')
  const { kept } = storeroom(device)
  if (onSale) {
    // Leaving it here would make allGoods list the product twice and statusOf still report it as
    // off.
    kept.delete(product.id)
    products(device).set(product.id, product)
  } else {
    products(device).delete(product.id)
    kept.set(product.id, { product, status: PRODUCT_STATUS.off })
  }
}

/** Puts a product on sale for a supplier: like the model, without its offers and its past. */
export function addProduct(device: Device, supplier: Supplier, model: Product, fields: Partial<Product> = {}): Product {
  // The deep clone keeps nested values apart from the model's. `fields` comes last and can
  // override any reset, as when a consignment brings its stock along.
  const product: Product = {
    ...structuredClone(model),
    id: ++storeroom(device).lastId,
    supplier,
    stock: 0,
    total: 0,
    totalsales: 0,
    minquantity: 1,
    maxquantity: 0,
    itemtype: 0,
    bulkable: false,
    bulk: [],
    freefillable: false,
    freefill: [],
    productbrands: '',
    updated: timeValue(now()),
    ...fields,
  }
  products(device).set(product.id, product)
  return product
}

export function checkedPrice(typed: unknown): number {
  // Takes digits with at most two decimals: 12.5 passes, while 12.345, -1, .5 and an empty text do
  // not. The second test refuses 0 and 0.00, which fit the pattern.
  if (!/^\d+(\.\d{1,2})?$/.test(String(typed)) || !Number(typed)) throw new Refusal('价格不正确')
  return Number(typed)
}

/**
 * Both prices are set together so that `nprice` cannot lag behind; change a price through here.
 */
export const setPrice = (product: Product, price: number): void => void Object.assign(product, { price, nprice: priceWithoutVip(price) })

/** The real stocks that suppliers have put on record, by product. */
export const realStocks = marketSlice(() => new Map<number, number>())

/**
 * Without a record a tenth of the total is assumed, rounded down: 257 gives 25. A recorded 0 is
 * kept, because ?? passes over only null and undefined.
 */
export const realStockOf = (device: Device, product: Product): number =>
  realStocks(device).get(product.id) ?? Math.floor((product.total ?? 0) / 10)

/** Bundles sold on a day. Nothing of a product that has never been sold, or in the future. */
export function soldOn(product: Product, date: string): number {
  // Dates are compared as text, which works because they are written year first.
  if (!product.totalsales || date > today()) return 0
  // Drawn from product id and date together. A draw of 0.5 gives 30 - 15 = 15; one of 0.2 gives 12
  // - 15, which is raised to 0, so some days have no sales.
  return Math.max(0, Math.floor(randomFrom(`${product.id} ${date}`)() * 60) - 15)
}

/**
 * Missing values drop out before joining, so no double blanks appear.
 */
export const attributeText = ({ attribute }: Pick<Product, 'attribute'>): string =>
  [attribute?.color, attribute?.level, attribute?.norm, attribute?.length].flatMap((each) => each?.value ?? []).join(' ')

/**
 * Spreads the product into a new object, so the added fields do not end up on the stored one.
 */
export const sellerView = (device: Device, product: Product): SupplierProduct => ({
  ...product,
  firstimg: product.images?.split(';')[0],
  status: statusOf(device, product),
  sales: product.totalsales ?? 0,
  attr_text: attributeText(product),
  code: `P${product.id}`,
})
