/*
 * Runs the conversations about what a quality inspection found on an order. Reading and writing
 * both pass through orderFor, which decides who may see the order, and then through threadOf,
 * which makes the thread with the inspector's findings at its first use. add appends an entry and
 * tells the buyer when somebody else wrote it. The steering at the end finds such an order and can
 * close its thread.
 */
import { formatDate } from '../../src/services/format/time'
import { FEEDBACK_FINISHED, type Feedback, type FeedbackEntry } from '../../src/types/messages/message.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { handle, Refusal, signedIn, type Context } from '../core/handlers'
import { steerings } from '../core/steer'
import { marketOrders, type MarketOrder } from '../orders/market-orders'
import type { StoredBigOrder } from '../orders/stored-order'
import { isZoneAgent, zoneOrders } from '../zone/zone-orders'
import { tellUser } from './inbox'

const HOUR = 3_600_000
/**
 * Held for the whole market by order id, not for each user, so that the buyer and the staff write
 * in the same thread.
 */
const threads = marketSlice(() => new Map<number, Feedback>())
const timeText = (at: number) => formatDate(new Date(at), 'MM-dd hh:mm')

/** What the inspector has found. */
function inspection({ bigordernum, bigordermark, date, orders }: StoredBigOrder, origin: string): Feedback {
  // Takes for granted that the first order has an item; the findings speak of that item alone.
  const item = orders[0]!.items[0]!
  const found: [FeedbackEntry['type'], string][] = [
    ['text', `您好，质检时发现「${item.name}」有两扎外瓣轻微压伤，已请供货商换货，请您看看换来的花。`],
    ['image', item.image!],
    ['video', `${origin}/videos/${item.pid}.webm`],
  ]
  // The findings are dated one hour after the order, whose timestamp is in seconds.
  const time = timeText(date.timestamp * 1000 + HOUR)
  return {
    status: 0,
    bigorder_detail: { bigordernum, bigordermark: bigordermark || 'A-12', is_major_check: true },
    wrappedchat: found.map(([type, content]) => ({ uid: 'x1', type, content, time, user: { name: '质检员小李', phone: '4000000000' } })),
  }
}

function threadOf(device: Device, big: StoredBigOrder): Feedback {
  // Made only once, since making it again would drop the entries added so far. Callers get the
  // stored object and change it in place.
  if (!threads(device).has(big.id)) threads(device).set(big.id, inspection(big, device.origin))
  return threads(device).get(big.id)!
}

const isStaff = ({ user }: Account) => !!user.flag?.includes('[kfp]')

/** An order with feedback, for its buyer, the keeper of its site, the agent of its zone and the staff. */
function orderFor(context: Context, id: unknown): MarketOrder {
  const account = signedIn(context)
  // The id may come as text. An order without feedback is treated like an unknown one and ends in
  // the same refusal.
  const isIt = ({ big }: MarketOrder) => big.id === Number(id) && !!big.feedback
  // Without the test for a site, an order that has none would break the comparison after it.
  const mayRead = ({ buyer, big }: MarketOrder) =>
    buyer.id === account.id || isStaff(account) || (!!big.pickupsite && big.pickupsite.id === account.user.pickupsite?.id)
  // The orders of the zone are searched only for an agent, and only when the first search has
  // found nothing.
  const order =
    marketOrders(context.device).filter(mayRead).find(isIt) ?? (isZoneAgent(account) ? zoneOrders(context.device).find(isIt) : undefined)
  if (!order) throw new Refusal('该订单没有质检反馈')
  return order
}

function add(context: Context, id: unknown, type: FeedbackEntry['type'], content: string): FeedbackEntry {
  const account = signedIn(context)
  const { buyer, big } = orderFor(context, id)
  // Comes after orderFor, so that a refused user does not cause a thread to be made.
  const thread = threadOf(context.device, big)
  if (thread.status === FEEDBACK_FINISHED) throw new Refusal('该反馈已完成')
  // Text of spaces alone is refused like missing text, but what is accepted is stored untrimmed.
  if (!content?.trim()) throw new Refusal('请输入内容')
  const { name, phone, icon } = account.user
  // The letter tells the sides apart: staff account 7 writes as x7, but as u7 on an order of its
  // own. Keepers and agents who are not staff write with u as well.
  const uid = `${isStaff(account) && account.id !== buyer.id ? 'x' : 'u'}${account.id}`
  const entry = { uid, type, content, time: timeText(now()), user: { name, phone, icon: icon ?? undefined } }
  thread.wrappedchat.push(entry)
  // Buyers get no message about their own entries.
  if (account.id !== buyer.id)
    tellUser(context.device, buyer, {
      title: '质检反馈有新回复',
      content: `${name}回复了订单 ${big.bigordernum} 的质检反馈。`,
      link: `/pages/message/chat?bigorder_id=${big.id}`,
    })
  return entry
}

handle({
  'user/getBigOrderFeedback': ({ bigorder_id }, context) => threadOf(context.device, orderFor(context, bigorder_id).big),
  'user/sendBigOrderFeedback': ({ bigorder_id, msg }, context) => add(context, bigorder_id, 'text', msg),
  'new/sendBigOrderFeedback': ({ bigorder_id, msg, msg_type }, context) =>
    add(context, bigorder_id, msg_type === 'video' ? 'video' : 'image', msg),
})

Object.assign(steerings, {
  /** the id of an order of the signed-in user that has feedback; with "finished" that takes no more entries */
  feedbackOrder: (device: Device, state?: 'finished') => {
    // Expects a signed-in user with such an order; without one the destructuring throws.
    const { big } = marketOrders(device).find(({ buyer, big }) => buyer.id === device.account?.id && big.feedback)!
    // Closing goes through threadOf, so it also works on a thread that nobody has opened yet; add
    // then refuses further entries.
    if (state) threadOf(device, big).status = FEEDBACK_FINISHED
    return big.id
  },
})
