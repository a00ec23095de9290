/*
 * Gives the pickup sites their customers and orders, and offers the selections by which others
 * pick from them. The seeded shops come into being when liveOrders is called, so orders should be
 * read through it or ordersAt; going straight to marketOrders could miss them. The remaining
 * functions take a list of orders and keep nothing, so they can be chained, for instance ordersAt,
 * then between, then bundlesIn. Apart from these, a steering places one large order for the
 * signed-in user.
 */
import type { CartRow } from '../../src/types/product/product'
import { isNearMarket } from '../confirm/logistics'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { DAY } from '../core/handlers'
import { accountIn } from '../core/session'
import { steerings } from '../core/steer'
import { marketOrders, type MarketOrder } from '../orders/market-orders'
import { finish, send } from '../orders/order-states'
import { createBigOrders } from '../orders/orders'
import { placeFields } from '../places/addresses'
import { firstGoods, priceFor } from '../product/products'
import { siteById } from './pickup-sites'

/**
 * The site is the id of a pickup site and the area a region code. Each number in the last field
 * makes one order, with 0 for today.
 */
type Seed = [id: number, shop: string, receiver: string, site: number, area: number, address: string, orderedDaysAgo: number[]]

/** Flower shops around the pickup sites. */
const seeds: Seed[] = [
  [40, '花间集', '苏晴', 4, 530103, '白云路 258 号花间集', [62, 35, 14, 6, 1, 0]],
  [41, '一束晨光', '何晨', 4, 530103, '穿金路 188 号金尚壹号底商 12 号', [40, 8, 2, 0]],
  [42, '朝颜花社', '赵朝颜', 4, 530102, '龙泉路 77 号', [0]],
  [43, '锦里花事', '唐锦', 11, 510104, '镋钯街 42 号', [33, 9, 3, 0]],
  [44, '南风花艺', '陆南', 12, 510107, '天府三街 69 号新希望国际 B 座一层', [36, 12, 0]],
  [45, '禾木花店', '穆禾', 2, 530102, '文林街 101 号', [58, 41]],
  [46, '四月鲜花', '文四月', 1, 530114, '彩云南路 1666 号', [95, 70]],
]

function order(device: Device, account: Account, [id, , receiver, site, area, street]: Seed, daysAgo: number): void {
  // A shop buys from a third of the goods: shop 40 takes products whose id leaves 1 when divided
  // by 3. There must be at least one such product, or the index below is NaN.
  const goods = firstGoods(device).filter((product) => product.id % 3 === id % 3)
  const rows = [0, 1, 2].map((at): CartRow => {
    const product = goods[(id * 7 + daysAgo * 5 + at * 11) % goods.length]!
    // Between 3 and 14 bundles, computed rather than drawn, so the orders come out alike each
    // time. For shop 40, 6 days ago, the row at 1 gives 51 % 12 = 3, hence 6 bundles.
    const quantity = 3 + ((id + daysAgo + at * 5) % 12)
    return { id: at, product_id: product.id, itemtype: 0, quantity, price: priceFor(account, product, quantity), product }
  })
  const address = { id: id * 1000, receiver, telphone: account.phone, address: street, type: 0, ...placeFields(area, street) }
  // A shop near the market gets free delivery. Others pay by their id: 43 would give 28 + 3 × 3.3
  // = 37.9.
  const purchase = {
    rows,
    address,
    at: now() - daysAgo * DAY,
    pickupsite: siteById(device, site),
    ...(isNearMarket(address)
      ? { freeFreight: true, logistics: '配送到店' }
      : { transportfee: 28 + (id % 5) * 3.3, logistics: '冷链专线' }),
  }
  // Orders more than two days old are finished, those of 0 to 2 days are only sent, so a site has
  // both past and current work. Even ids also leave a remark.
  createBigOrders(device, account, { ...purchase, remark: id % 2 ? undefined : '下午三点后来取，请放冷库' }).forEach(
    daysAgo > 2 ? finish : send,
  )
}

/**
 * Called for its effect; the true it returns is just a mark. It relies on running once per market,
 * since another run would place all these orders again.
 */
const seeded = marketSlice((device) => {
  for (const seed of seeds) {
    const [id, name, person] = seed
    const phone = String(13_800_000_000 + id)
    // Of the seeded shops, 40, 43 and 46 become members, which leaves both kinds of customer to
    // work with.
    const vip = id % 3 === 1 ? { vipflag: 10, vipflag_text: '银牌会员' } : {}
    const account = accountIn(device, {
      id,
      phone,
      password: '',
      person,
      role: '拼单点的顾客',
      user: { id, phone, name, code: String(880_000 + id), area: null, ...vip },
    })
    for (const daysAgo of seed[6]) order(device, account, seed, daysAgo)
  }
  return true
})

/** A large paid order of the signed-in user for a site, in lines of ten bundles; answers its id and day. */
steerings.largeSiteOrder = (device, { site, bundles }: { site: number; bundles: number }) => {
  const [product] = firstGoods(device)
  // Give bundles in tens: a length of 2.5 is cut to 2, so 25 bundles would become 20.
  const rows = Array.from({ length: bundles / 10 }, (_, id) => ({
    id,
    product_id: product!.id,
    itemtype: 0,
    quantity: 10,
    price: 9,
    product: product!,
  }))
  const [big] = createBigOrders(device, device.account!, { rows, pickupsite: siteById(device, site) })
  return { id: big!.id, date: big!.date.date }
}

/** The orders that stand, of everybody in the market and of the shops around the sites; the newest first. */
export function liveOrders(device: Device): MarketOrder[] {
  seeded(device)
  // Orders with a negative status do not stand and are left out here, and so in ordersAt too.
  return marketOrders(device).filter(({ big }) => big.status >= 0)
}

export const ordersAt = (device: Device, site: { id: number }): MarketOrder[] =>
  liveOrders(device).filter(({ big }) => big.pickupsite?.id === site.id)

/** Those from one day to another; an empty bound is open. */
export const between = (orders: MarketOrder[], first?: string | null, last?: string | null): MarketOrder[] =>
  orders.filter(({ big: { date } }) => (!first || date.date >= first) && (!last || date.date <= last))

/**
 * No orders give 0.
 */
export const bundlesIn = (orders: MarketOrder[]): number => orders.reduce((sum, { big }) => sum + big.bigorderquantity, 0)

/** The orders of each buyer. */
export function byBuyer(orders: MarketOrder[]): MarketOrder[][] {
  // A Map keeps the order in which keys were first set. With the newest orders first, the buyer
  // who ordered last leads, and his own orders stay newest first.
  const groups = new Map<number, MarketOrder[]>()
  for (const each of orders) groups.set(each.buyer.id, [...(groups.get(each.buyer.id) ?? []), each])
  return [...groups.values()]
}
