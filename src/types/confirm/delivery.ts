/** Where the goods of several buyers are brought together, to be sent or collected. */
export interface PickupSite {
  id: number
  name: string
  address: string
  /** region names, separated by blanks */
  areanames?: string
  /** who runs it */
  principal?: string
  telphone?: string
  /** WGS-84 */
  latitude?: number
  longitude?: number
  /** km from the buyer's address */
  distance?: number
  /** the buyer's usual one */
  default?: boolean
  /** a note of one line */
  statisinfo?: string
  packageinfo?: { packages?: Box[] | null } | null
}

/** Estimated boxes of one size. */
export interface Box {
  size: string | number
  count: number
}

/** A way to send an order, with what it costs. Money in yuan; an absent fee counts 0. */
export interface LogisticsRule {
  id: number | string
  /** the logistics type */
  typeid?: number | string
  typekey?: string
  typename?: string
  /** shown instead of the type's name */
  logisticsname?: string
  logisticsbrands?: string
  subname?: string
  icon?: string
  frequency_text?: string
  /** from where the goods are sent on */
  transferfrom?: string
  /** paid with the order; `packfee` and `warmfee` are part of it */
  transfee?: number
  packfee?: number
  warmfee?: number
  /** freight that is paid on delivery */
  rawtransfee?: number
  /** what the rules of the collective-purchase station show */
  rotetransfee?: number
  /** of the free-shipping rule, below the free-shipping weight */
  shortfee?: number
  /** introduction */
  info?: string
  /** fee standard */
  remark?: string
  /** taken first for this address */
  default?: boolean
  packinfo?: Box[] | null
}

export const FREE_SHIPPING = 'FREE'

/** The goods go to somebody who hands them on, named by the buyer. */
export const isDropShip = (rule: LogisticsRule | null | undefined): boolean => rule?.typekey === 'sendthird'

export type ReturnType = 'demotion' | 'return'

/** A wish that buyers can mark: of a group of wishes, or one of the ways to deal with bad goods. */
export interface SpecialNeed {
  id: number
  /** the group: "hcmk" flowers, "wlmk" logistics and packing; or a `ReturnType` */
  key: string
  value: string
}

/** The marked wishes: texts by group, and what else the choosing page had in its record. */
export interface SpecialNeedsChoice {
  hcmk?: string[]
  wlmk?: string[]
  returntype?: ReturnType
  /** how many are marked, counted by the page that keeps the choice */
  count?: number
  [group: string]: unknown
}

/** Who gets the goods of a drop-ship order. The names are also those in the device's storage. */
export interface DropShip {
  sendthirdpeople?: string
  sendthirdphone?: string
  sendthirdaddress?: string
  /** collected by that person, or brought to the address */
  sendthirdtype?: 'sendthirdself' | 'sendthirdplatform' | ''
}
