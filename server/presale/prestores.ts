import type { Product } from '../../src/types/product/product'
import type { GroupProrder, PlatformProrder } from '../../src/types/purchase-list/cart'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { DAY } from '../core/handlers'
import { firstGoodsNow, stationOf, type ListRow } from '../product/products'

interface Stored<R> {
  /** what comes with the order */
  product: Product
  record: R
}

/** Bundles that were bought of a supplier in advance: for how many yuan, and when. */
export type Batch = Stored<GroupProrder> & { paid: number; at: number }

const goodsOf = (device: Device, supplier?: number): Product =>
  firstGoodsNow(device).find((product) => !supplier || product.supplier?.id === supplier)!

const storedProduct = ({ name, images }: Product) => ({ name, images, weight: 0.8 })

const batchOf = (product: Product, record: GroupProrder, paid: number, at: number): Batch => ({
  product,
  paid,
  at,
  record: { prestoreproduct: storedProduct(product), color_text: product.attribute?.color?.value, havebackcount: 0, ...record },
})

function ofSupplier(device: Device, id: number, supplier: number, record: Partial<GroupProrder>): Batch {
  const product = goodsOf(device, supplier)
  const counts = { pretotalquantity: 50, backcount: 5, havebackcount: 10 }
  return batchOf(product, { id, ...counts, ...record }, Math.round(product.price * 0.6 * counts.pretotalquantity), now() - 9 * DAY)
}

function ofPlatform(
  device: Device,
  id: number,
  record: Pick<PlatformProrder, 'itemtype'> & Partial<PlatformProrder>,
): Stored<PlatformProrder> {
  // packed with the rest of the list, so that one order brings both
  const goods = firstGoodsNow(device).filter((product) => stationOf(product).id === 1)
  const product = goods[id % goods.length]!
  return { product, record: { id, product: storedProduct(product), attribute: product.attribute, ...record } }
}

/** Goods that a user has paid for earlier and has sent with later orders, and offers that come with an order. */
export const prestores = userSlice((account, device): { suppliers: Batch[]; finished: Batch[]; platform: Stored<PlatformProrder>[] } => {
  if (!account.user.vipflag) return { suppliers: [], finished: [], platform: [] }
  return {
    finished: [ofSupplier(device, 900, 13, { genre: 'money', needpaymoney: 100, havebackcount: 50, backcount: 0 })],
    suppliers: [
      ofSupplier(device, 901, 12, { genre: 'money', needpaymoney: 100 }),
      ofSupplier(device, 902, 15, { genre: 'number', needpaystock: 10 }),
    ],
    platform: [
      ofPlatform(device, 951, {
        itemtype: 'system',
        title: '会员赠花 每单返还',
        pretotalquantity: 100,
        backcount: 4,
        havebackcount: 20,
        needpaymoney: 300,
      }),
      ofPlatform(device, 952, {
        itemtype: 'give',
        title: '满额特惠 限时两扎',
        pretotalquantity: 10,
        backcount: 2,
        needpaymoney: 200,
        sellprice: 50,
      }),
    ],
  }
})

let lastId = 1000

/** Keeps a batch that a user has paid for; answers its id. */
export function storeBatch(device: Device, account: Account, product: Product, terms: Omit<GroupProrder, 'id'>, paid: number): number {
  prestores(device, account).suppliers.unshift(batchOf(product, { id: ++lastId, ...terms }, paid, now()))
  return lastId
}

/** Counts the stored bundles that have come with an order; a batch of which none are left is finished. */
export function countReturns(device: Device, account: Account, rows: ListRow[]): void {
  const own = prestores(device, account)
  for (const { record } of [...own.suppliers, ...own.platform]) {
    const row = rows.find(({ prestore }) => prestore === record.id)
    if (!row) continue
    record.havebackcount = (record.havebackcount ?? 0) + row.quantity
    record.backcount = Math.min(record.backcount!, record.pretotalquantity! - record.havebackcount)
  }
  own.finished.unshift(...own.suppliers.filter(({ record }) => !record.backcount))
  own.suppliers = own.suppliers.filter(({ record }) => record.backcount)
  own.platform = own.platform.filter(({ record }) => record.backcount)
}
