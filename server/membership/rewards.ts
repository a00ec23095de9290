/*
 * Keeps what each user's invitations have brought and derives the figures shown elsewhere. The
 * state is made at the first call of rewards, filled for a member and empty for others, and stays
 * as it was made until something is added. logOf picks one of two money logs, book adds to it, and
 * the sums, counts and growth level are worked out anew from the stored lists at each call.
 */
import { addMoney } from '../../src/services/format/money'
import type { UserCoupon } from '../../src/types/coupons/coupon'
import type { InvitedUser, RebateKind, RewardEntry } from '../../src/types/membership/rewards.api'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { daysAgo } from '../core/handlers'
import { everybody } from '../core/session'
import { rebateLog } from '../wallet/rebate-money'
import { levelName } from './terms'

const FIRST_INVITATION = 5000
/**
 * Account 7 has the invitation id 5007. inviterOf compares ids made this way, so both directions
 * follow this one line.
 */
export const invitationId = ({ id }: Account): number => FIRST_INVITATION + id

/** Who stands behind an invitation id, or behind a code: the member number. */
export const inviterOf = (device: Device, key: unknown): Account | undefined =>
  everybody(device).find((each) => !!each.user.vipflag && (invitationId(each) === Number(key) || each.user.code === key))

export interface Friend extends InvitedUser {
  /**
   * Starts at 600 for the friends made here; a friend who joins by buying a membership brings the
   * account id.
   */
  id: number
  /**
   * Zero for no member; otherwise the tens give the level, as levelName reads it.
   */
  vipflag: number
}

const SHOPS = ['花间小筑', '一朵花艺工作室', '木槿花店', '拾光花礼（万象城旗舰店）', '南屏街鲜花', '初见花坊']

/** What a member's invitations have brought. Members have been inviting for a while; others begin with nothing. */
export const rewards = userSlice(({ user }, { origin }) => {
  const shops = user.vipflag ? SHOPS : []
  return {
    friends: shops.map((name, at): Friend => {
      // One flag for each entry of SHOPS, in the same order, so the two lists must grow together.
      // Three of the six are members, which puts a new member's growth level at 2.
      const vipflag = [10, 0, 1, 20, 0, 0][at]!
      const icon = `${origin}/pictures/${['rose-pink', 'tulip-yellow', 'hydrangea-blue'][at % 3]}.webp`
      // The negative count puts the end of a membership ahead, by 90 days for the first friend and
      // 170 for the third.
      const membership = { vipflag, vipflag_text: levelName(vipflag), vipend: vipflag ? daysAgo(-90 - at * 40) : null }
      return { id: 600 + at, name, icon, code: String(880_600 + at), invitercount: (at * 3) % 5, ...membership }
    }),
    tradeLog: shops.map((name, at): RewardEntry => ({
      reason: `好友${name}下单返利`,
      money: (126 + at * 47) / 10,
      created: daysAgo(1 + at * at * 1.5),
    })),
    coupons: shops.slice(0, 3).map((_name, at): UserCoupon => ({
      id: 9000 + at,
      name: '好友下单返券',
      promotionvalue: 10 + at * 5,
      minconsume: 200 + at * 100,
      created: daysAgo(1 + at * 4),
      start: daysAgo(1 + at * 4),
      end: daysAgo(at * 4 - 29),
    })),
  }
})

/** VIP rebates are the money that orders can be paid with. */
export const logOf = (device: Device, account: Account, kind: RebateKind): RewardEntry[] =>
  kind === 'trade' ? rebateLog(device, account) : rewards(device, account).tradeLog

export function book(device: Device, account: Account, kind: RebateKind, money: number, reason: string): void {
  const entry = { rtype_text: money < 0 ? '转为余额' : '邀请奖励', reason, money, created: daysAgo(0) }
  // This relies on logOf handing out the stored list itself; with a copy the entry would be lost.
  logOf(device, account, kind).unshift(entry)
}

/**
 * Transfers count as negative here, so this is what remains, whereas earned ignores them.
 */
export const sumOf = (log: RewardEntry[]): number => addMoney(...log.map(({ money }) => money))
export const earned = (log: RewardEntry[]): number => sumOf(log.filter(({ money }) => Number(money) > 0))

export function inviteFigures(device: Device, account: Account) {
  const { friends } = rewards(device, account)
  return {
    summoney: earned(logOf(device, account, 'trade')),
    refcount: friends.length,
    refvipcount: friends.filter(({ vipflag }) => vipflag).length,
  }
}

/**
 * Indexed by the result of growthOf, 0 to 3.
 */
export const GROWTH_NAMES = ['普通会员', 'VIP', '银牌VIP', '金牌VIP']

/** The growth level follows the number of members that a member has won. */
export function growthOf(device: Device, account: Account): number {
  const { refvipcount } = inviteFigures(device, account)
  // A member with 0 to 2 won members has level 1, with 3 to 9 level 2, from 10 on level 3.
  return !account.user.vipflag ? 0 : refvipcount >= 10 ? 3 : refvipcount >= 3 ? 2 : 1
}
