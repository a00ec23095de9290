/*
 * Lets a buyer, or somebody who holds a grant for the order, tick off bundles by their barcodes
 * and see what is still missing. ordersIn decides which big orders a request gets, and the scan
 * list, the list of missing bundles and the export all build on it. Scanned codes are kept in one
 * set on the device: updateOrderScan adds to it and scannedOf reads it, so a scan shows in the
 * next report. The carton lookup does not use that set; it derives a carton's contents from the
 * order of the bundles.
 */
import type { ScanScope } from '../../src/types/scan-check/scan-check.api'
import { handle, Refusal, signedIn, type Context } from '../core/handlers'
import { grantsHeld } from '../grants/grants'
import { publish } from '../media/uploads'
import { barcodesOf, bundleOf, linesOf, scannedCodes } from '../orders/bundles'
import { marketOrders, type MarketOrder } from '../orders/market-orders'
import { BUNDLES_IN_CARTON } from '../orders/order-states'
import { csvOf, propertiesOf } from '../orders/order-views'
import { bigOrdersOf } from '../orders/orders'
import type { StoredBigOrder, StoredItem } from '../orders/stored-order'

/**
 * Either the order is the user's own, or a "scanorder" grant names exactly this big order. A grant
 * for one order opens no other.
 */
function mayCheck(context: Context, { buyer, big }: MarketOrder): boolean {
  const account = signedIn(context)
  return (
    buyer.id === account.id ||
    grantsHeld(context.device, account).some(({ scope }) => scope.target === 'scanorder' && scope.boid === big.id)
  )
}

function ordersIn({ boid, date }: ScanScope, context: Context): StoredBigOrder[] {
  const own = bigOrdersOf(context.device, signedIn(context))
  // Without a boid the scope is a day: the user's own orders of that date whose status is not
  // negative. With a boid, neither date nor status matters.
  if (!boid) return own.filter((big) => big.status >= 0 && big.date.date === date)
  const found = marketOrders(context.device).find(({ big }) => big.id === Number(boid))
  // An order that does not exist and one that the user may not check get the same answer, so the
  // reply does not reveal which it was.
  if (!found || !mayCheck(context, found)) throw new Refusal('订单不存在')
  return [found.big]
}

/**
 * The number of codes returned is the number of bundles scanned. An item of 10 bundles with 7
 * codes here has 3 left to pass, and at 0 it drops out of the list of missing ones.
 */
const scannedOf = ({ device }: Context, item: StoredItem) => barcodesOf(item).filter((code) => scannedCodes(device).buyer.has(code))

handle({
  'user/getOrderScan': (scope, context) => {
    const orders = ordersIn(scope, context)
    // Scanned codes come as one flat list across all orders, while the items below carry all their
    // barcodes; comparing the two shows what is done.
    return {
      scancodes: orders.flatMap(linesOf).flatMap(({ item }) => scannedOf(context, item)),
      items: orders.map((big) => ({
        id: big.id,
        bigordernum: big.bigordernum,
        bigordermark: big.bigordermark,
        status: big.status,
        date: big.date,
        items: linesOf(big).map(({ order, item }) => ({
          id: item.id,
          name: item.name,
          attribute: propertiesOf(item),
          seller_text: order.supplier?.name,
          quantity: item.quantity,
          barcodes: barcodesOf(item),
        })),
      })),
    }
  },
  'user/updateOrderScan': ({ code }, context) => {
    signedIn(context)
    const bundle = bundleOf(context.device, code)
    // An unknown code, or one of somebody else's order, is ignored and gets the same empty answer.
    // As the codes form a set, scanning a bundle twice counts once.
    if (bundle && mayCheck(context, bundle)) scannedCodes(context.device).buyer.add(code)
    return {}
  },
  'user/getNotpassOrderItem': (scope, context) => ({
    items: ordersIn(scope, context)
      .map((big) => ({
        bigorderid: big.id,
        bigordernum: big.bigordernum,
        bigordermark: big.bigordermark,
        orderitems: linesOf(big)
          .map(({ order, item }) => ({
            id: item.id,
            product: { name: item.name, attr_text: propertiesOf(item) },
            supplier: { name: order.supplier?.name },
            notpass: item.quantity - scannedOf(context, item).length,
            quantity: item.quantity,
          }))
          .filter(({ notpass }) => notpass),
      }))
      .filter(({ orderitems }) => orderitems.length),
  }),
  'user/exportScanOrder': (scope, context) => {
    const rows = ordersIn(scope, context).flatMap((big) =>
      linesOf(big).map(({ item }) => [big.bigordernum, item.name, propertiesOf(item), item.quantity, scannedOf(context, item).length]),
    )
    // The headings must stay in the order in which the rows above list their values.
    const table = csvOf([['订单号', '商品', '属性', '数量', '已扫'], ...rows])
    return { url: publish(context.origin, 'csv', 'text/csv', table), title: '核单记录', fileType: 'csv' }
  },

  // a carton's number is that of its big order with a count: "B2026030510001-2"
  'main/getCaseDetail': ({ case_no }, { device }) => {
    // Without a dash, count is undefined and Number(count) is NaN. That equals no carton, so the
    // request ends in the refusal below.
    const [number, count] = String(case_no).split('-')
    const big = marketOrders(device).find((each) => each.big.bigordernum === number)?.big
    // Repeats an item once for each of its barcodes, so that an index in this list is the position
    // of a bundle in the big order.
    const bundles = big ? linesOf(big).flatMap(({ item }) => barcodesOf(item).map(() => item)) : []
    // Cartons are filled in that order and counted from 1. If a carton held 20, positions 0 to 19
    // would be carton 1 and position 20 would open carton 2.
    const packed = bundles.filter((_, at) => Math.floor(at / BUNDLES_IN_CARTON) + 1 === Number(count))
    if (!packed.length) throw new Refusal('没有找到这个箱号')
    // The set brings the repeated bundles back to one entry per item. An item can be split between
    // cartons, so count is what lies in this one and quantity is the whole of the item.
    return {
      case_info: { casenum: case_no, carton: '100×45×40cm 保温箱', boxremark: '内附冰瓶，请勿倒置' },
      items: [...new Set(packed)].map((item) => ({
        name: item.name,
        attribute: propertiesOf(item),
        image: item.image,
        quantity: item.quantity,
        count: packed.filter((each) => each === item).length,
      })),
    }
  },
})
