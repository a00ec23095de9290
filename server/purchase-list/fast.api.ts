/*
 * Serves fast ordering, where a shop asks for varieties and quantities and the goods are found for
 * it. Demands gather in the user's current list, may be saved as named lists, and end as normal
 * rows on the purchase list through addToCarts. The lists are shared state from demandLists,
 * changed in place. A puid may mean the current list or a saved one, which listOf settles. Stock
 * is checked roughly when a demand is added, and product by product only when it goes to the
 * purchase list.
 */
import { ITEM_TYPES, type Product } from '../../src/types/product/product'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { found, inUse } from '../hall/goods-query'
import { varieties } from '../product/catalogue/varieties'
import { listedRows, putOnList } from '../product/products'
import { demandLists, keyOf, lineOf, matching, matchOf, PREFERENCES, sharesOf, type DemandList, type Wanted } from './demands'

const FACES = ['carnation-pink', 'tulip-red', 'lily-white', 'sunflower-yellow', 'hydrangea-blue']

const mine = (context: Context) => demandLists(context.device, signedIn(context))

/**
 * Looks among the user's own lists only, so the id of another user's list is refused like an
 * unknown one.
 */
function listOf(context: Context, puid: unknown): DemandList {
  const { current, saved } = mine(context)
  const list = [current, ...saved].find(({ id }) => id === Number(puid))
  if (!list) throw new Refusal('清单不存在')
  return list
}

/**
 * Puts a new object in the map and leaves the old one unchanged, because saved lists are shallow
 * copies that may hold the same objects.
 */
function addTo({ lines }: DemandList, { demand, quantity }: Wanted): void {
  lines.set(keyOf(demand), { demand, quantity: quantity + (lines.get(keyOf(demand))?.quantity ?? 0) })
}

handle({
  'mall/getFastMallProducts': ({ pproductid, ...chosen }, context) => {
    const goods = matching({ pproductid }, context)
    const best = goods[0]?.attribute
    // What was not chosen is taken from the first matching product. These defaults apply to
    // undefined only; null or empty text stays as sent.
    const { levelid = best?.level?.id, normid = best?.norm?.id, colorid = best?.color?.id, orderby = 'price' } = chosen
    // Without a variety there are no colours and pres is empty, as matchOf would refuse it.
    return {
      levels: inUse(goods, 'level'),
      norms: inUse(goods, 'norm'),
      colors: pproductid ? inUse(goods, 'color') : [],
      like: PREFERENCES,
      default: { dlevelid: levelid, dnormid: normid, dcolorid: colorid, dorderby: orderby },
      pres: pproductid ? matchOf({ pproductid, levelid, normid, colorid, orderby }, context) : {},
      userinfo: { info: '今天已有 128 家花店极速下单', icon: FACES.map((name) => `${context.origin}/pictures/${name}.webp`) },
    }
  },
  'mall/getFastPProductSearch': ({ keyword }, context) => {
    // Searches the goods and answers with their varieties, each once and in the catalogue's order.
    const goods = found({ keyword }, context)
    return varieties
      .filter(({ id }) => goods.some(({ pproduct_id }) => pproduct_id === id))
      .map(({ id, name, picture }) => ({ id, name, firstimg: `${context.origin}/pictures/${picture}.webp` }))
  },
  'mall/addPurchase': ({ form, isadd }, context) => {
    const { current } = mine(context)
    const demand = { ...form.filters, orderby: String(form.orderby ?? '') }
    const quantity = Number(form.quantity)
    if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal('数量不正确')
    // With isadd, 5 on top of 10 gives 15; otherwise 5 replaces the 10. The stock check below is
    // on that total.
    const total = quantity + (isadd ? (current.lines.get(keyOf(demand))?.quantity ?? 0) : 0)
    // Compares with the stock of all matching goods together. Minimum and maximum quantities per
    // product come into play later, in sharesOf.
    if (total > matchOf(demand, context).sumstock!) throw new Refusal('库存不足')
    current.lines.set(keyOf(demand), { demand, quantity: total })
    return {}
  },
  'mall/getPurchase': (_request, context) => {
    const { id, lines } = mine(context).current
    return { id, items: [...lines.values()].map((wanted) => lineOf(wanted, context)) }
  },
  'mall/delPurchaseItem': ({ puid, fkey }, context) => {
    listOf(context, puid).lines.delete(fkey)
    return {}
  },
  'mall/doFastPurchase': ({ puid, action }, context) => {
    const lists = mine(context)
    const list = listOf(context, puid)
    // Export merges a list into the current one, adding up equal demands. Other actions remove the
    // list, but the current one is emptied instead, since the other handlers count on its being
    // there.
    if (action === 'export') for (const wanted of [...list.lines.values()]) addTo(lists.current, wanted)
    else if (list === lists.current) list.lines.clear()
    else lists.saved = lists.saved.filter((each) => each !== list)
    return {}
  },
  'mall/saveFastOften': ({ puid, name }, context) => {
    const lists = mine(context)
    if (lists.saved.some((each) => each.name === name)) throw new Refusal('已有同名的常购清单')
    // Copies the map, so that lines added to or deleted from the source later leave the saved list
    // alone. It goes to the front, as saved lists are kept newest first.
    lists.saved.unshift({ id: ++lists.lastId, name, lines: new Map(listOf(context, puid).lines) })
    return {}
  },
  'mall/getFastOftenList': (request, context) =>
    paged(
      mine(context).saved.map(({ id, name = '', lines }) => ({
        id,
        name,
        count: lines.size,
        quantity: [...lines.values()].reduce((sum, { quantity }) => sum + quantity, 0),
      })),
      request,
    ),
  'user/addToCarts': ({ puid }, context) => {
    const account = signedIn(context)
    const { lines } = listOf(context, puid)
    // Only normal rows count as held, because the shares are put on the list as that kind.
    const rows = listedRows(context.device, account).filter(({ itemtype }) => itemtype === ITEM_TYPES.normal)
    // all is shared out before anything is added: a refusal leaves both lists as they were
    const added = new Map<Product, number>()
    // Counts what earlier demands in this pass took as well as what the list has. If two demands
    // match a product with stock 10 and the first takes 8, the second can take 2. The map is keyed
    // by the product object, so matching must give the same object each time.
    const held = (product: Product) => (added.get(product) ?? 0) + (rows.find((row) => row.product_id === product.id)?.quantity ?? 0)
    for (const wanted of lines.values()) {
      for (const [product, share] of sharesOf(wanted, context, held)) added.set(product, (added.get(product) ?? 0) + share)
    }
    // Adds to the row, since each share was worked out on top of what the list holds. sharesOf has
    // kept to the same limits that putOnList checks.
    for (const [{ id }, quantity] of added) putOnList(context.device, account, id, quantity, 'normal', true)
    lines.clear()
    return {}
  },
})
