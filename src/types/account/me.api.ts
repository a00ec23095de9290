import type { DaySign } from './user'

/** An embedded mini-program that the user keeps on the own page. */
export interface UserApp {
  title: string
  /** any link that `$goto` opens, mostly "uni://", the program's id and a path */
  path: string
  icon?: string | null
  /** cannot be removed */
  fixed?: boolean
}

/** What the server counts for a user beside the record itself; absent counts are 0. */
export interface UserOtherInfo {
  /** favourite products */
  product?: number
  /** favourite suppliers */
  supplier?: number
  /** coupons held */
  coupon?: number
  /** news in the social feed */
  social?: number
  userApps?: UserApp[]
  /** yuan */
  rebatemoney?: number
  /** invited by the marketplace itself */
  peciallyinvite?: boolean
  /** agent of several pickup sites */
  allpickagent?: boolean
  /** has a board as the agent of one site */
  pickagent?: boolean
  /** whose quotation the user hands out */
  aid?: number
  /** the promoter's grade, 1 to 3, and its name */
  rlevel?: number
  agentlevel?: string
  [key: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    'user/getUserInfoOther': Call<{ uid?: number }, UserOtherInfo>
    'user/daySign': Call<{ _reqkey: true }, DaySign>
    'user/removeUserApp': Call<{ path: string }, object>
    /** the user's account at the merchants' bank; `uacc` is empty before it is opened */
    'pay/getAliWSDInfo': Call<object, { uacc?: string; register?: string; login?: string }>
    /** the user's credit for purchases; `update` opens it */
    'pay/getDXMInfo': Call<{ update?: true }, { url?: string } | undefined>
  }
}
