import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { CouponPromotion } from '@/types/coupons/coupon'

/** Collects a coupon of an offer, and marks the offer once the server has handed it over. */
export const pickCouponPromotion = oneAtATime(
  async ({ $send }: PageActions, offer: CouponPromotion) => {
    void $monitor({ content: '领取卡券' })
    if (!offer.id) return void $toast('不存在卡券')
    const reply = await $send('user/pickCouponPromotion', { cpid: offer.id })
    if (!reply?.data) return
    if (reply.data.code) void $toast(reply.data.msg || '领取失败')
    else offer.isreceive = true
  },
  (_actions, { id }) => id,
)
