/*
 * Narrows the shared coupon lists to a single store's, both the offers and what an account holds
 * unused, and counts them for the checkout.
 */
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { offersFor, unused } from '../coupons/coupons'

/**
 * Needs the shop flag as well as the id, so a coupon without a store never matches.
 */
const isOf = (store: number) => (coupon: { shop?: boolean; subid?: number | null }) => coupon.shop && coupon.subid === store

export const storeOffers = (device: Device, store: number) => offersFor(device, device.account).filter(isOf(store))

export const heldCoupons = (device: Device, account: Account, store: number) => unused(device, account).filter(isOf(store))

export const couponCounts = (device: Device, account: Account, store: number) => ({
  uccount: heldCoupons(device, account, store).length,
  coucount: storeOffers(device, store).filter(({ isreceive }) => !isreceive).length,
})
