/*
 * Answers the requests about invitations: the friends won, the coupons and rebate money they
 * brought, and the transfer of that money to the balance. The handlers take the signed-in user's
 * state through own and ownLog, narrow it with ofMonth and add it up with earned or sumOf. Lists
 * go out in pages, while the totals beside them cover all rows. A transfer is written twice, as a
 * negative log entry and as a movement in the wallet.
 */
import { addMoney } from '../../src/services/format/money'
import type { TimeValue } from '../../src/types/account/user'
import type { UserCoupon } from '../../src/types/coupons/coupon'
import type { RebateKind, VipInvitee } from '../../src/types/membership/rewards.api'
import { Refusal, handle, paged, signedIn, type Context } from '../core/handlers'
import { moveMoney } from '../wallet/wallet'
import { book, earned, invitationId, logOf, rewards, sumOf, type Friend } from './rewards'

const own = (context: Context) => rewards(context.device, signedIn(context))
const ownLog = (context: Context, kind: RebateKind) => logOf(context.device, signedIn(context), kind)

/**
 * The month is compared as a prefix of the date text. Without one the prefix is empty and every
 * dated row stays; rows without a date drop out either way.
 */
const ofMonth = <T extends { created?: TimeValue | null }>(rows: T[], month = '') =>
  rows.filter(({ created }) => created?.date.startsWith(month))
const valueOf = (coupons: UserCoupon[]) => addMoney(...coupons.map(({ promotionvalue }) => promotionvalue))
/**
 * Here vipflag carries the level's name instead of the number, and stays 0 for a friend who is no
 * member.
 */
const asInvitee = (friend: Friend): VipInvitee => ({
  id: friend.id,
  inviteruser: { ...friend, vipflag: friend.vipflag && friend.vipflag_text },
})

handle({
  'rbt/getVipInviteSetting': (_request, context) => {
    const account = signedIn(context)
    const { friends, coupons } = own(context)
    const log = ownLog(context, 'trade')
    // New entries and friends are put at the front of their lists, so the first ten include the
    // latest.
    return {
      uid: account.id,
      ruid: invitationId(account),
      smoney: earned(log),
      cpvalue: valueOf(coupons),
      rreffercount: friends.length,
      mlog: log.slice(0, 10),
      usercoupon: coupons,
      rreffer: friends.slice(0, 10).map(asInvitee),
    }
  },
  'rbt/getVipInviteDetail': (request, context) => {
    const { tag, subtag, selectdate, q__invitee__user__vipflag__gt: members, q__invitee__user__vipflag: others } = request
    const { friends, coupons } = own(context)
    if (tag === 'inviter') {
      if (subtag === 'userinviter') return paged(friends, request)
      // Both filters are tested only for truth: the first drops friends who are no members, the
      // second drops members, and with neither everybody stays.
      return paged(friends.filter(({ vipflag }) => (vipflag ? !others : !members)).map(asInvitee), request)
    }
    if (tag === 'usercoupon') {
      const month = ofMonth(coupons, selectdate)
      return { ...paged(month, request), cpvalue: valueOf(coupons), monthmoney: valueOf(month) }
    }
    const log = ownLog(context, tag)
    const month = ofMonth(log, selectdate)
    // After entries of 100 and -30, smoney is 100, all that ever came in, and rumoney is 70, what
    // can still be transferred.
    return { ...paged(month, request), smoney: earned(log), monthmoney: earned(month), rumoney: sumOf(log) }
  },
  'user/checkTranseRebateMoney': ({ tag }, context) => {
    if (sumOf(ownLog(context, tag)) <= 0) throw new Refusal('暂无可转为余额的返利金')
    return true
  },
  'user/transeRebateMoney': ({ tag, money }, context) => {
    const account = signedIn(context)
    // Written as a negation so that NaN and a missing amount are refused too; money <= 0 would let
    // them through.
    if (!(money > 0) || addMoney(money) !== money) throw new Refusal('金额不正确')
    if (money > sumOf(ownLog(context, tag))) throw new Refusal('返利金不足')
    // The check above and this entry run without an await between them, so no other request can
    // use the same money in the meantime. The negative amount lowers the sum that the next check
    // sees.
    book(context.device, account, tag, -money, '返利金转为余额')
    moveMoney(context.device, account, money, '返利金转入')
    return true
  },

  'user/getPromoteSetting': (_request, context) => {
    const { id, user } = signedIn(context)
    return {
      puser: { id, icon: user.icon, showname: user.name },
      promotebg: `${context.origin}/pictures/carnation-pink.webp?w=750&h=330&text=${encodeURIComponent('邀请花店好友|好友下单 你得返利')}`,
      promoteusercount: own(context).friends.length,
      reward: addMoney(earned(ownLog(context, 'trade')), earned(ownLog(context, 'newtrademoney'))),
      news: { title: `${user.name}邀您来产地直采鲜花`, intro: '新店注册即送首单立减券' },
      shareicon: `${context.origin}/pictures/carnation-pink.webp`,
    }
  },
  'user/getPromoteLog': (request, context) => {
    // Coupons and both logs are brought to one shape here. Transfers are left out, so the sums
    // below tell what was earned and not what remains.
    const log =
      request.tag === 'coupon'
        ? own(context).coupons.map(({ name, promotionvalue, created }) => ({ reason: name, money: promotionvalue, created }))
        : ownLog(context, request.tag === 'rebate' ? 'trade' : 'newtrademoney').filter(({ money }) => Number(money) > 0)
    const month = ofMonth(log, request.date)
    const records = month.map(({ reason, money, created }) => ({ remark: reason, value: money, created }))
    return { ...paged(records, request), money: sumOf(log), mouthmoney: sumOf(month) }
  },
  // whoever `userid` names, a user sees only the own friends
  'user/getUserPromote': (request, context) => paged(own(context).friends, request),
})
