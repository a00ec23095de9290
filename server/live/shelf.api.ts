/*
 * Manages the shelf of goods in a live room and shows it to the audience. Changes go through a
 * check that the caller is the host or the assistant, and then alter the room's own shelf array in
 * place, so the room list and the product badges see them at once. Rows taken down stay on the
 * shelf, hidden from the audience, until they are put up again or removed.
 */
import { formatMoney } from '../../src/services/format/money'
import type { Product } from '../../src/types/product/product'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { priceFor, productOf, products } from '../product/products'
import { roleIn, roomOf, type ShelfRow, type StoredRoom } from './rooms'

/**
 * A row that is not on sale, or whose product no longer exists, turns into an empty array, which
 * flatMap drops.
 */
export const goodsOn = (device: Device, room: StoredRoom): Product[] =>
  room.shelf.flatMap(({ pid, onSale }) => (onSale && products(device).get(pid)) || [])

function managedRoom(context: Context, rid: unknown): StoredRoom {
  const room = roomOf(context.device, rid)
  if (roleIn(room, signedIn(context).id) === 'audience') throw new Refusal('没有管理该直播间的权限')
  return room
}

const cardOf = ({ account }: Device, product: Product) => ({
  name: product.name,
  image: product.images?.split(';')[0],
  price_text: formatMoney(priceFor(account, product)),
  buy_text: '去购买',
  buy_path: `/pages/mall/detail?pid=${product.id}`,
})

/**
 * Each action alters the shelf or the row it is given; the results are not used.
 */
const ACTIONS: Record<string, (shelf: ShelfRow[], row: ShelfRow) => unknown> = {
  // splice takes the row out and returns it in an array, and unshift puts it in front: [a, b, c]
  // with c on top becomes [c, a, b].
  top: (shelf, row) => shelf.unshift(...shelf.splice(shelf.indexOf(row), 1)),
  remove: (shelf, row) => shelf.splice(shelf.indexOf(row), 1),
  down: (_shelf, row) => (row.onSale = false),
  up: (_shelf, row) => (row.onSale = true),
}

/** The goods that a room sells. */
handle({
  'live/addProductToRoom': ({ rid, objid }, context) => {
    const { shelf } = managedRoom(context, rid)
    const { id } = productOf(context.device, objid)
    if (shelf.some(({ pid }) => pid === id)) throw new Refusal('该商品已在直播间')
    // unshift returns the new length, which is the count. The row takes the product's id as its
    // own, so the check above also keeps row ids unique.
    return { count: shelf.unshift({ id, pid: id, onSale: true }) }
  },
  'live/getProductDetail': ({ rid, pid }, { device }) => {
    // Searches the goods on sale only, so a product that was taken down is refused like an unknown
    // one, even for the host.
    const product = goodsOn(device, roomOf(device, rid)).find(({ id }) => id === Number(pid))
    if (!product) throw new Refusal('商品不存在或已下架')
    return cardOf(device, product)
  },
  'live/getProductList': (request, context) => {
    const room = roomOf(context.device, request.rid)
    // The host and the assistant also get the rows taken down, marked with status 0, so that they
    // can put them up again.
    const seesAll = roleIn(room, signedIn(context).id) !== 'audience'
    const rows = room.shelf
      .filter(({ onSale }) => onSale || seesAll)
      .map(({ id, pid, onSale }) => {
        const product = productOf(context.device, pid)
        const { level, norm } = product.attribute ?? {}
        const attrs = [
          { title: '规格', value: `${level?.value}级 ${norm?.value}` },
          { title: '库存', value: `${product.stock}扎` },
        ]
        const card = cardOf(context.device, product)
        // The card is spread first, so that the price with its currency sign replaces the card's
        // plain one.
        return {
          ...card,
          id,
          pid,
          attrs,
          stock: product.stock,
          status: onSale ? 1 : 0,
          price_text: `¥${card.price_text}`,
        }
      })
    return paged(rows, request)
  },
  'live/doProductsAction': ({ rid, ids, action }, context) => {
    const { shelf } = managedRoom(context, rid)
    // Looks at own keys only, so that inherited names such as "toString" do not count as actions.
    if (!Object.hasOwn(ACTIONS, action)) throw new Refusal('不支持的操作')
    // The filter makes a copy, so the actions can move and remove rows of the shelf during the
    // loop. "ids" may be one id or an array. Several rows put on top end up reversed: on a shelf
    // of 3, 13, 23, topping 3 and 13 gives 13, 3, 23.
    for (const row of shelf.filter(({ id }) => [ids].flat().includes(id))) ACTIONS[action]!(shelf, row)
    return {}
  },
})
