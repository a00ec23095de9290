import type { TimeValue } from '../account/user'
import type { Member } from './post'

export type RewardTag = 'addCart' | 'rewarding' | 'rewarded' | 'supplier'

export interface RewardSummary {
  /** additions to purchase lists that came from the member's posts, and their pieces */
  addCart: number
  addCartquantity: number
  /** orders whose reward is pending, and paid; yuan */
  rewarding: number
  rewardingmoney: number
  rewarded: number
  rewardedmoney: number
  /** for suppliers only: orders of their goods that came from posts */
  supplier?: number
  suppliermoney?: number
}

export interface RewardOrderItem {
  id: number
  product?: { images?: string; name?: string; price?: number } | null
  infoDetail?: { image_list?: string[] } | null
  buyer?: Member | null
  created?: TimeValue
  cartitem?: { quantity: number } | null
  totalrewardmoney?: number
  /** empty while the reward is pending */
  rewardtime?: TimeValue | string | null
}

declare module '../contract' {
  interface ApiContract {
    'social/getReward': Call<object, RewardSummary>
    'social/rewardOrderItem': Call<{ tag: string } & PageRequest, PagedResult<RewardOrderItem> & { count?: RewardSummary }>
  }
}
