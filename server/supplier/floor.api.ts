/*
 * Plays the sorting floor: big orders whose lines are put into position, and the daily sign-in of
 * supplier members. The orders are generated by arithmetic from the market's first goods and then
 * changed in place when lines are seated. Each handler first passes worker, which admits suppliers
 * and staff; signing also passes memberFor, which decides for whom the caller may act.
 */
import { formatDate } from '../../src/services/format/time'
import type { ShelfOrder } from '../../src/types/supplier/floor.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice } from '../core/devices'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { accountById, everybody } from '../core/session'
import { firstGoods } from '../product/products'
import { attributeText, today } from './goods'

const ORDERS = 60

/** Most orders have a position of their own, some a part of one or a range; the last has none yet. */
function markOf(number: number): string {
  // Must come first: 60 is also a multiple of 10 and would otherwise get a range. Number 20
  // becomes 200~205, 14 becomes 14-2 and 15 stays 15.
  if (number === ORDERS) return ''
  if (number % 10 === 0) return `${number * 10}~${number * 10 + 5}`
  return number % 7 === 0 ? `${number}-2` : String(number)
}

/** The day's big orders on the sorting floor. */
const shelfOrders = marketSlice((device) => {
  const goods = firstGoods(device)
  return Array.from({ length: ORDERS }, (_, at) => {
    // One to three lines: order 1 has two, order 2 three and order 3 one.
    const items = Array.from({ length: 1 + ((at + 1) % 3) }, (_line, place) => {
      // The two strides spread the lines over the goods, and the remainder keeps the index inside
      // the list, which must not be empty.
      const product = goods[(at * 7 + place * 13) % goods.length]!
      const quantity = 5 * (1 + ((at + place) % 6))
      // `place` is at most 2, so ten times the order number plus it is unique across orders: order
      // 4 has 40 and 41. Orders 9, 21, 33, 45 and 57 start with all lines seated.
      return { id: (at + 1) * 10 + place, name: product.name, attr: attributeText(product), quantity, seat: at % 12 === 8 }
    })
    const total = items.reduce((sum, { quantity }) => sum + quantity, 0)
    return { id: at + 1, mark: markOf(at + 1), enable: at % 2 === 0, items, total } satisfies ShelfOrder
  })
})

function standsAt({ mark }: ShelfOrder, position: number): boolean {
  // 200~205 covers both ends and what lies between. For 14-2, parseInt stops at the dash, so
  // position 14 matches. An empty mark gives NaN, which fails both comparisons.
  const [from, to = from] = mark!.split('~').map((each) => parseInt(each, 10))
  return position >= from! && position <= to!
}

/** Suppliers and the platform's staff work on the floor. */
function worker(context: Context): Account {
  const account = signedIn(context)
  if (!account.user.supplier && !account.user.flag?.includes('[dkxd]')) throw new Refusal('您没有操作权限')
  return account
}

/** Sign-in and sign-out of each member and day. */
const signTimes = marketSlice(() => new Map<string, string[]>())
/**
 * The day is part of the key, so each member starts the next day without times.
 */
const dayOf = ({ id }: Account) => `${id} ${today()}`

/** The platform's staff sign for anybody, members for those of their own supplier. */
function memberFor(caller: Account, member: Account | undefined): Account {
  if (!member?.user.supplier) throw new Refusal('未找到供货商成员')
  // Applies to any caller with a supplier, even one who also has the staff flag; only callers
  // without a supplier sign for everybody.
  if (caller.user.supplier && caller.user.supplier.id !== member.user.supplier.id) throw new Refusal('不能为其他供货商签到')
  return member
}

handle({
  'sup/getBigOrderList': (request, context) => {
    worker(context)
    const { seat, search, keyword } = request
    // `search` wins over `keyword`. From a scanned code the closing digits count if they are the
    // whole text or follow a letter: A123 gives 123, while 14-2 gives nothing and is refused.
    const position = search || (keyword && /(?:^|[a-z])(\d+)$/i.exec(keyword)?.[1])
    if (keyword && !position) throw new Refusal('无法识别的货位码')
    // An order counts as seated only when all its lines are, so a half-finished one still appears
    // among the unseated.
    const orders = shelfOrders(context.device)
      .filter((order) => !position || standsAt(order, Number(position)))
      .filter(({ items }) => seat === 'all' || items.every((line) => line.seat) === (seat === 'seated'))
    return { ...paged(orders, request), date: today(), title: `扫码入位 ${today().slice(5)}` }
  },
  'sup/setOrderItemRecordData': ({ date, oiids }, context) => {
    worker(context)
    if (date !== today()) throw new Refusal('只能操作当天的订单')
    // Line ids are looked up across all orders. Unknown ones are skipped, and the answer names
    // only the lines that were found.
    const lines = shelfOrders(context.device).flatMap(({ items }) => items.filter(({ id }) => oiids.includes(id)))
    for (const line of lines) line.seat = true
    return { seat: lines.map(({ id }) => id) }
  },
  'sup/getSignData': ({ code }, context) => {
    const caller = worker(context)
    const member = memberFor(caller, code === 'none' ? caller : everybody(context.device).find(({ user }) => user.code === code))
    const { icon, name } = member.user
    const times = signTimes(context.device).get(dayOf(member)) ?? []
    return { user: { id: member.id, icon, name, code: member.user.code, openid: '' }, bindid: member.id, times }
  },
  'sup/saveScanRecord': ({ bindid, position }, context) => {
    const day = dayOf(memberFor(worker(context), accountById(context.device, bindid)))
    const times = signTimes(context.device).get(day) ?? []
    // Slot 0 holds the sign-in and slot 1 the sign-out, which needs a sign-in first. Any other
    // position counts as a sign-in, and signing again overwrites the earlier time.
    if (position === '片区签退' && !times[0]) throw new Refusal('请先签到')
    times[position === '片区签退' ? 1 : 0] = formatDate(new Date(now()), 'hh:mm')
    // Needed for the first time of a day, when the list was made here and is not in the map yet.
    signTimes(context.device).set(day, times)
    return { times }
  },
})
