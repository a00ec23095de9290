import type { CouponPromotion, UserCoupon } from '../../src/types/coupons/coupon'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { DAY, daysAgo, Refusal, timeValue } from '../core/handlers'
import { suppliers } from '../product/catalogue/sellers'

/** An offer with what only the server, and its seller, know of it. */
export interface Offer extends CouponPromotion {
  /** stopped by its seller */
  locked?: boolean
  /** days for which a collected coupon is good; until the offer's end without them */
  validates?: number
  /** how many one user may collect; one unless given */
  everyonemax?: number
  usedcount: number
  /** who has collected it, newest first */
  claims: { id: number; name: string; at: number }[]
}

/** Coupons of one kind that a user holds, or one that was used. None are left of those that were given away. */
export interface Held extends UserCoupon {
  offerid: number
  /** the user took it from the offer, and was not given it */
  collected?: boolean
}

type Seed = [name: string, value: number, least: number, more?: Partial<Offer>]

export function ofSupplier(subid: number): Partial<Offer> {
  const { name = '供货商', icon } = suppliers.find((supplier) => supplier.id === subid) ?? {}
  return { subid, subobj: { id: subid, name }, supplier: { id: subid, icon } }
}
export const ofStore = (subid: number, name = '花艺包装旗舰店'): Partial<Offer> => ({ subid, subobj: { id: subid, name }, shop: true })
export const usetypeOf = ({ subid, shop }: Partial<Offer>): string => (shop ? '资材商城' : subid ? '店铺使用' : '鲜花通用')

function seeds(): Seed[] {
  const redPacket = { is_redpacket: true, minconsume: 0, actived: timeValue(now()) }
  return [
    ['新人首单立减券', 15, 99],
    ['周三会员日满减券', 30, 300],
    ['年货节大额券', 88, 1200],
    ['阳光玫瑰园新客券', 10, 100, { ...ofSupplier(11), usedcount: 2 }],
    ['阳光玫瑰园满减券', 25, 260, ofSupplier(11)],
    ['老杨花卉回头客券', 12, 150, ofSupplier(12)],
    ['滇池花田尝鲜券', 8, 60, ofSupplier(13)],
    ['平台天天红包', 3.8, 0, { ...redPacket, allmoney: 500, couponcount: 37, maxcoupons: 100 }],
    ['周末采花红包', 6.6, 0, { ...redPacket, couponcount: 100, maxcoupons: 100 }],
    ['阳光玫瑰园开播红包', 5, 0, { ...redPacket, ...ofSupplier(11), couponcount: 12, maxcoupons: 50 }],
    ['阳光玫瑰园老客红包', 8.8, 0, { ...redPacket, ...ofSupplier(11), couponcount: 50, maxcoupons: 50 }],
    ['花材资材满减券', 20, 199, ofStore(1)],
    ['阳光玫瑰园清仓券', 50, 500, { ...ofSupplier(11), locked: true }],
    ['阳光玫瑰园节日券', 20, 200, { ...ofSupplier(11), start: daysAgo(40), end: daysAgo(25), usedcount: 3 }],
    ['花艺工具满减券', 5, 50, ofStore(2, '巧手花艺工具')],
  ]
}

const FLORISTS = ['拾光花店', '南山花事', '一朵小院', '花与爱丽丝']

export const offers = marketSlice((): Offer[] =>
  seeds().map(([name, promotionvalue, minconsume, more = {}], i) => ({
    id: i + 1,
    name,
    promotionvalue,
    minconsume,
    is_redpacket: false,
    couponcount: 12 * i,
    maxcoupons: 1000,
    usedcount: 0,
    start: timeValue(now() - 3 * DAY),
    end: timeValue(now() + (i % 3 === 1 ? 0.6 : 6 + i) * DAY),
    usetype_text: usetypeOf(more),
    remark: `${more.subid ? '仅限本店商品使用' : '全场鲜花可用'}，每单限用一张，不抵扣运费。`,
    claims: FLORISTS.map((florist, at) => ({ id: 200 + at, name: florist, at: now() - (at + 1) * 0.37 * DAY })),
    ...more,
  })),
)

let lastId = 5000

function couponOf(offer: Offer, more: Partial<Held> = {}): Held {
  const { id: offerid, name, promotionvalue, minconsume, is_redpacket, subid, subobj, shop, usetype_text, remark, validates } = offer
  const issued = timeValue(now())
  return {
    id: ++lastId,
    offerid,
    name,
    promotionvalue,
    minconsume,
    is_redpacket,
    subid,
    subobj,
    shop,
    usetype_text,
    remark,
    start: issued,
    end: validates ? daysAgo(-validates) : offer.end,
    created: issued,
    collected: true,
    usedarea: true,
    areaname: '云南省',
    uccount: 1,
    ...(is_redpacket && { actived: issued }),
    ...more,
  }
}

/** What a user holds. Somebody new has nothing yet; the others have collected a few. */
export const coupons = userSlice((account, device): Held[] => {
  if (!account.hasPast) return []
  const of = (offerid: number, more?: Partial<Held>) => couponOf(offers(device)[offerid - 1]!, more)
  const past = { start: daysAgo(30), created: daysAgo(30), end: daysAgo(9) }
  return [
    of(8),
    of(1, { uccount: 3 }),
    of(2, { uccount: 2 }),
    of(3),
    of(4),
    of(1, { name: '四川同城配送券', promotionvalue: 20, areaname: '四川省', usedarea: false }),
    of(12),
    of(2, { ...past, used: daysAgo(12) }),
    of(14, past),
  ]
})

export const isOver = ({ end }: Held | Offer): boolean => (end?.timestamp ?? Infinity) * 1000 <= now()

/** Coupons that can still be used somewhere. */
export const unused = (device: Device, account: Account): Held[] =>
  coupons(device, account).filter((coupon) => coupon.uccount && !coupon.used && !isOver(coupon))

const isOpen = (offer: Offer) => !offer.locked && !isOver(offer) && (offer.start?.timestamp ?? 0) * 1000 <= now()

const hasEnough = (device: Device, account: Account, offer: Offer) =>
  coupons(device, account).filter(({ offerid, collected }) => collected && offerid === offer.id).length >= (offer.everyonemax || 1)

/** The open offers as a user sees them: with what was collected already, and without who else has. */
export const offersFor = (device: Device, account: Account | null): Offer[] =>
  offers(device)
    .filter(isOpen)
    .map((offer) => ({ ...offer, claims: [], isreceive: !!account && hasEnough(device, account, offer) }))

/** Hands a user one coupon of an offer. */
export function collect(device: Device, account: Account, offerid: unknown): Held {
  const offer = offers(device).find(({ id }) => id === Number(offerid))
  if (!offer || !isOpen(offer)) throw new Refusal('活动不存在或已结束')
  if (hasEnough(device, account, offer)) throw new Refusal('您已经领取过了')
  if ((offer.couponcount ?? 0) >= (offer.maxcoupons ?? Infinity)) throw new Refusal('手慢了，已被抢完')
  offer.couponcount = (offer.couponcount ?? 0) + 1
  offer.claims.unshift({ id: account.id, name: account.user.name ?? '', at: now() })
  const coupon = couponOf(offer)
  coupons(device, account).unshift(coupon)
  return coupon
}

type Terms = Omit<Held, 'id'>

/** Gives a user coupons that come from no offer: a present, a redemption. */
export function handOver(device: Device, account: Account, terms: Terms, uccount: number): Held {
  const issued = timeValue(now())
  const coupon = { usedarea: true, ...terms, id: ++lastId, uccount, start: issued, created: issued, collected: false, used: null }
  coupons(device, account).unshift(coupon)
  return coupon
}

/** Takes one coupon from a user for an order that was paid; what it was worth. */
export function spend(device: Device, account: Account, id: unknown): number {
  const coupon = unused(device, account).find((each) => each.id === Number(id))
  if (!coupon) throw new Refusal('优惠券已使用或已过期')
  const used = timeValue(now())
  if (coupon.uccount === 1) coupon.used = used
  else {
    coupon.uccount!--
    coupons(device, account).unshift({ ...coupon, id: ++lastId, uccount: 1, collected: false, used })
  }
  const offer = offers(device).find((each) => each.id === coupon.offerid)
  if (offer) offer.usedcount++
  return coupon.promotionvalue
}
