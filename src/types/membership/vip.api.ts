import type { TimeValue } from '../account/user'

export interface VipRight {
  /** the level that grants it, "vn" to "v5" */
  level: string
  /** higher levels do not inherit it */
  only?: boolean
  icon?: string
  title: string
  /** id of the article that explains it */
  urlid?: number
}

export interface VipPlan {
  id?: number | string
  /** how long it lasts, in words */
  title?: string
  subtitle?: string
  /** yuan; a plan without one is not for sale */
  price?: number | null
  days?: number
  /** offers no extras */
  huhua?: boolean
}

/** An extra that a purchase can be joined to. */
export interface VipRelationship {
  key?: string
  title: string
  subtitle?: string
  /** goes back with the choice */
  sendmessage?: string
  newsid?: number
}

/** The `data` of a payment for "viplevel". */
export interface VipPayData {
  invitecode: string | null
  /** invitation id of the inviting member */
  rebateuid?: string | number
  /** the extras by their key; the inner `key` is the switch */
  tag: '' | Record<string, { key: boolean; title: string; sendmessage: string }>
  /** the plan's price before any deduction */
  rawvipmoney: number
}

interface Membership {
  name?: string
  vipflag?: number
  vipend?: TimeValue | null
  /** bought this month, yuan */
  monthsumproductfee?: number
  /** saved by VIP prices so far, yuan */
  user_vip_save_money?: number
  user_vip_rights?: VipRight[]
  user_vip_prices?: VipPlan[]
}

/** What a member's invitations have brought. */
export interface InviteFigures {
  summoney?: number | string
  refcount?: number
  refvipcount?: number
}

/** What a shared VIP invitation is made of. */
export interface VipInvitation {
  ruid?: number | string
  uid?: number
  title?: string
  content?: string
}

export interface VipCentreInfo extends Membership, InviteFigures {
  usericon?: string | null
  /** the monthly spend that gives a level, by its name ("VIP1" …) */
  consum?: Record<string, number>
}

export interface VipInfo extends Membership, VipInvitation {
  icon?: string | null
  vipflag_text?: string
  vip_relationship?: VipRelationship[]
  /** index of the plan to select */
  defaultselected?: number
  invitername?: string
  /** the name of a level by the monthly spend that gives it */
  viplevels?: Record<string, string>
  istest?: boolean
  /** has invited somebody already */
  invited?: boolean
  invitedmoney?: number
  shareicon?: string
}

/** A member's place in the rebate scheme. */
export interface RebateInfo extends InviteFigures, Omit<VipInvitation, 'title'> {
  /** 0 to 3 */
  level: number
  level_info?: string[]
  level_text?: string
  usertitle?: string
  newusericon?: string
  icon?: string
  viptitle?: string
}

declare module '../contract' {
  interface ApiContract {
    'user/getUserNewInfo': Call<object, VipCentreInfo>
    'user/getUservipInfo': Call<{ rebateuid?: string | number }, VipInfo>
    /** counts a visit of an invitation */
    'rbt/updateBrowse': Call<{ rebateuid: string }, object>
    'rbt/getRebateInfos': Call<object, RebateInfo>
  }
}
