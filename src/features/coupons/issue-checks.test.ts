/*
 * Changes one sound form a little at a time and expects the first fault that faultOf meets.
 */
import { expect, test } from 'vitest'
import type { CouponForm } from '@/types/coupons/seller.api'
import { faultOf } from './issue-checks'

/**
 * Equal dates pass, since only a start after the end is a fault.
 */
const sound = {
  name: '券',
  startdate: '2026-05-01 09:00',
  enddate: '2026-05-01 09:00',
  promotionvalue: 5,
  minconsume: 0,
  validates: 0,
  everyonemax: '0',
}

// Rows with two faults fix the order of the checks: a late start is named before an amount of 2.5.
test.each<[Partial<CouponForm>, string | undefined]>([
  [{}, undefined],
  [{ name: '', startdate: null }, '请输入优惠券名称'],
  [{ startdate: null, promotionvalue: 0 }, '请选择开始时间'],
  [{ enddate: null }, '请选择结束时间'],
  [{ promotionvalue: 0, everyonemax: '' }, '请输入优惠金额'],
  [{ everyonemax: '' }, '请输入每人限领数量'],
  [{ startdate: '2026-05-02 10:00', promotionvalue: 2.5 }, '开始时间不能大于结束时间'],
  [{ promotionvalue: 2.5 }, '优惠值不能是小数'],
  [{ promotionvalue: -5 }, '优惠值不能小于等于0'],
])('%o: %s', (change, fault) => expect(faultOf({ ...sound, ...change })).toBe(fault))
