import type { TimeValue } from '../account/user'
import type { UserCoupon } from '../coupons/coupon'
import type { VipInvitation } from './vip.api'

/** Rebate money from VIP rebates, and from trade rebates. */
export type RebateKind = 'trade' | 'newtrademoney'

export interface RewardEntry {
  reason: string
  /** yuan; below 0 for a deduction */
  money: number | string
  created?: TimeValue | null
}

export interface InvitedUser {
  icon?: string | null
  name?: string
  /** member number */
  code?: string
  /** a level's code; its name in the list of VIP invitations */
  vipflag?: number | string
  vipflag_text?: string
  vipend?: TimeValue | null
  /** how many this user has invited in turn */
  invitercount?: number
}

export interface VipInvitee {
  id: number
  inviteruser?: InvitedUser | null
}

export interface InviteSummary extends VipInvitation {
  icon?: string
  /** all reward money, and the value of all reward coupons, yuan */
  smoney?: number
  cpvalue?: number
  rreffercount?: number
  mlog?: RewardEntry[]
  usercoupon?: UserCoupon[]
  rreffer?: VipInvitee[]
}

export interface InviteDetailRequest {
  tag: RebateKind | 'usercoupon' | 'inviter'
  /** "yyyy-MM" */
  selectdate?: string
  subtag?: string
  q__invitee__user__vipflag__gt?: '0'
  q__invitee__user__vipflag?: '0'
}

export interface InviteTotals extends Pick<InviteSummary, 'smoney' | 'cpvalue'> {
  monthmoney?: number
  /** rebate money that is left */
  rumoney?: number
}

export interface PromoteSetting {
  promotebg?: string
  puser?: { id: number; icon?: string | null; showname?: string } | null
  promoteusercount?: number
  news?: { title?: string; intro?: string; image?: string } | null
  reward?: number | string
  shareicon?: string
}

export interface RewardRecord {
  created?: TimeValue | null
  value: number | string
  remark: string
}

declare module '../contract' {
  interface ApiContract {
    'rbt/getVipInviteSetting': Call<{ tag: string }, InviteSummary>
    'rbt/getVipInviteDetail': Call<
      PageRequest & InviteDetailRequest,
      PagedResult<RewardEntry | UserCoupon | VipInvitee | InvitedUser> & InviteTotals
    >
    'user/checkTranseRebateMoney': Call<{ tag: RebateKind }, boolean>
    /** moves rebate money into the wallet */
    'user/transeRebateMoney': Call<{ tag: RebateKind; money: number }, boolean>
    'user/getPromoteSetting': Call<object, PromoteSetting>
    /** `money` is the sum of all months, `mouthmoney` that of the month `date` */
    'user/getPromoteLog': Call<
      PageRequest & { tag: string; date: string },
      PagedResult<RewardRecord> & { money?: number; mouthmoney?: number }
    >
    'user/getUserPromote': Call<PageRequest & { userid: string }, PagedResult<InvitedUser>>
  }
}
