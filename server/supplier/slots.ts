/*
 * Keeps the orders for advertising slots and works out the queue, state and views from them. An
 * order is for one day's show, and its day is the local midnight that starts it; days are compared
 * by exact equality, so they must come from midnight. slotOrders holds the orders of different
 * suppliers in one list, which the slot handlers add to and change in place. The state is not
 * stored: stateOf derives it from day, reached and the clock.
 */
import type { Product, Supplier } from '../../src/types/product/product'
import type { AdPosition, AdPositionOrder } from '../../src/types/supplier/slots.api'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { DAY, timeValue } from '../core/handlers'
import { suppliers } from '../product/catalogue/sellers'
import { goodsOf, sellerView } from './goods'

export const slots = [
  { id: 1, name: '首页推荐位一', aims: 50, deposit: 500 },
  { id: 2, name: '首页推荐位二', aims: 30, deposit: 300 },
  { id: 3, name: '首页推荐位三', aims: 20, deposit: 200 },
  { id: 4, name: '首页横幅', aims: 80, deposit: 800 },
  { id: 5, name: '新品专区', aims: 20, deposit: 150 },
  { id: 6, name: '特价专区', aims: 10, deposit: 100 },
]
type Slot = (typeof slots)[number]

export interface SlotOrder {
  id: number
  slot: Slot
  product: Product
  aims: number
  jumped: boolean
  raised: boolean
  paidAt: number
  /** midnight before its show */
  day: number
  /** orders reached; none for a product whose turn never came */
  reached?: number
}

const HOUR = 3_600_000
const midnight = (days: number) => new Date(now() + days * DAY).setHours(0, 0, 0, 0)

/** Today's purchases are for tomorrow's show. */
export const nextShow = () => midnight(1)
/**
 * Buying closes a minute before the show day begins, at 23:59.
 */
export const buyingWindow = () => ({ buystart: timeValue(midnight(0)), buyend: timeValue(nextShow() - 60_000) })
const beginOf = (day: number) => day + 8 * HOUR
export const showWindow = (day: number) => ({ starttime: timeValue(beginOf(day)), endtime: timeValue(day + 20 * HOUR) })

/** Each supplier has a few days behind it, and stands in one queue for tomorrow. */
export const slotOrders = marketSlice((device) => {
  const orders: SlotOrder[] = []
  for (const [at, supplier] of suppliers.entries()) {
    const goods = goodsOf(device, supplier)
    // An entry's place in this list also picks the product, so a supplier needs at least five
    // goods. The entry five days back has no share and becomes an expired order; the one for
    // tomorrow is still queued.
    const past: [slot: number, days: number, share?: number][] = [[4, -5], [1, -3, 0.4], [at % 3, -1, 1.2], [2, 0, 0.6], [(at + 1) % 2, 1]] // prettier-ignore
    for (const [place, [index, days, share]] of past.entries()) {
      const slot = slots[index]!
      const aims = slot.aims + at * 5
      // Payment falls at five past midnight on the day before the show; for tomorrow's order that
      // may still lie ahead, hence the cap at a minute ago. A share of 0.6 on a target of 30 gives
      // 18 reached.
      orders.push({
        id: orders.length + 1,
        slot,
        product: goods[place]!,
        aims,
        jumped: false,
        raised: false,

        paidAt: Math.min(now() - 60_000, midnight(days - 1) + HOUR / 12),
        day: midnight(days),
        reached: share && Math.round(aims * share),
      })
    }
  }
  return orders
})

export const ordersOf = (device: Device, supplier: Supplier): SlotOrder[] =>
  slotOrders(device).filter(({ product }) => product.supplier?.id === supplier.id)

const isReached = ({ reached = 0, aims }: SlotOrder) => reached >= aims

/** Who reached a slot's target yesterday may jump its queue today. */
export const mayJump = (device: Device, supplier: Supplier, slot: Slot): boolean =>
  ordersOf(device, supplier).some((order) => order.slot === slot && order.day === midnight(-1) && isReached(order))

/**
 * Jumpers stand first, then higher targets; the sort is stable, so equal targets keep the order of
 * purchase. filter has made a new array, so sorting leaves the shared list alone.
 */
const queueOf = (device: Device, slot: Slot, day: number) =>
  slotOrders(device)
    .filter((order) => order.slot === slot && order.day === day)
    .sort((a, b) => Number(b.jumped) - Number(a.jumped) || b.aims - a.aims)

export function slotView(device: Device, supplier: Supplier, slot: Slot, day = nextShow()): AdPosition {
  const buyerrecords = queueOf(device, slot, day).map(({ id, aims, jumped, product }) => ({
    id,
    aims,
    topright: Number(jumped),
    product: { name: product.name, firstimg: product.images?.split(';')[0] },
  }))
  // The right to jump is judged from the present clock, whatever day is asked for.
  return { ...slot, ...showWindow(day), right: mayJump(device, supplier, slot), buyerrecords, buyerrecordscount: buyerrecords.length }
}

const STATE_TEXTS = { confirm: '排队中', saling: '上架中', saled: '已下架', expire: '已过期' }

export function stateOf({ day, reached }: SlotOrder): keyof typeof STATE_TEXTS {
  // Tested before the check for today, so a show stays "confirm" until eight in the morning of its
  // own day.
  if (beginOf(day) > now()) return 'confirm'
  if (day === midnight(0)) return 'saling'
  return reached === undefined ? 'expire' : 'saled'
}

export const isChangeable = (order: SlotOrder): boolean => stateOf(order) === 'confirm' && !order.raised

export function orderView(device: Device, order: SlotOrder): AdPositionOrder {
  const { id, slot, product, aims, day } = order
  // Before the show starts the count is hidden even if one is stored, so progress reads as 0 and
  // the start as null.
  const reached = stateOf(order) === 'confirm' ? undefined : order.reached
  const { starttime } = showWindow(day)
  // finishedrate is rounded down and may pass 100: 60 reached of 50 gives 120. buyordering counts
  // from 1.
  return {
    id,
    name: slot.name,
    aims,
    totaldeposit: slot.deposit,
    starttime,
    finalpaid: timeValue(order.paidAt),
    product: sellerView(device, product),
    position: slotView(device, product.supplier!, slot, day),
    status_text: STATE_TEXTS[stateOf(order)],
    depositfunded: isReached({ ...order, reached }) || stateOf(order) === 'expire',
    finishedaims: reached ?? 0,
    finishedrate: Math.floor((100 * (reached ?? 0)) / aims),
    showstarttime: reached === undefined ? null : starttime,
    salingtime: reached === undefined ? '--' : '08:00',
    buyordering: queueOf(device, slot, day).indexOf(order) + 1,
    changeable: isChangeable(order),
  }
}
