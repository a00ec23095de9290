/*
 * Gathers the figures and small services of the user's own page: counts from other modules, the
 * daily sign-in, the app shortcuts and two payment services. The shortcuts and the credit flag
 * live in the extras slice, which handlers change in place so that later requests see the result.
 */
import type { UserApp } from '../../src/types/account/me.api'
import { now } from '../core/clock'
import { userSlice } from '../core/devices'
import { Answer, Refusal, signedIn, handle } from '../core/handlers'
import { unused } from '../coupons/coupons'
import { GROWTH_NAMES, growthOf } from '../membership/rewards'
import { movePoints } from '../points/points'
import { favourites } from '../product/favourites'
import { newsOf } from '../social/notices'
import { rebateMoney } from '../wallet/rebate-money'

const POINTS_A_DAY = 10

/** What a user has besides the own record. */
const extras = userSlice((account, { origin }) => {
  const app = (title: string, name: string, icon: string, fixed = false): UserApp => ({
    title,
    path: `uni://${name}/`,
    icon: `${origin}/icons/${icon}.webp`,
    fixed,
  })
  return {
    credit: false,
    userApps: account.hasPast ? [app('花艺课堂', 'academy', 'graduation-cap', true), app('花店记账本', 'ledger', 'notebook')] : [],
  }
})

handle({
  'user/getUserInfoOther': (_request, context) => {
    const account = signedIn(context)
    const { device } = context
    const { items } = favourites(device, account)
    const { userApps } = extras(device, account)
    // Coupons are summed by uccount, with 1 where it is missing: entries with 3 and none make 4.
    // agentlevel is the name that GROWTH_NAMES holds for the number in rlevel.
    return {
      product: items.filter(({ model }) => model === 'product').length,
      supplier: items.filter(({ model }) => model === 'supplier').length,
      coupon: unused(device, account).reduce((sum, { uccount = 1 }) => sum + uccount, 0),
      social: newsOf(device, account.id),
      rebatemoney: rebateMoney(device, account).money,
      userApps,
      rlevel: growthOf(device, account),
      agentlevel: GROWTH_NAMES[growthOf(device, account)],
      allpickagent: !!account.user.flag?.includes('[zone]'),
      pickagent: !!account.user.pickupsite?.id,
    }
  },
  'user/daySign': (_request, context) => {
    const { user } = signedIn(context)
    if (user.signed?.id) throw new Refusal('今天已经签到过了')
    // The points move before the day is marked as signed, so if that throws the user can try
    // again.
    movePoints(context.device, signedIn(context), POINTS_A_DAY, '每日签到')
    return (user.signed = { id: now(), score: POINTS_A_DAY })
  },
  'user/removeUserApp': ({ path }, context) => {
    const own = extras(context.device, signedIn(context))
    const app = own.userApps.find((each) => each.path === path)
    // An unknown path and a fixed app get the same refusal.
    if (!app || app.fixed) throw new Refusal('该应用不能移除')
    own.userApps = own.userApps.filter((each) => each !== app)
    return {}
  },
  'pay/getAliWSDInfo': (_request, context) => {
    signedIn(context)
    return { uacc: '', register: '/h5/rules' }
  },
  'pay/getDXMInfo': ({ update }, context) => {
    const own = extras(context.device, signedIn(context))
    // Once an update has set the flag it stays set, and later requests without update still get
    // the url. Before that the answer is empty.
    own.credit ||= !!update
    return own.credit ? { url: '/h5/rules' } : new Answer({})
  },
})
