/*
 * Gives the every-page test its coupon addresses, with the user who opens them and a text that
 * must then be visible.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/coupon/list', as: 'buyer', shows: '新人首单立减券' },
  { address: '/pages/me/coupon/promotion', as: 'buyer', shows: '老杨花卉回头客券' },
  { address: '/pages/me/coupon/couponpromotedetail?id=5', as: 'buyer', shows: '领取卡券' },
  {
    address: '/pages/me/coupon/usercoupondetail?id={id}',
    as: 'buyer',
    shows: '激活时间：',
    // Picking promotion 5 first gives the buyer a coupon of their own; until then there is no id
    // for the {id} in the address.
    prepare: ({ api }) => api('user/pickCouponPromotion', { cpid: 5 }),
  },
  { address: '/pages/supplier/coupon', as: 'supplier', shows: '阳光玫瑰园新客券' },
  { address: '/pages/supplier/createcoupon', as: 'supplier', shows: '300' },
  { address: '/pages/shop/supplier/coupon', as: 'supplier', shows: '花材资材满减券' },
  { address: '/pages/shop/supplier/createcoupon', as: 'supplier', shows: '300' },
]
