/*
 * Lets a signed-in user view, fill and empty the cart of the supplies mall. Both ways of adding go
 * through put, which matches the wanted goods with the rows already there, checks them and only
 * then replaces the cart's rows. The view groups the rows by store and adds coupon counts.
 */
import { handle, signedIn, type Context } from '../core/handlers'
import { warehouses } from '../product/catalogue/sellers'
import { listedRows, stationOf } from '../product/products'
import { byStore, checkQuantity, lineView, suppliesCart, type CartRow } from './cart'
import { storeOf, supplyOf, variantOf } from './catalogue'
import { couponCounts } from './coupons'

interface Wanted {
  product_id: number
  quantity: number
  sku?: Record<string, unknown> | null
}

/** Puts all of it on the cart, or nothing. */
function put(context: Context, wanted: Wanted[], adds: boolean): CartRow[] {
  const cart = suppliesCart(context.device, signedIn(context))
  const rows = wanted.map(({ product_id, quantity, sku }) => {
    const supply = supplyOf(context, product_id)
    const variant = variantOf(supply, sku)
    // Compared as objects, so this relies on the catalogue handing out the same entries from one
    // call to the next.
    const present = cart.rows.find((each) => each.supply === supply && each.variant === variant)
    // With 3 on the cart and 2 wanted, adding gives 5 and setting gives 2. The limits are then
    // checked on this total.
    const row = { id: present?.id ?? ++cart.lastId, supply, variant, quantity: Number(quantity) + (adds && present ? present.quantity : 0) }
    checkQuantity(row)
    return row
  })
  // A later entry with the same id replaces the earlier one in its place, so changed rows do not
  // move and new ones go to the end.
  cart.rows = [...new Map([...cart.rows, ...rows].map((row) => [row.id, row])).values()]
  return rows
}

handle({
  'shop/getShopcart': (_request, context) => {
    const { device, origin } = context
    const account = signedIn(context)
    const flowersAt = (id: number) => listedRows(device, account).filter(({ product }) => stationOf(product).id === id).length
    return {
      cartgroups: byStore(suppliesCart(device, account).rows).map(([id, rows]) => ({
        id,
        name: storeOf(id).name,
        status: 0,
        shopstate: storeOf(id).shopstate,
        ...couponCounts(device, account, id),
        items: rows.map((row) => lineView(row, origin)),
      })),
      warehourses: warehouses.map((wh) => ({ wh, ci: { count: flowersAt(wh.id) } })).filter(({ wh, ci }) => wh.id === 1 || ci.count),
    }
  },
  'shop/addShopCart': ({ product_id, quantity, sku, autoadd }, context) => ({
    item: lineView(put(context, [{ product_id, quantity, sku: sku ? JSON.parse(sku) : null }], autoadd)[0]!, context.origin),
  }),
  'shop/addShopCarts': ({ itemsjson }, context) => ({ items: put(context, JSON.parse(itemsjson), true).map(({ id }) => ({ id })) }),
  'shop/delShopCart': ({ ids }, context) => {
    const cart = suppliesCart(context.device, signedIn(context))
    // Accepts one id or several, as text or number, and reports only those that were on the cart.
    const gone = cart.rows.map(({ id }) => id).filter((id) => [ids].flat().map(Number).includes(id))
    cart.rows = cart.rows.filter(({ id }) => !gone.includes(id))
    return { ids: gone }
  },
})
