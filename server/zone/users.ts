/*
 * Builds the customers of a zone out of its orders and decides which of them pass a filter. Nobody
 * is listed without an order: zoneUsers groups the agent's orders by buyer, merges in the staff's
 * notes and derives the habit from count and idle time. The request handlers then narrow that list
 * with fits or draw the area ids from it.
 */
import type { TimeValue } from '../../src/types/account/user'
import type { ZoneFilter, ZoneUser } from '../../src/types/zone/office.api'
import { now } from '../core/clock'
import { userSlice } from '../core/devices'
import { DAY, timeValue, type Context } from '../core/handlers'
import { dictionary } from '../product/catalogue/dictionary'
import { avatarOf } from '../sites/avatars'
import { byBuyer } from '../sites/customers'
import { covers } from './rules'
import { agentsOrders, inPeriod } from './zone-orders'

export const userworks = dictionary(['userwork']).userwork!

/** What the zone's staff keep on a user. */
export const userNotes = userSlice(({ id }) => ({
  work: id % 5 ? (id % 4) + 1 : null,
  servicenote: id % 4 ? '' : '周二、周五固定要货\n玫瑰只要 A 级',
}))

type KnownUser = ZoneUser & { created: TimeValue; area: number; habit: string }

/**
 * Idle time is tested before the number of orders, so a single order 40 days ago gives leave30 and
 * not new. Exactly 30 days is not yet a loss.
 */
function habitOf(orders: number, idleDays: number) {
  if (idleDays > 60) return { habit: 'leave60', stage: 3000, stage_text: '已流失' }
  if (idleDays > 30) return { habit: 'leave30', stage: 1000, stage_text: '待回访' }
  return orders > 1 ? { habit: 'normal', stage: 2000, stage_text: '正常下单' } : { habit: 'new', stage: 0, stage_text: '新客户' }
}

/** Who has ordered in the zone; a user counts as registered since his first order. */
export const zoneUsers = (context: Context): KnownUser[] =>
  byBuyer(agentsOrders(context)).map((orders) => {
    // The orders come newest first, so this one gives the last time and the area, and the last in
    // the list gives the created date.
    const { buyer, big } = orders[0]!
    const { id, phone, user } = buyer
    const notes = userNotes(context.device, buyer)
    return {
      id,
      phone,
      icon: avatarOf(context.origin, id),
      showname: user.name ?? '',
      vipflag: user.vipflag ?? 0,
      vipflag_text: user.vipflag_text || '普通用户',
      bigcount: orders.length,
      created: timeValue(orders.at(-1)!.big.date.timestamp * 1000),
      lasttime: big.date,
      ...notes,
      work_text: userworks.find((work) => work.id === notes.work)?.value ?? '',
      area: Number(big.addr!.area!.id),
      area_text: big.addr!.areanames?.split(' ').slice(1).join(''),
      ...habitOf(orders.length, (now() - big.date.timestamp * 1000) / DAY),
    }
  })

export function fits(user: KnownUser, filter: ZoneFilter): boolean {
  // Blanks, zeros and words drop out: "12,,0" becomes [12]. An empty list lets every area pass.
  const areas = String(filter.areas ?? '')
    .split(',')
    .map(Number)
    .filter(Boolean)
  // The values are compared as text. "0" is a filled string and so asks for users without VIP,
  // while an empty one switches the condition off. "none" finds users whose work is null.
  const { vip, habit, work } = filter
  return (
    inPeriod(user.created.date, filter) &&
    (!areas.length || covers(areas, user.area)) &&
    (!vip || !!user.vipflag === (vip === '1')) &&
    (!habit || String(habit).split('|').includes(user.habit)) &&
    (!work || String(user.work ?? 'none') === work)
  )
}

export const areasOf = (users: KnownUser[]): number[] => [...new Set(users.map(({ area }) => area))]
