/*
 * Serves the advertising slots to suppliers: what can be bought, which goods may fill a slot, and
 * the orders already placed. A purchase passes checkedPurchase twice, once when the client asks
 * for the deposit and again in the onPaid callback, which is where the order is added. Queue,
 * state and view of an order come from the slots module; the code here checks input and ownership
 * first.
 */
import { addMoney } from '../../src/services/format/money'
import type { Supplier } from '../../src/types/product/product'
import { PRODUCT_STATUS } from '../../src/types/supplier/product'
import type { AdBuyRequest } from '../../src/types/supplier/slots.api'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, type Context } from '../core/handlers'
import { onPaid } from '../pay/pay-orders'
import { classifies } from '../product/catalogue/varieties'
import { callingSupplier, goodsOf, ownProduct, sellerView, statusOf, supplierOf } from './goods'
import {
  buyingWindow,
  isChangeable,
  mayJump,
  nextShow,
  ordersOf,
  orderView,
  showWindow,
  slotOrders,
  slots,
  slotView,
  stateOf,
} from './slots'

function checkedAims(typed: unknown, least: number): number {
  const aims = Number(typed)
  if (!Number.isInteger(aims) || aims < least) throw new Refusal(`目标单量须为不低于${least}的整数`)
  return aims
}

function checkedPurchase(device: Device, supplier: Supplier, request: AdBuyRequest) {
  const slot = slots.find(({ id }) => id === Number(request.apids))
  if (!slot) throw new Refusal('广告位不存在')
  const product = ownProduct(device, supplier, request.productid)
  if (statusOf(device, product) !== PRODUCT_STATUS.on) throw new Refusal('商品未上架')
  // Slots are compared as objects, which works because orders keep the entries of the slots array
  // themselves, not copies. A supplier gets one place per slot and show.
  if (ordersOf(device, supplier).some((order) => order.slot === slot && order.day === nextShow())) throw new Refusal('您已占用该广告位')
  if (request.right && !mayJump(device, supplier, slot)) throw new Refusal('您没有该广告位的插队权益')
  return { slot, product, aims: checkedAims(request.aims, slot.aims), jumped: !!request.right }
}

function ownOrder(context: Context, oid: unknown) {
  const order = ordersOf(context.device, callingSupplier(context)).find(({ id }) => id === Number(oid))
  if (!order) throw new Refusal('订单不存在')
  return order
}

onPaid('adposition', ({ device }, { account, data, money, fromWallet }) => {
  const purchase = checkedPurchase(device, supplierOf(account), data)
  // Both parts of the payment count together: 300 and 200 make up the 500 of the first slot. A
  // refusal comes before the push, so no order is stored.
  if (addMoney(money, fromWallet) !== purchase.slot.deposit) throw new Refusal('保证金金额不正确')
  const orders = slotOrders(device)
  // The new id is derived from the length, so ids stay unique only while nothing is removed from
  // this list.
  orders.push({ ...purchase, id: orders.length + 1, raised: false, paidAt: now(), day: nextShow() })
})

handle({
  'supmng/getAdPositionProducts': (_request, context) => {
    const supplier = callingSupplier(context)
    const { starttime, endtime } = showWindow(nextShow())
    return {
      items: slots.map((slot) => slotView(context.device, supplier, slot)),
      ...buyingWindow(),
      showstart: starttime,
      showend: endtime,
    }
  },
  'supmng/getPositionConfirm': ({ aids }, context) => {
    const supplier = callingSupplier(context)
    return { items: slots.filter(({ id }) => id === Number(aids)).map((slot) => slotView(context.device, supplier, slot)) }
  },
  'mall/checkBuyAdPosition': (request, context) => ({
    deposit: checkedPurchase(context.device, callingSupplier(context), request).slot.deposit,
  }),
  'supmng/getSupFilter': (_request, context) => {
    const goods = goodsOf(context.device, callingSupplier(context))
    return { classify: classifies.filter(({ id }) => goods.some(({ classifyid }) => classifyid === id)) }
  },
  'supmng/getSupplierProducts': (request, context) => {
    const goods = goodsOf(context.device, callingSupplier(context)).map((product) => sellerView(context.device, product))
    const { cids, q__status } = request
    // Without cids goods of any category pass, but a missing q__status becomes NaN and matches
    // none.
    return paged(
      goods.filter(({ classifyid, status }) => (!cids || classifyid === Number(cids)) && status === Number(q__status)),
      request,
    )
  },
  'supmng/getAdPositionOrder': (request, context) => {
    const orders = ordersOf(context.device, callingSupplier(context)).filter((order) => ['all', stateOf(order)].includes(request.status))
    // reverse changes its array in place; orders is a fresh array from filter, so the shared list
    // keeps its order.
    return paged(
      orders.reverse().map((order) => orderView(context.device, order)),
      request,
    )
  },
  'supmng/getAdPositionOrderDetail': ({ oid }, context) => orderView(context.device, ownOrder(context, oid)),
  'supmng/saveAdPositionOrder': ({ oid, aims }, context) => {
    const order = ownOrder(context, oid)
    if (!isChangeable(order)) throw new Refusal('此目标值不能修改')
    // The present target is the least accepted, so it can only stay or rise. Setting raised uses
    // up the one change, even when the number stays the same.
    Object.assign(order, { aims: checkedAims(aims, order.aims), raised: true })
    return { id: order.id }
  },
})
