import type { ShareData } from '../app/share'
import type { PageRequest } from '../contract'
import type { CouponPromotion, UserCoupon } from './coupon'

/** The coupons, or the offers, of one store. */
export interface StoreGroup<C> {
  id: number
  name: string
  /** the store's picture; a row that has one is a group */
  icon: string
  /** a supplier of the flower market, or a flagship store of the supplies mall */
  tag?: 'supplier' | 'shop' | (string & {})
  items?: C[] | null
}

/** The coupons of one kind in a packet that somebody gives away. */
export interface PacketCoupon extends CouponPromotion {
  quantity?: number
  subtype_text?: string
  /** "normal" while it can be taken */
  status?: string
  status_text?: string
  /** the giver */
  user?: { id: number } | null
}

export interface HeldCouponList {
  items: (UserCoupon | StoreGroup<UserCoupon>)[]
  /** counts by kind */
  genre?: { mall?: number; redpacket?: number } | null
  /** counts by state */
  activate?: number
  used?: number
  dead?: number
}

export interface OfferListRequest extends PageRequest {
  /** "supplier", "redpacket", "shop", "mall" or "package" */
  tag?: string
  q__name__icontains?: string
  /** of a packet */
  key?: string
}

declare module '../contract' {
  interface ApiContract {
    /** `status`: "activate", "used" or "dead"; `genre`: "mall" for coupons, or "redpacket" */
    'user/getUsercouponList': Call<{ status?: string; genre?: string }, HeldCouponList>
    /** with `all` one person takes everything, else each person one coupon */
    'user/makeCouponPacketV2': Call<{ items: { cid: number; count: number }[]; all: boolean }, { share?: ShareData }>
    'user/getUsercouponDetail': Call<{ id: number | string }, UserCoupon>
    'user/getCouponpromoteDetail': Call<{ id: number | string }, CouponPromotion>
    'user/getCouponpromoteList': Call<OfferListRequest, PagedResult<PacketCoupon | StoreGroup<CouponPromotion>>>
  }
}
