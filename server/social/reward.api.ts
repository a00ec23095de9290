/*
 * Answers two requests about rewards for goods bought from posts: a summary of counts and sums,
 * and a paged list of the lines under one tag. Both start from linesOf, which has the referrals
 * settled first and then sorts them by tag, so figures and lists follow the same rules.
 */
import { addMoney } from '../../src/services/format/money'
import type { RewardSummary, RewardTag } from '../../src/types/social/reward.api'
import { handle, paged, signedIn, timeValue, type Context } from '../core/handlers'
import { memberOf } from './community'
import { rewardOf, settledReferrals, type Referral } from './rewards'

function linesOf(context: Context): Record<RewardTag, Referral[]> {
  const { id, user } = signedIn(context)
  const all = settledReferrals(context.device)
  const own = all.filter(({ post }) => post.by === id)
  // An order with a negative status counts as no order.
  const isOrdered = ({ order }: Referral) => !!order && order.status >= 0
  // The tags overlap: addCart keeps every referral of the author's posts, whatever its stage,
  // while supplier looks across all authors.
  return {
    addCart: own,
    rewarding: own.filter((line) => isOrdered(line) && !line.paid),
    rewarded: own.filter(({ paid }) => paid),
    supplier: all.filter((line) => isOrdered(line) && !!user.supplier && line.product.supplier?.id === user.supplier.id),
  }
}

function summaryOf(context: Context): RewardSummary {
  const { addCart, rewarding, rewarded, supplier } = linesOf(context)
  return {
    addCart: addCart.length,
    addCartquantity: addCart.reduce((sum, { quantity }) => sum + quantity, 0),
    rewarding: rewarding.length,
    rewardingmoney: addMoney(...rewarding.map(rewardOf)),
    rewarded: rewarded.length,
    rewardedmoney: addMoney(...rewarded.map(rewardOf)),
    ...(signedIn(context).user.supplier && { supplier: supplier.length, suppliermoney: addMoney(...supplier.map(({ amount }) => amount)) }),
  }
}

handle({
  'social/getReward': (_request, context) => summaryOf(context),
  'social/rewardOrderItem': (request, context) => {
    // An unknown tag gives an empty page, not a refusal.
    const lines = Object.entries(linesOf(context)).find(([tag]) => tag === request.tag)?.[1] ?? []
    const items = lines.map((line) => ({
      id: line.id,
      product: line.product,
      infoDetail: { image_list: line.post.media },
      buyer: memberOf(context.device, line.by),
      created: timeValue(line.at),
      cartitem: { quantity: line.quantity },
      rewardtime: line.paid ? timeValue(line.paid) : null,
      totalrewardmoney: request.tag === 'supplier' ? line.amount : rewardOf(line),
    }))
    // Settles the referrals a second time; those paid in the first run are skipped, so no reward
    // is paid twice.
    return { ...paged(items, request), count: summaryOf(context) }
  },
})
