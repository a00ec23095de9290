import type { TimeValue } from '../account/user'
import type { CouponPromotion } from '../coupons/coupon'
import type { Warehouse } from '../product/product'

/** The hours in which the market trades today, in Unix seconds. */
export interface TradingWindow {
  name?: string
  startstamp: number
  endstamp: number
}

/** An entry of the menu grid. `url` is "<name> <target>". */
export interface MenuEntry {
  img?: string | null
  title?: string | null
  url?: string | null
}

export interface Headline {
  id: number
  title: string
}

/** What greets the user at the start of the app. */
export interface LaunchRecord {
  /** the picture or animation is told from others by this */
  key?: string | number
  image?: string
  /** 1 a picture, 2 an animation */
  type?: number
  imgtype?: 'lottie' | (string & {})
  /** seconds for which a picture stays */
  timeout?: number
  url?: string
}

/** A product of the flash sale, with what it costs otherwise. */
export interface FlashOffer {
  id: number
  images?: string
  price: number
  product_price: number
}

/** What the market's pages begin with. Every field may be absent; a page reads those that it shows. */
export interface IndexData {
  /** a special entry has a text in place of the id */
  warehouses?: (Warehouse | { id: string; name: string })[] | null
  trade?: TradingWindow | null
  tradetips?: string | null
  sortby?: string | null
  toptabbar?: { tag: string; title: string; subTitle?: string }[] | null
  web_index_nav?: MenuEntry[] | null
  newsandnotice?: { news?: Headline[] | null; notice?: Headline[] | null } | null
  launch?: LaunchRecord | null
  expandwhid?: (number | string)[] | null
  pproductmarketslink?: string | null
  liveimage?: string | null
  /** set while the user may only buy at one sub-station */
  lockwhid?: unknown
  secres?: FlashOffer[] | null
  sectext?: { time?: string } | null
  reccolumns?: { id: number }[] | null
  /** the pages lose their colours, as on days of mourning */
  needgrey?: boolean | null
  needrealname?: boolean | null
  realnameurl?: string | null
}

/** Something that was just sold on the market. */
export interface Deal {
  id: number
  /** Unix seconds */
  date?: number
  image?: string
  quantity?: number
  product?: { name?: string; level?: string; norm?: string } | null
  suplier?: { regions?: string; showname?: string } | null
  buyer?: { city?: string; code?: string } | null
}

export interface RedPackets {
  items?: CouponPromotion[] | null
}

/** A supplier who delivers by the hour, with a coupon and some of his goods. */
export interface HourSupplier {
  supplier?: { id: number; icon?: string; name?: string; slogo?: string; intro?: string } | null
  coupon?: { id?: number; promotionvalue?: number; minconsume?: number } | null
  products?: { id: number; image?: string; vipprice?: number }[] | null
}

/** How the price of a category moves. */
export interface MarketItem {
  /** of the category */
  id: number
  name?: string
  /** today's average price */
  tprice?: number
  /** change against yesterday */
  dprice?: number
  yprice?: number
  items?: { xdata?: { date: TimeValue | number }[] | null; ydata?: number[] | null } | null
}

export interface MarketPrices {
  upitems?: MarketItem[] | null
  downitem?: MarketItem[] | null
}
