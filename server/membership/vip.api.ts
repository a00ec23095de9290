/*
 * Reports a user's membership with its spending and savings, and grants or extends it when a
 * payment of the kind viplevel comes in. The two information handlers share membership, which adds
 * the user's orders to the starting figures in before. The payment callback first makes its
 * checks, then fixes the state that depends on the buyer's old status, and only then changes the
 * user and rewards the inviter.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { VipPayData } from '../../src/types/membership/vip.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { DAY, Refusal, handle, signedIn, timeValue, type Context } from '../core/handlers'
import { keptGoods, keptValue, linesOf } from '../orders/bundles'
import { bigOrdersOf } from '../orders/orders'
import type { StoredItem } from '../orders/stored-order'
import { onPaid } from '../pay/pay-orders'
import { products, repriceList, savedByVip } from '../product/products'
import { rebateLog } from '../wallet/rebate-money'
import { book, GROWTH_NAMES, growthOf, invitationId, inviteFigures, inviterOf, rewards } from './rewards'
import { extras, levelName, plans, rightsAt, thresholds } from './terms'

/**
 * Booked for each new member won, and also multiplied by the count of won members for
 * invitedmoney, so three members show as 300.
 */
const INVITE_REWARD = 100

/** What the members that the market begins with had bought and saved before its orders. */
const before = userSlice(({ user }) => (user.vipflag ? { bought: 9860, saved: 6428.5 } : { bought: 0, saved: 0 }))

/**
 * Reading can write: a member without an end date gets one 212 days ahead, which is stored and
 * returned from then on. Others have no end.
 */
const endOf = ({ user }: Account) => (user.vipflag ? (user.vipend ??= timeValue(now() + 212 * DAY)) : undefined)

/** Refunded goods have saved nothing. */
function savedOn(device: Device, item: StoredItem): number {
  const product = products(device).get(item.pid)
  // The saving shrinks with the share of the price that was kept: 20 saved on goods of 100, of
  // which 75 are kept, counts as 15. The 1 avoids a division by zero, and a product no longer in
  // the list counts as no saving.
  return product ? multiplyMoney(savedByVip({ ...item, product }), keptValue(item) / (item.sumprice || 1)) : 0
}

function membership({ device, origin }: Context, account: Account) {
  const month = timeValue(now()).date.slice(0, 7)
  // Orders with a negative status count neither as bought nor as saved.
  const orders = bigOrdersOf(device, account).filter(({ status }) => status >= 0)
  // Purchases count for the current month only, savings over all remaining orders.
  const bought = orders.filter(({ date }) => date.date.startsWith(month)).map(keptGoods)
  const saved = orders.flatMap(linesOf).map(({ item }) => savedOn(device, item))
  const earlier = before(device, account)
  return {
    name: account.user.name,
    vipflag: account.user.vipflag ?? 0,
    vipend: endOf(account),
    monthsumproductfee: addMoney(earlier.bought, ...bought),
    user_vip_save_money: earlier.saved && addMoney(earlier.saved, ...saved),
    user_vip_rights: rightsAt(origin),
    user_vip_prices: plans,
  }
}

handle({
  'user/getUserNewInfo': (_request, context) => {
    const account = signedIn(context)
    return { ...membership(context, account), ...inviteFigures(context.device, account), usericon: account.user.icon, consum: thresholds }
  },
  'user/getUservipInfo': ({ rebateuid }, context) => {
    const account = signedIn(context)
    const { refvipcount } = inviteFigures(context.device, account)
    const { icon, istest, vipflag } = account.user
    const own = membership(context, account)
    // The shared fields come first so that the shorter list of rights, without those of level vn,
    // replaces the full one. In viplevels the thresholds are turned round: 3000 leads to VIP1.
    return {
      ...own,
      user_vip_rights: own.user_vip_rights.filter(({ level }) => level !== 'vn'),
      icon,
      istest,
      vipflag_text: levelName(vipflag),
      vip_relationship: extras,
      uid: account.id,
      ruid: invitationId(account),

      invited: refvipcount > 0,
      invitedmoney: refvipcount * INVITE_REWARD,
      shareicon: `${context.origin}/pictures/rose-champagne.webp`,
      invitername: rebateuid ? inviterOf(context.device, rebateuid)?.user.name : undefined,
      viplevels: Object.fromEntries(Object.entries(thresholds).map(([name, spend]) => [spend, name])),
    }
  },
  // nobody counts visits here
  'rbt/updateBrowse': () => ({}),
  'rbt/getRebateInfos': (_request, context) => {
    const account = signedIn(context)
    const level = growthOf(context.device, account)
    return {
      ...inviteFigures(context.device, account),
      level,
      level_text: GROWTH_NAMES[level],
      uid: account.id,
      ruid: invitationId(account),
      level_info: ['注册即可邀请好友，享交易返利', '开通VIP即可获得', '成功邀请 3 位VIP即可获得', '成功邀请 10 位VIP即可获得'],
      usertitle: `${account.user.name}邀您来产地直采鲜花`,
      icon: `${context.origin}/pictures/rose-champagne.webp`,
    }
  },
})

onPaid('viplevel', ({ device }, { account, data, money, fromWallet }) => {
  const { rawvipmoney, invitecode, rebateuid } = data as VipPayData
  // The price must equal both what the client names and what was really paid, wallet included: 300
  // and 65 from the wallet buy the plan for 365.
  const plan = plans.find(({ price }) => price === Number(rawvipmoney) && price === addMoney(money, fromWallet))
  if (!plan) throw new Refusal('套餐价格已变化，请重新选择')
  // Looked up before the flag is set below: only members are found, so first-time buyers cannot be
  // their own inviter. A typed code goes before the rebateuid.
  const inviter = inviterOf(device, invitecode || rebateuid)
  // An unknown code stops the purchase before anything has changed, while an unknown rebateuid
  // only means that nobody is rewarded.
  if (invitecode && !inviter) throw new Refusal('邀请码不存在')

  // what is made at first use is made now, while the buyer is no member yet
  for (const state of [before, rewards, rebateLog]) state(device, account)
  const { user } = account
  // Has to be read before the flag is set, or nobody would count as new.
  const isNew = !user.vipflag
  // A running membership is extended from its end, not from today: 30 days left and a plan of 365
  // make 395. The timestamp is in seconds, now() in milliseconds.
  const start = Math.max(now(), (endOf(account)?.timestamp ?? 0) * 1000)
  // Keeps the flag of an existing member, so a renewal does not lower the level.
  user.vipflag ||= 1
  Object.assign(user, { vipflag_text: levelName(user.vipflag), vipend: timeValue(start + plan.days! * DAY) })
  repriceList(device, account)
  // A renewal brings the inviter nothing, so one friend is neither listed nor rewarded twice.
  if (!isNew || !inviter) return
  const { name, icon, code, vipflag, vipflag_text, vipend } = user
  // These are copies from the moment of joining; later changes to the buyer's user do not reach
  // this entry.
  rewards(device, inviter).friends.unshift({ id: account.id, name, icon, code, vipflag, vipflag_text, vipend, invitercount: 0 })
  book(device, inviter, 'trade', INVITE_REWARD, `邀请${name}开通VIP`)
})
