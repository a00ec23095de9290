/*
 * Serves the purchase list: adding, deleting, showing, checking before settlement, and the special
 * rights of staff to set prices and order for a customer. Quantities go through putOnList, which
 * checks stock and limits and sets the price, so handlers that fix a price must do so after it.
 * Both ways of fixing one store it in fixedprice as well as price. Each handler takes the account
 * from signedIn first and works on that account's own list.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { DeskItem } from '../../src/types/cashier/cashier.api'
import { ITEM_TYPES, type ItemType } from '../../src/types/product/product'
import { deskPrice } from '../cashier/desk-rows'
import { keepForCustomer } from '../confirm/place-order'
import { addProxyOrder } from '../confirm/proxy-orders'
import { Refusal, signedIn, handle } from '../core/handlers'
import { listCount, purchaseList, putOnList } from '../product/products'
import { creditSource } from '../social/rewards'
import { cartData, collectiveCartData } from './cart-view'
import { addPrestores, checkedRows, idsIn, settleCheck } from './settle-check'

/** A kind comes by its name; lists that hand on a record's code are understood too. */
function kindOf(itemtype: unknown = 'normal'): ItemType {
  // Matches a name such as 'normal' or its numeric code. Only undefined falls back to 'normal';
  // another unknown value, null included, is refused.
  const kind = (Object.keys(ITEM_TYPES) as ItemType[]).find((name) => name === itemtype || ITEM_TYPES[name] === itemtype)
  if (!kind) throw new Refusal('未知的商品类型')
  return kind
}

handle({
  'user/addShopCart': (request, context) => {
    const account = signedIn(context)
    const kind = kindOf(request.itemtype)
    // With autoadd the quantity is added to what the row has, otherwise it replaces it: 5 on a row
    // of 10 gives 15 or 5.
    const row = putOnList(context.device, account, request.product_id, Number(request.quantity), kind, !!request.autoadd)
    // Gets the quantity of this request, not the row's new total.
    creditSource(context.device, account, request.productsource, row, Number(request.quantity))
    const { id, quantity, price } = row
    // Collective-purchase rows are counted by themselves; for other kinds the count takes in all
    // rows but those.
    return { item: { id, quantity, price }, cartinfo: listCount(context.device, account, kind === 'collects' ? kind : undefined) }
  },
  'user/addShopCarts': ({ itemsjson }, context) => {
    const account = signedIn(context)
    const wanted = JSON.parse(itemsjson) as (Partial<DeskItem> & { itemtype?: ItemType | number })[]
    // Items are put on the list one by one, so a refusal part way leaves the earlier ones there.
    const carids = wanted.map(({ product_id, quantity, itemtype, setprice }) => {
      const fixedprice = deskPrice(account, setprice)
      // a list may be sent again, to be ordered after it was added: it is meant as it stands
      const row = putOnList(context.device, account, product_id, Number(quantity), kindOf(itemtype ?? 0), false)
      // Must come after putOnList, which has just set the price. Keeping it in fixedprice too
      // makes it outlast later changes of quantity and repriceList.
      if (fixedprice) row.price = row.fixedprice = addMoney(fixedprice)
      return row.id
    })
    return { carids }
  },
  'user/delShopCart': ({ ids }, context) => {
    const account = signedIn(context)
    const list = purchaseList(context.device, account)
    const dropped = idsIn(ids)
    // Ids that are not on the list are passed over without a refusal.
    list.rows = list.rows.filter(({ id }) => !dropped.includes(id))
    return { cartinfo: listCount(context.device, account) }
  },
  'mall/getShopcart': ({ whid }, context) => cartData(context.device, signedIn(context), whid),
  'mall/checkShopCarts': ({ cartids, prids }, context) => settleCheck(context.device, signedIn(context), cartids, prids),
  'pfm/getShopcart': (_request, context) => collectiveCartData(context.device, signedIn(context)),
  'pfm/checkShopCarts': ({ cartids }, context) => ({ ...settleCheck(context.device, signedIn(context), cartids, ''), whid: 1 }),
  'mall/doMakeOrder': (request, context) => {
    const { cartids, prids, whid } = request
    const account = signedIn(context)
    if (!account.user.makeorder) throw new Refusal('没有代客下单权限')
    // With an advance rule the request is handed on whole, before rows are checked or totals made
    // here.
    if (request.advanceruleid) return keepForCustomer(context, account, request)
    const chosen = checkedRows(context.device, account, cartids)
    // The chosen rows are passed along too, and the prestore rows follow them, so both count in
    // the totals below.
    const rows = [...chosen, ...addPrestores(context.device, account, prids, chosen)]
    const quantity = rows.reduce((sum, row) => sum + row.quantity, 0)
    // Weight is 0.8 for each bundle, rounded to one decimal: 7 bundles give 56 / 10 = 5.6. The sum
    // is price times quantity over the same rows.
    return addProxyOrder({
      whid: Number(whid),
      rows,
      count: rows.length,
      totalquantity: quantity,
      weight: Math.round(quantity * 8) / 10,
      sumprice: addMoney(...rows.map((row) => multiplyMoney(row.price, row.quantity))),
      buyercomm: 0,
      cartitems: rows.map(({ product, quantity, price }) => ({
        productname: product.name,
        suppliername: product.supplier?.name,
        quantity,
        price,
      })),
    })
  },
  'mall/setCartprice': ({ cid, price, scanpurchase }, context) => {
    const account = signedIn(context)
    // For scanpurchase the price is only worked out and returned; no row is touched, and the two
    // rights below are not asked for.
    if (scanpurchase) return { price: deskPrice(account, price) }
    if (!account.user.makeorder || !account.user.editshopcarprice) throw new Refusal('没有改价权限')
    const row = purchaseList(context.device, account).rows.find(({ id }) => id === Number(cid))
    // Written as a negated comparison so that a price that is no number is refused along with zero
    // and negative ones.
    if (!row || !(Number(price) > 0)) throw new Refusal('价格修改失败')
    row.fixedprice = row.price = addMoney(price)
    return {}
  },
})
