import type { Product } from '../../src/types/product/product'
import type { GroupProrder, PlatformProrder } from '../../src/types/purchase-list/cart'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { products } from '../product/products'

interface Stored<R> {
  /** what comes with the order */
  product: Product
  record: R
}

const goodsOf = (device: Device, supplier?: number): Product =>
  [...products(device).values()].find((product) => !supplier || product.supplier?.id === supplier)!

const storedProduct = ({ name, images }: Product) => ({ name, images, weight: 0.8 })

function ofSupplier(device: Device, id: number, supplier: number, record: Partial<GroupProrder>): Stored<GroupProrder> {
  const product = goodsOf(device, supplier)
  const counts = { pretotalquantity: 50, backcount: 5, havebackcount: 10 }
  return {
    product,
    record: { id, prestoreproduct: storedProduct(product), color_text: product.attribute?.color?.value, ...counts, ...record },
  }
}

function ofPlatform(
  device: Device,
  id: number,
  record: Pick<PlatformProrder, 'itemtype'> & Partial<PlatformProrder>,
): Stored<PlatformProrder> {
  const product = [...products(device).values()][id % 40]!
  return { product, record: { id, product: storedProduct(product), attribute: product.attribute, ...record } }
}

/** Goods that a user has paid for earlier and has sent with later orders, and offers that come with an order. */
export const prestores = userSlice((account: Account, device) => {
  if (!account.user.vipflag) return { suppliers: [], platform: [] }
  return {
    suppliers: [
      ofSupplier(device, 901, 12, { genre: 'money', needpaymoney: 100 }),
      ofSupplier(device, 902, 15, { genre: 'number', needpaystock: 10 }),
    ],
    platform: [
      ofPlatform(device, 951, {
        itemtype: 'system',
        title: '冬季预存 每单返还',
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
