/*
 * Handles purchase orders from opening to confirming, with their lines, copies and deletion, and
 * lets suppliers edit their own stock products. Order changes mostly take one path: values are
 * checked, orderFor finds or opens the order, lines are added, and changed buys at once if the
 * order is confirmed. Existing orders and lines are reached through ownOrder and ownLine with the
 * caller's context. Since orderFor may add an order, checks that can refuse belong before it;
 * otherwise a refusal would leave an empty order behind.
 */
import type { OrderData } from '../../src/types/sourcing/demand'
import type { ItemForm } from '../../src/types/sourcing/demand.api'
import type { Account } from '../core/accounts'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { everybody } from '../core/session'
import { addressOf } from '../places/addresses'
import { productOf } from '../product/products'
import { callingSupplier, checkedPrice, ownProduct, setPrice, today } from '../supplier/goods'
import { attributesOf, recordOf, varietyOf } from './catalogue'
import {
  addLine,
  addOrder,
  boughtOf,
  buyGoods,
  isInternational,
  isStaff,
  isUntouched,
  ordersFor,
  ownLine,
  ownOrder,
  removeOrder,
  statusOfOrder,
  type Line,
  type Order,
} from './orders'
import { newOwnProduct } from './own-products'
import { lineView, logisticsType, orderView } from './views'

/**
 * Callers who are not staff get an empty list, so buyerOf leaves them nobody but themselves.
 */
const internationalBuyers = (context: Context) => (isStaff(signedIn(context)) ? everybody(context.device).filter(isInternational) : [])

/**
 * A missing or zero id means the caller.
 */
function buyerOf(context: Context, id: unknown): Account {
  const caller = signedIn(context)
  const buyer = [caller, ...internationalBuyers(context)].find((each) => each.id === Number(id || caller.id))
  if (!buyer) throw new Refusal('不能为该用户下单')
  return buyer
}

/**
 * The address is looked up among the owner's, and the result carries the id of the address found,
 * not the one requested. A copied order relies on this, as it passes no address at all.
 */
function checkedHeader(context: Context, owner: Account, { deliverydate, logisticid, aid }: OrderData) {
  if (!/^\d{4}-\d\d-\d\d$/.test(deliverydate ?? '')) throw new Refusal('请选择发货日期')
  if (!logisticsType(logisticid)) throw new Refusal('请先选择物流方式')
  const address = addressOf(context.device, owner, aid)
  if (!address) throw new Refusal('请选择地址')
  return { date: deliverydate!, logisticid: Number(logisticid), aid: address.id }
}

/** The order that a request names; without one, a new order of its header. */
function orderFor(context: Context, id: unknown, request: OrderData & { new_buyer_id?: unknown }): Order {
  const account = signedIn(context)
  // Comes before both paths, so a locked user can neither open a new order nor change an existing
  // one through here.
  if (account.user.flag?.includes('jinzhixiadan')) throw new Refusal('用户锁定，禁止下单')
  if (id) return ownOrder(context, id)
  // Header and buyer are checked while the arguments are built, so a refusal leaves no order
  // behind.
  return addOrder(context.device, account, { ...checkedHeader(context, account, request), buyer: buyerOf(context, request.new_buyer_id) })
}

function checkedQuantity(typed: unknown): number {
  // Goes through Number first, so "05" passes as 5 and "1e3" as 1000. Zero, blanks, fractions,
  // negatives and words are refused.
  if (!/^[1-9]\d*$/.test(String(Number(typed)))) throw new Refusal('数量不正确')
  return Number(typed)
}

function pickOf({ device }: Context, pid: unknown, typed: unknown): Line['records'][number] {
  const { id, name, price, stock, supplier } = productOf(device, pid)
  const quantity = checkedQuantity(typed)
  // Compares without taking anything off the stock: with 30 in stock, 30 passes and 31 is refused.
  if (quantity > stock) throw new Refusal(`${name}库存不足，仅剩${stock}扎`)
  // Copies the price as it is now. The pickrecord mark is what lets delTransferItemRec take the
  // pick out again.
  return { supplier: supplier?.name ?? '', price, quantity, pickrecord: true, productid: id }
}

/** What is added to a confirmed order is bought right away. */
function changed(context: Context, order: Order) {
  if (order.confirmed) buyGoods(context.device, order)
  return { order: { id: order.id } }
}

function saveLine(context: Context, form: ItemForm) {
  // A price of zero, or a blank one, which Number also turns into 0, is stored as 0 and skips
  // checkedPrice; a missing price is NaN and has to pass that check.
  const fields = {
    variety: varietyOf(form.pproduct_id),
    attribute: attributesOf(form.attribute),
    quantity: checkedQuantity(form.quantity),
    price: Number(form.price) === 0 ? 0 : checkedPrice(form.price),
    info: form.info ?? '',
    remark: form.remark ?? '',
  }
  // Drops rows with a blank or zero quantity first, because pickOf would refuse the whole form
  // over them.
  const picks = (form.pickdetail ?? [])
    .filter(({ quantity }) => Number(quantity))
    .map(({ pid, quantity }) => pickOf(context, pid, quantity))
  if (!form.item_id) {
    // Fields and picks have passed their checks by now, so they can no longer fail after a new
    // order is opened.
    const order = orderFor(context, form.o_id, { ...form, id: undefined })
    addLine(context.device, order, { ...fields, records: picks })
    return changed(context, order)
  }
  const { order, line } = ownLine(context, form.item_id)
  // Runs before anything is assigned, so a refused edit leaves the line as it was. With 20 bought,
  // 15 is refused and 20 is accepted.
  if (fields.quantity < boughtOf(line)) throw new Refusal(`已采购${boughtOf(line)}扎，需求数量不能更少`)
  // The fields contain no records, so earlier purchases and picks stay and the new picks join
  // them.
  Object.assign(line, fields).records.push(...picks)
  return changed(context, order)
}

function saveStockProduct(context: Context, form: ItemForm) {
  const supplier = callingSupplier(context)
  // Checked before a new product is made, so a refusal adds none. As checkedQuantity rejects zero,
  // stock cannot be set to 0 this way.
  const [stock, price] = [checkedQuantity(form.quantity), checkedPrice(form.price)]
  const attribute = attributesOf(form.attribute)
  const product = form.id
    ? ownProduct(context.device, supplier, form.id)
    : newOwnProduct(context.device, supplier, varietyOf(form.pproduct_id), attribute)
  setPrice(Object.assign(product, { stock, attribute }), price)
  return { id: product.id }
}

function deleteLine(context: Context, id: number) {
  const { order, line } = ownLine(context, id)
  // Once part of a line is bought, the line has to stay.
  if (boughtOf(line)) throw new Refusal('商品已采购，不能删除')
  order.lines = order.lines.filter((each) => each !== line)
  return changed(context, order)
}

handle({
  'trans/getTransferOrderList': (request, context) => {
    // An empty status means all orders. It needs its own test, because Number('') is 0 and would
    // otherwise select status 0.
    const { q__date, q__status = '' } = request
    const orders = ordersFor(context.device, signedIn(context))
      .filter((order) => (!q__date || order.date === q__date) && (q__status === '' || statusOfOrder(order) === Number(q__status)))
      .map((order) => ({ ...orderView(context.device, order), items: undefined }))
    return paged(orders, request)
  },
  'trans/doOrderAction': ({ oid, action }, context) => {
    const { device } = context
    const order = ownOrder(context, oid)
    if (action === 'copy') {
      // Dated today with the same logistics. No buyer is passed, so the copy is for the caller,
      // whoever the original was for.
      const copy = orderFor(context, null, { deliverydate: today(), logisticid: order.logisticid })
      // Addresses belong to an owner, so the original's is taken over just when both orders have
      // the same one; otherwise the address found by checkedHeader stays.
      if (copy.owner === order.owner) copy.aid = order.aid
      // The copy asks for the same goods but starts with nothing bought or stocked.
      for (const line of order.lines) addLine(device, copy, { ...line, records: [], stocked: 0 })
      return orderView(device, copy)
    }
    if (action === 'delete') {
      if (!isUntouched(order)) throw new Refusal('当前订单已经有入库商品，不能删除')
      removeOrder(device, order)
    } else if (action === 'comfirm') {
      // An empty order is refused before the flag is set. Once it is set, later edits that end in
      // changed are bought at once.
      if (!order.lines.length) throw new Refusal('请先添加商品')
      order.confirmed = true
      buyGoods(device, order)
    } else throw new Refusal('不支持的操作')
    return orderView(device, order)
  },
  'trans/getTransferOrder': ({ o_id }, context) => orderView(context.device, ownOrder(context, o_id)),
  'trans/getTransferConfirm': (_request, context) => ({ defaultaddr: addressOf(context.device, signedIn(context)) ?? null }),
  'trans/getIntUser': (_request, context) => internationalBuyers(context).map(({ id, user }) => ({ uid: id, name: user.name ?? '' })),
  'trans/editTransferOrder': (form, context) => {
    const order = orderFor(context, form.id, form)
    // Checks against the addresses of the order's owner, who need not be the caller.
    const header = checkedHeader(context, order.owner, form)
    // An order that is no longer untouched accepts a new address and nothing else, though the
    // whole header must still be valid. A new order gets its remark in the other branch, since
    // orderFor does not pass one on.
    if (!isUntouched(order)) order.aid = header.aid
    else Object.assign(order, header, { remark: form.remark ?? '', buyer: buyerOf(context, form.new_buyer_id || order.buyer.id) })
    return orderView(context.device, order)
  },
  'trans/getTransferOrderitem': ({ item_id }, context) => {
    const { order, line } = ownLine(context, item_id)
    return lineView(context.device, order, line)
  },
  'trans/getProduct': ({ pid }, context) => {
    const product = ownProduct(context.device, callingSupplier(context), pid)
    const { id, pproduct_id, stock, price, images } = product
    return { id, pproduct_id, quantity: stock, price, images, attribute: recordOf(product) }
  },
  'trans/editTransferItem': (request, context) => {
    // The mere presence of action means deletion. Otherwise pproduct decides between a line of an
    // order and a supplier's own product.
    if ('action' in request) return deleteLine(context, request.item_id)
    return request.pproduct ? saveLine(context, request) : saveStockProduct(context, request)
  },
  'trans/editTransferItems': (request, context) => {
    // Builds all lines before the order is found or opened, so one bad row refuses the request
    // without leaving a half-filled order. Stock is compared just when picks are wanted, and the
    // attributes are copied so that the line does not share the product's object.
    const lines = request.productlist.map(({ id, quantity }) => {
      const { pproduct_id, attribute, price } = productOf(context.device, id)
      const records = request.needpick ? [pickOf(context, id, quantity)] : []
      return { variety: varietyOf(pproduct_id), attribute: { ...attribute }, quantity: checkedQuantity(quantity), price, records }
    })
    const order = orderFor(context, request.o_id, request)
    for (const line of lines) addLine(context.device, order, line)
    return changed(context, order)
  },
  'trans/delTransferItemRec': ({ oid, pid }, context) => {
    // Here oid is looked up as the id of a line, whereas doOrderAction uses it for an order.
    const { order, line } = ownLine(context, oid)
    // Keeps records that are not picks, even for the same product, and removes every pick of this
    // one.
    line.records = line.records.filter(({ productid, pickrecord }) => !pickrecord || productid !== Number(pid))
    return changed(context, order)
  },
})
