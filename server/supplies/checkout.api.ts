/*
 * Prices the chosen cart rows, turns them into orders and settles those orders once paid. All
 * three handlers resolve their rows through rowsOf, so a cart that has changed is refused
 * everywhere alike. Creating orders has two passes: termsOf checks each store's draft without
 * changing anything, and only then are stock, coupons, cart and order list touched. Payment comes
 * later through the onPaid hook, which does no more than stamp the orders; their further progress
 * is worked out when they are next read.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { ShopOrderDraft } from '../../src/types/supplies/cart.api'
import { now } from '../core/clock'
import { handle, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { spend } from '../coupons/coupons'
import { onPaid } from '../pay/pay-orders'
import { addressOf } from '../places/addresses'
import { byStore, checkQuantity, lineView, moneyOf, suppliesCart, weightOf, type CartRow } from './cart'
import { sellerView, storeOf } from './catalogue'
import { couponCounts, heldCoupons } from './coupons'
import { newOrder, ordersOf, placedOf, takeStock } from './orders'

/** yuan for the first kilogram, and for each further one */
const CARRIERS = [
  { lid: 1, name: '快递', first: 6, further: 1.5 },
  { lid: 2, name: '物流', first: 15, further: 0.5 },
  { lid: 0, name: '自提', first: 0, further: 0 },
]
/**
 * Added in yuan when the address text lacks the first two characters of the store's region.
 */
const OTHER_PROVINCE = 2

/**
 * A repeated id counts once, so "7,7,9" gives two rows. Splitting yields at least one piece, and a
 * piece without a row refuses the whole request, so the result is never empty.
 */
function rowsOf(context: Context, cartids: string): CartRow[] {
  const { rows } = suppliesCart(context.device, signedIn(context))
  return [...new Set(String(cartids).split(','))].map((id) => {
    const row = rows.find((each) => each.id === Number(id))
    if (!row) throw new Refusal('购物车已变化，请重新结算')
    return row
  })
}

/**
 * Expects rows of a single store, since the first row decides region and free freight. The carrier
 * is matched strictly: a text "1" finds none.
 */
function shipping(rows: CartRow[], ltypeid: unknown, areanames = ''): { carrier: string; freight: number } {
  const carrier = CARRIERS.find(({ lid }) => lid === ltypeid)
  if (!carrier) throw new Refusal('请选择物流方式')
  const store = storeOf(rows[0]!.supply.store)
  const far = areanames.includes(store.areanames.slice(0, 2)) ? 0 : OTHER_PROVINCE
  // The first kilogram is in the base fee and a started one counts whole: 2.3 kg by 快递 to another
  // province is 6 + 2 + 1.5 × 2 = 11.
  const fee = addMoney(carrier.first, far, multiplyMoney(carrier.further, Math.ceil(weightOf(rows)) - 1))
  // A carrier with no base fee is free outright, so the province surcharge doesn't reach it.
  return { carrier: carrier.name, freight: store.freeFreight || !carrier.first ? 0 : fee }
}

/** What a draft asks for, if it can be had. */
function termsOf(context: Context, draft: ShopOrderDraft, areanames?: string) {
  const goods = rowsOf(context, draft.cartids)
  if (goods.some(({ supply }) => supply.store !== draft.id)) throw new Refusal('商品不属于该店铺')
  goods.forEach(checkQuantity)
  // The draft carries the total the buyer agreed to; a different total now is refused, not
  // silently charged.
  if (moneyOf(goods) !== draft.price) throw new Refusal('价格已变化，请重新结算')
  // Only the id is taken from the draft. The coupon's worth and minimum come from the account's
  // own held list.
  const coupon = draft.coupon && heldCoupons(context.device, signedIn(context), draft.id).find(({ id }) => id === draft.coupon!.id)
  if (draft.coupon && (!coupon || (coupon.minconsume ?? 0) > draft.price)) throw new Refusal('优惠券不可用')
  return { goods, coupon, remark: draft.remark, ...shipping(goods, draft.ltypeid, areanames) }
}

handle({
  'shop/getConfirmCart': ({ cartids, addressid }, context) => {
    const { device, origin } = context
    const account = signedIn(context)
    return {
      address: addressOf(device, account, addressid),
      items: byStore(rowsOf(context, cartids)).map(([id, rows]) => ({
        shopseller: sellerView(id, origin),
        sumprice: moneyOf(rows),
        weight: weightOf(rows),
        ...couponCounts(device, account, id),
        items: rows.map((row) => lineView(row, origin)),
        logistics_type: CARRIERS.map(({ lid, name }) => ({ lid, name })),
      })),
    }
  },

  'shop/computerLogisticsCost': ({ cartids, ltypeid, areanames_text }, context) => ({
    lfee: shipping(rowsOf(context, cartids), ltypeid, areanames_text).freight,
  }),

  'shop/createOrderByShopCarts': ({ supdata, address_id }, context) => {
    const { device } = context
    const account = signedIn(context)
    const address = address_id && addressOf(device, account, address_id)
    if (!address) throw new Refusal('请选择收货地址')
    const drafts = (JSON.parse(supdata) as string[]).map((text) => JSON.parse(text) as ShopOrderDraft)
    // One draft per store. As termsOf ties rows to their store, this also keeps two drafts from
    // claiming the same row or the same store coupon.
    if (!drafts.length || new Set(drafts.map(({ id }) => id)).size < drafts.length) throw new Refusal('订单信息不正确')
    // Reading the orders first lets overdue unpaid ones be canceled, which returns their stock
    // before the drafts are checked.
    const all = ordersOf(context)
    const cart = suppliesCart(device, account)
    const made = drafts
      .map((draft) => termsOf(context, draft, address.areanames))
      .map((terms) => {
        takeStock(terms.goods)
        if (terms.coupon) spend(device, account, terms.coupon.id)
        // Rows are compared by identity, so rowsOf has to hand out the cart's own row objects, not
        // copies.
        cart.rows = cart.rows.filter((row) => !terms.goods.includes(row))
        return newOrder(device, { ...terms, address })
      })
    all.unshift(...made)
    return { orderids: made.map(({ order }) => order.id), finalprice: addMoney(...made.map(({ order }) => order.finalprice)) }
  },
})

onPaid('shoporder', (context, { data, money, fromWallet }) => {
  // A repeated id counts once, or its price would be added twice below. An order whose payment
  // window has run out is already canceled by ordersOf and fails the next check.
  const orders = [...new Set<unknown>(data?.orderids ?? [])].map((id) => placedOf(ordersOf(context), id).order)
  if (!orders.length || orders.some(({ finalpaid, canceled }) => finalpaid || canceled)) throw new Refusal('订单已支付或已取消')
  // Both sources together must match exactly: orders of 30 and 12.5 may be paid as 40 plus 2.5
  // from the wallet.
  if (addMoney(money, fromWallet) !== addMoney(...orders.map(({ finalprice }) => finalprice))) throw new Refusal('金额不正确')
  for (const order of orders) order.finalpaid = timeValue(now())
})
