/** What differs between the coupon pages of a flower supplier and those of a flagship seller. */
export const SELLERS = {
  sup: { list: 'sup/getSupCoupon', create: 'sup/createSupCoupon', issuePage: '/pages/supplier/createcoupon' },
  shop: { list: 'shop/getSupCoupon', create: 'shop/createSupCoupon', issuePage: '/pages/shop/supplier/createcoupon' },
} as const

export type SellerKind = keyof typeof SELLERS
