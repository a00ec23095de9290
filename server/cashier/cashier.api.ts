/*
 * Sells goods at the desk: look up a scanned product, work out the total, take the payment, print
 * the receipt. The total is worked out twice from the same rows, once for display and once when
 * the payment arrives, and the order is made only if the second still equals what was paid.
 */
import { addMoney, exact, formatMoney } from '../../src/services/format/money'
import type { CartRow } from '../../src/types/product/product'
import { handle, Refusal, signedIn } from '../core/handlers'
import { bigOrdersOf, createBigOrders } from '../orders/orders'
import { onPaid } from '../pay/pay-orders'
import { printerBytes } from '../print/jobs'
import { productOf, stationOf } from '../product/products'
import { deskRows } from './desk-rows'

/** Parts of a cent are the buyer's. */
const moneyOf = (rows: CartRow[]) =>
  rows
    .reduce((sum, { price, quantity }) => sum.plus(exact(price).times(quantity)), exact(0))
    .round(2, 0)
    .toNumber()

handle({
  'mall/getProductByScan': ({ pid }, { device }) => {
    const product = productOf(device, pid)
    return { ...product, supplier_trade: true, whid: stationOf(product) }
  },
  'mall/readyFastOrder': ({ itemsjson }, context) => ({
    money: moneyOf(deskRows(context.device, signedIn(context), JSON.parse(itemsjson))),
  }),
  'sup/getOrdersReceiptData': ({ oids }, context) => {
    const account = signedIn(context)
    // Only the user's own orders are searched, so unknown ids simply add no lines.
    const orders = bigOrdersOf(context.device, account).flatMap((big) => big.orders.filter(({ id }) => oids.includes(id)))
    const lines = orders.flatMap(({ items }) =>
      items.map(({ name, quantity, sumprice }) => `${name} x${quantity}  ${formatMoney(sumprice)}`),
    )
    // With no lines at all a test receipt is printed.
    const text = [account.user.name, ...(lines.length ? lines : ['测试小票']), '谢谢惠顾'].join('\n')
    return { endpoint: 0, vendorId: 0, productId: 0, timeout: 3000, data: printerBytes(text) }
  },
})

onPaid('fastorder', ({ device }, { account, data, money, fromWallet }) => {
  // Builds the rows afresh, which checks stock, quantities and the right to set prices again.
  const rows = deskRows(device, account, data?.items)
  const finalprice = moneyOf(rows)
  // The wallet's share and the rest must together equal the total exactly. This stands before the
  // stock is touched, so a refusal leaves it unchanged.
  if (addMoney(money, fromWallet) !== finalprice) throw new Refusal('订单金额已变化，请重新结算')
  for (const { product, quantity } of rows) product.stock -= quantity
  const made = createBigOrders(device, account, { rows, logistics: '到店自提', paytype: '收银台' })
  // One sale can be split into several orders, and the ids of all are returned.
  return { order_ids: made.flatMap(({ orders }) => orders.map(({ id }) => id)), finalprice }
})
