/*
 * Sets up carts and orders through the server's api, so tests and samples need not click them
 * together. unpaidOrder builds on fillCart.
 */
import type { ShopOrder } from '../../src/types/supplies/order.api'
import type { SampleServer } from '../support/samples'

/** Paper and ribbon of one store for 207.00, scissors of another for 67.50. */
export async function fillCart(server: SampleServer): Promise<{ cartids: string }> {
  const wanted = [
    { product_id: 1, quantity: 15, sku: { color: '雾霾蓝' } },
    { product_id: 2, quantity: 2, sku: { color: '墨绿' } },
    { product_id: 8, quantity: 3, sku: { color: '墨绿' } },
  ]
  const { items } = await server.api<{ items: { id: number }[] }>('shop/addShopCarts', { itemsjson: JSON.stringify(wanted) })
  // The ids are joined with commas, as the checkout address expects them, for example 1,2,3.
  return { cartids: items.map(({ id }) => id).join(',') }
}

export const ordersOf = async (server: SampleServer): Promise<ShopOrder[]> => (await server.api('shop/getOrders', { status: 'all' })).items

/** An unpaid order of the first store's lines. */
export async function unpaidOrder(server: SampleServer): Promise<void> {
  const { address, items } = await server.api('shop/getConfirmCart', await fillCart(server))
  const draft = { id: 1, price: items[0].sumprice, cartids: '1,2', ltypeid: 1 }
  await server.api('shop/createOrderByShopCarts', { supdata: JSON.stringify([JSON.stringify(draft)]), address_id: address.id })
}
