/*
 * Holds the fixed titles and captions for the reward pages, keyed by tag, so that a new tag does
 * not compile without its entry.
 */
import type { RewardSummary, RewardTag } from '@/types/social/reward.api'

/**
 * The field is read from the summary, so its name must be one of the summary's keys.
 */
type Figure = [title: string, field: keyof RewardSummary]

/** Each kind of reward lines: the title of its page, and its two figures. */
export const REWARD_KINDS: Record<RewardTag, { title: string; figures: Figure[] }> = {
  addCart: {
    title: '已加购',
    figures: [
      ['已加购', 'addCart'],
      ['加购数量（件）', 'addCartquantity'],
    ],
  },
  rewarding: {
    title: '待奖励',
    figures: [
      ['已下单', 'rewarding'],
      ['待奖励（元）', 'rewardingmoney'],
    ],
  },
  rewarded: {
    title: '已奖励',
    figures: [
      ['已完成', 'rewarded'],
      ['已奖励（元）', 'rewardedmoney'],
    ],
  },
  supplier: {
    title: '视频订单',
    figures: [
      ['视频订单', 'supplier'],
      ['收入（元）', 'suppliermoney'],
    ],
  },
}
