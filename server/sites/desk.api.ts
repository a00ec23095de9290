/*
 * Answers the requests of the person who runs a pickup site: finding orders, charging the delivery
 * fee, noting shortages, exporting, printing and scanning. The order handlers start from `mine`,
 * which resolves the keeper's own site and refuses everybody else, so an id or a date in a request
 * is looked up among that site's orders alone. `wanted`, `orderOf` and `ordersOfDay` narrow that
 * list, and the handlers shape or act on what is left. Fees and shortages are kept in `siteNotes`
 * and scans in `scannedCodes`, beside the orders rather than in them.
 */
import { randomUUID } from 'node:crypto'
import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import { ORDER_STATUS } from '../../src/types/orders/order'
import type { DeskRange } from '../../src/types/sites/desk.api'
import { handle, paged, Refusal, type Context } from '../core/handlers'
import { publish } from '../media/uploads'
import { barcodesOf, linesOf, scannedCodes } from '../orders/bundles'
import type { MarketOrder } from '../orders/market-orders'
import { csvOf, propertiesOf } from '../orders/order-views'
import { printInCloud } from '../print/jobs'
import { printersOf } from '../print/printers'
import { between, ordersAt } from './customers'
import { listed, receiptOf, siteNotes, weightOf, withLabels } from './desk-views'
import { ownSite } from './pickup-sites'

/**
 * A word that is not listed here gives undefined, which `pickup/getBigOrder` takes as no filter by
 * status.
 */
const STATUS: Record<string, number> = { unpackage: ORDER_STATUS.paid, waitreceive: ORDER_STATUS.sent, finished: ORDER_STATUS.finished }

/**
 * Doubles as the access check: `ownSite` throws before any order is read.
 */
const mine = (context: Context) => ordersAt(context.device, ownSite(context))
const linesIn = (orders: MarketOrder[]) => orders.flatMap(({ big }) => linesOf(big).map(({ item }) => item))

/**
 * One matching line keeps the whole order. An empty keyword matches every name, yet an order
 * without lines still drops out, since `some` is false on an empty list.
 */
const wanted = (orders: MarketOrder[], { startdate, enddate, keyword = '' }: DeskRange & { keyword?: string }) =>
  between(orders, startdate, enddate).filter((order) => linesIn([order]).some(({ name }) => name.includes(keyword.trim())))

/**
 * Ids may come as text, hence `Number`. An order of another site gets the same refusal as one that
 * does not exist.
 */
function orderOf(context: Context, id: unknown): MarketOrder {
  const found = mine(context).find(({ big }) => big.id === Number(id))
  if (!found) throw new Refusal('订单不存在')
  return found
}

/**
 * Throws rather than returning an empty list, so charging or printing a day has at least one order
 * to work on.
 */
function ordersOfDay(context: Context, day: string): MarketOrder[] {
  const orders = mine(context).filter(({ big }) => big.date.date === day)
  if (!orders.length) throw new Refusal('这一天没有拼单订单')
  return orders
}

/** Spreads a fee by weight; the last order takes the cents that are left. Each order is charged once. */
function charge({ device }: Context, orders: MarketOrder[], fee: string): { count: number } {
  const { fees } = siteNotes(device)
  // Negated so that text which is no number is refused too: NaN fails every comparison.
  if (!(Number(fee) >= 0)) throw new Refusal('费用不正确')
  // Checked for the whole list before anything is written: one order already charged refuses the
  // day, and no fee is half spread.
  if (orders.some(({ big }) => fees.get(big.id))) throw new Refusal('接货配送费只能提交一次')
  const weight = orders.reduce((sum, { big }) => sum + weightOf(big), 0)
  // A fee of 10 over weights 2, 3 and 5 gives the shares 2 and 3; the last order has no entry here
  // and gets 10 - 2 - 3 = 5. A single order leaves this list empty and takes the whole fee
  // undivided.
  const shares = orders.slice(0, -1).map(({ big }) => multiplyMoney(fee, weightOf(big) / weight))
  orders.forEach(({ big }, at) => fees.set(big.id, shares[at] ?? subtractMoney(fee, ...shares)))
  return { count: orders.length }
}

function print(context: Context, pid: number, order: MarketOrder): string {
  printInCloud(context, pid, receiptOf(context.device, order))
  return randomUUID()
}

handle({
  'pickup/getBigOrder': (request, context) => {
    // Kept whole because `listed` below needs the other orders of the same day, including those
    // that the filters or the page leave out.
    const all = mine(context)
    const status = STATUS[request.status]
    // Status is filtered before paging, so pages are cut from matching orders; the costlier
    // `listed` then runs for one page only.
    const page = paged(
      wanted(all, request).filter(({ big }) => status === undefined || big.status === status),
      request,
    )
    return {
      ...page,
      items: page.items.map((order) => listed(context.device, order, between(all, order.big.date.date, order.big.date.date))),
    }
  },
  'pickup/pickupSiteFee': (fee, context) =>
    'boid' in fee ? charge(context, [orderOf(context, fee.boid)], fee.value) : charge(context, ordersOfDay(context, fee.date), fee.allfee),
  'pickup/doOrders': ({ orders }, context) => {
    const lines = linesIn(mine(context))
    // An entry without a 'qh' item becomes NaN here and fails the range check below.
    const marks = orders.map(({ oid, items }) => ({
      line: lines.find(({ id }) => id === oid),
      missing: Number(items.find(({ key }) => key === 'qh')?.value),
    }))
    // For a line of 20, both 0 and 20 pass while 21 is refused. The whole batch is checked before
    // the first write, so a bad entry leaves no part of it stored.
    if (!marks.every(({ line, missing }) => line && missing >= 0 && missing <= line.quantity)) throw new Refusal('缺货数量不正确')
    // The check above guarantees a line. A new count replaces the earlier one; it is not added to
    // it.
    for (const { line, missing } of marks) siteNotes(context.device).missing.set(line!.id, missing)
    return { count: marks.length }
  },
  'pickup/statisPickBigOrderFee': (range, context) => ({
    productfee: addMoney(...wanted(mine(context), range).map(({ big }) => big.productfee)),
  }),
  'pickup/exportPickupOrder': (request, context) => {
    // One row for each order line, so the order's own columns repeat. The eight values must keep
    // the order of the headings below.
    const rows = wanted(mine(context), request).flatMap(({ buyer, big }) =>
      linesOf(big).map(({ item }) => [
        big.bigordernum,
        big.date.date,
        buyer.user.name,
        big.bigordermark,
        item.name,
        propertiesOf(item),
        item.quantity,
        item.sumprice,
      ]),
    )
    const table = csvOf([['订单号', '日期', '买家', '货位号', '品种', '属性', '数量', '花款'], ...rows])
    return { url: publish(context.origin, 'csv', 'text/csv', table), title: '拼单订单', fileType: 'csv' }
  },

  'pickup/getUserPrinterlist': (_request, context) => ({ items: printersOf(context).map(({ id, name, mcode }) => ({ id, name, mcode })) }),
  'pickup/printOrder': ({ boid, pid }, context) => ({ taskid: print(context, pid, orderOf(context, boid)) }),
  'pickup/printAllOrders': ({ bodate, pid }, context) => ({
    taskids: ordersOfDay(context, bodate).map((order) => print(context, pid, order)),
  }),

  'pickup/getOrders': ({ date }, context) => ({ items: between(mine(context), date, date).map(withLabels) }),
  'pickup/updateOrderScan': ({ code }, context) => {
    // A code is stored only if a line of this site's orders carries it; an unknown one gets the
    // same empty answer.
    if (linesIn(mine(context)).some((item) => barcodesOf(item).includes(code))) scannedCodes(context.device).site.add(code)
    return {}
  },
})
