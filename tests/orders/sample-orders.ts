import type { SampleServer } from '../support/samples'

/** The past orders of a buyer, by their place in the list. */
const PLACES = { paid: 0, sent: 1, claimed: 2, finished: 3 }

/** The ids and numbers of one of the buyer's past orders, with its first sub-order and that one's first line. */
export async function pastOrder(server: Pick<SampleServer, 'api'>, state: keyof typeof PLACES) {
  const { items } = await server.api('user/getBigorderList', { status: 'all' })
  const big = await server.api('user/getBigorderDetail', { bid: items[PLACES[state]].id })
  const [order] = big.orders
  return { boid: big.id as number, number: big.bigordernum as string, id: order.id as number, itemid: order.items[0].id as number, big }
}

/** Puts five bundles of a product on the purchase list as that kind; answers the id of the row. */
export async function listed(server: Pick<SampleServer, 'api'>, itemtype: 'hours' | 'collects') {
  const { item } = await server.api('user/addShopCart', { product_id: 1011, quantity: 5, itemtype })
  return { cid: item.id as number }
}
