/*
 * Lets sellers issue coupons, list them by state, stop or resume them and see who collected them.
 * Sellers work on the same offers that users collect from, so a change here takes effect there.
 * Each call goes through `storeOf`, which ties it to the signed-in seller's own store. Listing and
 * creating have `shop` fixed at registration, while `ownOffer` reads it from the offer found.
 */
import type { PageRequest } from '../../src/types/contract'
import { IN_USE, STOPPED, type CouponForm, type IssuedState } from '../../src/types/coupons/seller.api'
import { now } from '../core/clock'
import { handle, paged, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { avatarOf } from '../core/pictures/avatars'
import { isOver, offers, ofStore, ofSupplier, usetypeOf, type Offer } from './coupons'

/**
 * The choices that the form gets; `create` checks the value against the same list.
 */
const CHOICES = { minprices: [50, 100, 200, 300, 500], promotionvalue: [5, 10, 15, 20, 30, 50], validates: [3, 7, 15, 30] }
const OVERDUE = 4

/** The store of the signed-in seller, as an offer names it. */
function storeOf(context: Context, shop: boolean): Partial<Offer> {
  const { supplier, shopseller } = signedIn(context).user
  const id = Number((shop ? shopseller : supplier)?.id)
  if (!id) throw new Refusal(shop ? '您还不是旗舰店卖家' : '您还不是供货商')
  return shop ? ofStore(id) : ofSupplier(id)
}

/**
 * The end date is tested first, so a stopped offer that has run out is overdue and falls under one
 * state only.
 */
const stateOf = (offer: Offer): IssuedState => (isOver(offer) ? 'overdue' : offer.locked ? 'locked' : 'useing')

const list = (shop: boolean) => (request: PageRequest & { tag: IssuedState }, context: Context) => {
  const { subid } = storeOf(context, shop)
  // A `subid` alone does not tell a supplier from a flagship store, hence the test of `shop` as
  // well.
  const own = offers(context.device).filter((offer) => offer.subid === subid && !!offer.shop === shop && !offer.is_redpacket)
  // New offers are pushed to the end, so reversing puts them first. `filter` has made a new array,
  // so the shared one keeps its order.
  const those = (state: IssuedState) => own.filter((offer) => stateOf(offer) === state).reverse()
  const rows = those(request.tag).map(({ claims, ...offer }) => ({
    ...offer,
    cpstatus: { useing: IN_USE, locked: STOPPED, overdue: OVERDUE }[request.tag],
    activatecount: claims.length,
  }))
  return { ...paged(rows, request), useing: those('useing').length, locked: those('locked').length, overdue: those('overdue').length }
}

function ownOffer(context: Context, id: unknown): Offer {
  const offer = offers(context.device).find((each) => each.id === Number(id))
  // Another store's offer gets the same refusal as an unknown id.
  if (!offer || offer.subid !== storeOf(context, !!offer.shop).subid) throw new Refusal('优惠券不存在')
  return offer
}

const create =
  (shop: boolean) =>
  ({ form }: { form: CouponForm }, context: Context) => {
    const store = storeOf(context, shop)
    const { name, promotionvalue, minconsume, validates, everyonemax } = form
    // The space between day and time becomes a "T" for the parser. A missing field turns into the
    // text "undefined" and then NaN.
    const [start, end] = [form.startdate, form.enddate].map((text) => Date.parse(String(text).replace(' ', 'T'))) as [number, number]
    // The negated comparison also refuses NaN, which `start > end` would let through.
    if (!name?.trim() || !CHOICES.promotionvalue.includes(promotionvalue) || !(start <= end)) throw new Refusal('优惠券信息不完整')
    if (end <= now()) throw new Refusal('结束时间必须晚于当前时间')
    const all = offers(context.device)
    // Ids follow the position in the array: after 15 seeded offers the next is 16. Taking offers
    // out of the array would make ids repeat.
    const id = all.length + 1
    // No `maxcoupons` is set, so `collect` sees no upper limit in number.
    all.push({
      id,
      name,
      promotionvalue,
      minconsume,
      validates,
      everyonemax: Number(everyonemax),
      start: timeValue(start),
      end: timeValue(end),
      ...store,
      usetype_text: usetypeOf(store),
      remark: '仅限本店商品使用，每单限用一张。',
      claims: [],
      usedcount: 0,
    })
    return { id }
  }

/** The coupons that suppliers and flagship sellers issue. */
handle({
  'sup/getSupCoupon': list(false),
  'shop/getSupCoupon': list(true),
  'sup/createSupCoupon': create(false),
  'shop/createSupCoupon': create(true),
  'sup/getMinPrice': ({ shop }, context) => ({ ...CHOICES, [shop ? 'shop' : 'sup']: storeOf(context, !!shop).subobj }),
  'sup/getCouponDetails': ({ cpid }, context) => ({
    items: ownOffer(context, cpid).claims.map(({ id, name, at }) => ({
      icon: avatarOf(context.origin, id),
      user: name,
      date: timeValue(at),
    })),
  }),
  'sup/actionSupCoupon': ({ cpid, action }, context) => {
    const offer = ownOffer(context, cpid)
    if (isOver(offer)) throw new Refusal('优惠券已过期')
    // Any action but "locked" resumes the offer. Coupons already collected stay usable, since
    // `unused` does not look at the offer.
    offer.locked = action === 'locked'
    return {}
  },
})
