import type { CouponPromotion, UserCoupon } from '../../src/types/coupons/coupon'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { DAY, Refusal, timeValue } from '../core/handlers'
import { suppliers } from '../product/catalogue/sellers'

/** An offer with what only the server knows of it. */
export interface Offer extends CouponPromotion {
  /** of a store of the supplies mall, whose ids are not those of the suppliers */
  shop?: boolean
}

/** One coupon that a user holds, or has used. */
export interface Held extends UserCoupon {
  offerid: number
  shop?: boolean
  used?: boolean
}

type Seed = [name: string, value: number, least: number, more?: Partial<Offer>]

const ofSupplier = (subid: number): Partial<Offer> => {
  const { id, name, icon } = suppliers.find((supplier) => supplier.id === subid)!
  return { subid, subobj: { id, name }, supplier: { id, icon } }
}
const ofStore = (subid: number, name: string): Partial<Offer> => ({ subid, subobj: { id: subid, name }, shop: true })
const redPacket = { is_redpacket: true, minconsume: 0, actived: timeValue(now()) }

const seeds: Seed[] = [
  ['新人首单立减券', 15, 99],
  ['周三会员日满减券', 30, 300],
  ['年货节大额券', 88, 1200],
  ['阳光玫瑰园新客券', 10, 100, ofSupplier(11)],
  ['阳光玫瑰园满减券', 25, 260, ofSupplier(11)],
  ['老杨花卉回头客券', 12, 150, ofSupplier(12)],
  ['滇池花田尝鲜券', 8, 60, ofSupplier(13)],
  ['平台天天红包', 3.8, 0, { ...redPacket, allmoney: 500, couponcount: 37, maxcoupons: 100 }],
  ['周末采花红包', 6.6, 0, { ...redPacket, couponcount: 100, maxcoupons: 100 }],
  ['阳光玫瑰园开播红包', 5, 0, { ...redPacket, ...ofSupplier(11), couponcount: 12, maxcoupons: 50 }],
  ['阳光玫瑰园老客红包', 8.8, 0, { ...redPacket, ...ofSupplier(11), couponcount: 50, maxcoupons: 50 }],
  ['花材资材满减券', 20, 199, ofStore(1, '花艺包装旗舰店')],
]

export const offers = marketSlice((): Offer[] =>
  seeds.map(([name, promotionvalue, minconsume, more], i) => ({
    ...{ id: i + 1, name, promotionvalue, minconsume, is_redpacket: false, couponcount: 12 * i, maxcoupons: 1000 },
    start: timeValue(now() - 3 * DAY),
    end: timeValue(now() + (i % 3 === 1 ? 0.6 : 6 + i) * DAY),
    ...more,
  })),
)

let lastId = 5000

function couponOf(offer: Offer, more: Partial<Held> = {}): Held {
  const { id: offerid, name, promotionvalue, minconsume, is_redpacket, subid, subobj, shop, end } = offer
  const issued = timeValue(now())
  return {
    ...{ id: ++lastId, offerid, name, promotionvalue, minconsume, is_redpacket, subid, subobj, shop, start: issued, end, created: issued },
    ...{ usedarea: true, areaname: '云南省', uccount: 1, ...(is_redpacket && { actived: issued }) },
    ...more,
  }
}

/** What a user holds. Somebody new has nothing yet; the others have collected a few. */
export const coupons = userSlice((account, device): Held[] => {
  if (!account.user.area) return []
  const [first, wednesday, large, rose, , , , packet] = offers(device) as [Offer, Offer, Offer, Offer, Offer, Offer, Offer, Offer]
  return [
    couponOf(packet),
    couponOf(first, { uccount: 3 }),
    couponOf(wednesday),
    couponOf(large),
    couponOf(rose, { uccount: 2 }),
    couponOf(first, { name: '四川同城配送券', promotionvalue: 20, areaname: '四川省', usedarea: false }),
    couponOf(offers(device).at(-1)!),
  ]
})

/** Coupons that can still be used somewhere. */
export const unused = (device: Device, account: Account): Held[] =>
  coupons(device, account).filter(({ used, end }) => !used && (end?.timestamp ?? Infinity) * 1000 > now())

/** Offers as a user sees them: with what was collected already. */
export function offersFor(device: Device, account: Account | null): Offer[] {
  const mine = new Set(account ? coupons(device, account).map(({ offerid }) => offerid) : [])
  return offers(device).map((offer) => ({ ...offer, isreceive: mine.has(offer.id) }))
}

/** Hands a user one coupon of an offer. */
export function collect(device: Device, account: Account, offerid: unknown): Held {
  const offer = offers(device).find(({ id }) => id === Number(offerid))
  if (!offer) throw new Refusal('活动不存在或已结束')
  if (coupons(device, account).some((coupon) => coupon.offerid === offer.id)) throw new Refusal('您已经领取过了')
  if ((offer.couponcount ?? 0) >= (offer.maxcoupons ?? Infinity)) throw new Refusal('手慢了，已被抢完')
  offer.couponcount = (offer.couponcount ?? 0) + 1
  const coupon = couponOf(offer)
  coupons(device, account).unshift(coupon)
  return coupon
}

/** Takes one coupon from a user for an order that was paid; what it was worth. */
export function spend(device: Device, account: Account, id: unknown): number {
  const coupon = unused(device, account).find((each) => each.id === Number(id))
  if (!coupon) throw new Refusal('优惠券已使用或已过期')
  if ((coupon.uccount ?? 1) > 1) coupon.uccount!--
  else coupon.used = true
  return coupon.promotionvalue
}
