/*
 * Lists coupons and hands them out. The list holds either open offers, which need no sign-in, or
 * the coupons of the signed-in user, split by whether they fit an order; `belongs` narrows both to
 * one store. Picking tries the gift packets first and then the offers, as both kinds come in under
 * the same `cpid`.
 */
import type { UserCoupon } from '../../src/types/coupons/coupon'
import type { SupCouponRequest } from '../../src/types/coupons/coupon.api'
import { paged, Refusal, signedIn, handle } from '../core/handlers'
import { collect, offersFor, unused } from './coupons'
import { takeFromPacket } from './packets'

/** The platform's own for no supplier, else those of one supplier, or of one store of the supplies mall. */
const belongs =
  ({ supid, subtype }: SupCouponRequest) =>
  (coupon: { subid?: number | null; shop?: boolean }) =>
    Number(coupon.subid ?? 0) === Number(supid ?? 0) && !!coupon.shop === (subtype === 'shop')

handle({
  'user/getSupCoupon': (request, context) => {
    const { device } = context
    if (request.model !== 'usercoupon') {
      const wanted = offersFor(device, device.account).filter(
        (offer) => belongs(request)(offer) && !!offer.is_redpacket === (request.model === 'redpacket'),
      )
      return paged(wanted, request)
    }
    // A missing or unreadable amount counts as 0, so only coupons without a minimum fit. With 120,
    // a coupon from 99 fits and one from 150 does not.
    const amount = Number(request.needmoney) || 0
    const fits = ({ minconsume, usedarea }: UserCoupon) => !!usedarea && (minconsume ?? 0) <= amount
    const mine = unused(device, signedIn(context)).filter(belongs(request))
    const [usable, others] = [mine.filter(fits), mine.filter((each) => !fits(each))]
    // Without a known tag both groups are returned, the usable ones first.
    const wanted = { activation: usable, unactivation: others }[request.tag!] ?? [...usable, ...others]
    return { ...paged(wanted, request), activate: usable.length, unactivate: others.length }
  },

  'user/pickCouponPromotion': ({ cpid, is_redpacket }, context) => {
    const account = signedIn(context)
    try {
      // Only an id of no packet goes on to the offers; a packet's refusal is thrown and ends the
      // call.
      return { id: (takeFromPacket(context.device, account, cpid) ?? collect(context.device, account, cpid)).id }
    } catch (error) {
      // who opens a red packet is told in the packet itself
      if (is_redpacket && error instanceof Refusal) return { code: -20, msg: error.msg }
      throw error
    }
  },
})
