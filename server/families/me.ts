/*
 * Answers what the signed-in user sees of their own account: counts and money, the daily bonus,
 * the list of apps and two pay requests. The counts are worked out on each request from the state
 * of other modules, whereas the apps and the credit mark live in the extras slice. The daily bonus
 * is written straight into the user's record.
 */
import type { UserApp } from '../../src/types/api/me'
import { unused } from '../coupons'
import { favourites } from '../favourites'
import { Answer, Refusal, signedIn, type Family } from '../family'
import { rebateMoney } from '../rebate-money'
import { userSlice } from '../world'

const POINTS_A_DAY = 10

/** What a user has besides the own record. */
const extras = userSlice((account, { origin }) => {
  const app = (title: string, name: string, icon: string, fixed = false): UserApp => ({ title, path: `uni://${name}/`, icon: `${origin}/icons/${icon}.webp`, fixed })
  return {
    credit: false,
    userApps: account.user.area ? [app('花艺课堂', 'academy', 'graduation-cap', true), app('花店记账本', 'ledger', 'notebook')] : [],
  }
})

export const me: Family = {
  'user/getUserInfoOther': (_request, context) => {
    const account = signedIn(context)
    const { world } = context
    const { items } = favourites(world, account)
    const { userApps } = extras(world, account)
    // Coupons are summed by uccount, not by entry: one entry with 3 and one without the field make
    // 4.
    return {
      product: items.filter(({ model }) => model === 'product').length,
      supplier: items.filter(({ model }) => model === 'supplier').length,
      coupon: unused(world, account).reduce((sum, { uccount = 1 }) => sum + uccount, 0),
      social: account.user.area ? 2 : 0,
      rebatemoney: rebateMoney(world, account).money,
      userApps,
      allpickagent: !!account.user.flag?.includes('[zone]'),
      pickagent: !!account.user.pickupsite?.id,
    }
  },
  'user/daySign': (_request, context) => {
    const { user } = signedIn(context)
    if (user.signed?.id) throw new Refusal('今天已经签到过了')
    // A user without a score starts from 0 and has 10 after the first bonus.
    user.score = (user.score ?? 0) + POINTS_A_DAY
    // The record answered here is also the mark that makes the check above refuse a second call.
    return (user.signed = { id: Date.now(), score: POINTS_A_DAY })
  },
  'user/removeUserApp': ({ path }, context) => {
    const own = extras(context.world, signedIn(context))
    const app = own.userApps.find((each) => each.path === path)
    // A path that is not in the list gets the same refusal as a fixed app.
    if (!app || app.fixed) throw new Refusal('该应用不能移除')
    own.userApps = own.userApps.filter((each) => each !== app)
    return {}
  },
  'pay/getAliWSDInfo': (_request, context) => {
    signedIn(context)
    return { uacc: '', register: '/h5/rules' }
  },
  'pay/getDXMInfo': ({ update }, context) => {
    const own = extras(context.world, signedIn(context))
    // Once set, the mark stays: later requests without update still get the url.
    own.credit ||= !!update
    return own.credit ? { url: '/h5/rules' } : new Answer({})
  },
}
