import type { DeskItem } from '../../src/types/cashier/cashier.api'
import type { CartRow } from '../../src/types/product/product'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { priceAt, productOf } from '../product/products'

/** A price set at the desk counts only from somebody who may set one. */
export function deskPrice(account: Account, price: unknown): number | undefined {
  if (!Number(price)) return
  if (!account.user.editcashregisterprice) throw new Refusal('没有改价权限')
  if (Number(price) < 0) throw new Refusal('价格不正确')
  return Number(price)
}

/** The lines of a sale, each of which can be sold as it stands. */
export function deskRows(device: Device, account: Account, items: DeskItem[]): CartRow[] {
  if (!items?.length) throw new Refusal('没有需要结算的商品')
  return items.map(({ product_id, quantity, setprice }, at) => {
    const product = productOf(device, product_id)
    if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal('数量不正确')
    if (quantity > product.stock) throw new Refusal(`${product.name}库存不足，仅剩${product.stock}扎`)
    return { id: at + 1, product_id, itemtype: 0, quantity, price: deskPrice(account, setprice) ?? priceAt(product, quantity), product }
  })
}
