/** The user's regional zone, with the suppliers that deliver there by the hour. */
export interface ZoneInfo {
  zrid: number
  /** words separated by blanks; pages show the last one */
  name: string
  hsups: number[]
  /** the area that the zone was chosen for */
  aid?: number
  /** the delivery address that it was chosen from */
  addressId?: number
}

export interface UserSupplier {
  id: number
  name?: string
  /** the supplier's own flag markers */
  flag?: string
  /** ids of the products bound to the supplier */
  bindsrcs?: number[]
}

/** The daily sign-in; it has an id once it is done for today. */
export interface DaySign {
  id?: number
  [key: string]: unknown
}

/** The signed-in user. The server's record carries more fields than these; they are kept as they come. */
export interface User {
  /** 0 when nobody is signed in */
  id: number
  name: string
  icon: string | null
  money: number
  score: number
  phone: string
  address: string
  is_signed: boolean
  message: { total: number; system: number; social: number }
  shopcart_count: number
  favorite_count: number
  istest: boolean
  code: string
  qxchat: { count: number }
  /** the sub-station to which the user's buying is locked */
  lockwhid: { id: number; name: string } | null
  area: { id: number; name?: string } | null
  merchant: Record<string, unknown> | null
  qrcode: string
  /** ids of the sub-stations the user may buy at */
  whids: number[]
  /** markers such as "[zone]" that unlock the pages of a role */
  flag: string
  realname: { status?: number; [key: string]: unknown }
  zoneinfo: ZoneInfo | null
  supplier: UserSupplier | null
  /** 0 none, 1 V0, 10 V1, 20 V2 … 50 V5 */
  vipflag: number
  signed?: DaySign | null
  /** the user's flagship store in the supplies mall */
  shopseller?: { id?: number } | null
  /** the pickup site that the user keeps */
  pickupsite?: { id?: number } | null
  /** may order for others */
  makeorder?: boolean
  /** may use the cashier desk */
  cashregister?: boolean
  /** may apply for VIP */
  ishuhua?: boolean
  /** has a section of products */
  reccolumnuser?: unknown
  showname?: string
  vipflag_text?: string
  vipend?: TimeValue
  message_count?: number
  social?: { id?: number; favorite?: number; [key: string]: unknown }
  [key: string]: unknown
}

/** A point in time inside the server's records. */
export interface TimeValue {
  /** Unix seconds */
  timestamp: number
  /** the same moment as text, its parts joined by "-" */
  date: string
}

/** The counters behind the badges; an absent one counts as 0. */
export interface ProfileCounts {
  message?: { unread?: number }
  cartinfo?: { count?: number; quantity?: number }
  carcount?: number
  shopcarcount?: number
  frcount?: number
  uccount?: number
  orcount?: number
}
