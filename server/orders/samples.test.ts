// @vitest-environment node
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { accounts } from '../core/accounts'
import { deviceOf, enter, newMarket, type Device } from '../core/devices'
import { accountIn } from '../core/session'
import { firstGoods, products } from '../product/products'
import { liveOrders } from '../sites/customers'
import { addProduct, setOnSale } from '../supplier/goods'
import { barcodesOf, linesOf } from './bundles'
import { createBigOrders } from './orders'

/**
 * Puts the device of a token into a new market, so that changes made in one market do not show in
 * the other.
 */
function inFreshMarket(token: string): Device {
  const device = deviceOf(token, 'http://localhost')
  enter(device, newMarket())
  return device
}

/** What the labels on all bundles say, with what each costs; orders of one day come in any order. */
const labelsIn = (device: Device) =>
  liveOrders(device)
    .flatMap(({ big }) => linesOf(big).flatMap(({ item }) => barcodesOf(item).map((code) => [code, item.name, item.price] as const)))
    .sort(([a], [b]) => a.localeCompare(b))

test('sample orders are the same whatever has been sold, added or taken off before, and have the labels that the README names', () => {
  const used = inFreshMarket('used')
  // Three products, three kinds of change: one is copied, one goes off sale, one loses its stock
  // and gets another price.
  const [first, second, third] = products(used).values()
  addProduct(used, first!.supplier!, first!)
  setOnSale(used, second!, false)
  Object.assign(third!, { stock: 0, price: 99 })
  // The labels of the used market are first read after the changes, so sample orders that depended
  // on the goods' present state would differ here.
  expect(labelsIn(used)).toEqual(labelsIn(inFreshMarket('untouched')))

  // The live order comes after the comparison, which it would upset with a label of its own. The
  // labels from the README must still be found beside it.
  const [product] = firstGoods(used)
  createBigOrders(used, accountIn(used, accounts.buyer!), {
    rows: [{ id: 1, product_id: product!.id, itemtype: 0, quantity: 1, price: 1, product: product! }],
  })
  const labels = labelsIn(used).map(([code]) => code)
  const named = readFileSync('README.md', 'utf8').match(/OI\d+-\d+/g)!
  // An empty list would pass the check below whatever the labels are.
  expect(named.length).toBeGreaterThan(1)
  expect(labels).toEqual(expect.arrayContaining(named))
})
