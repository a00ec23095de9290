/*
 * Checks when a coupon may be used, which reason is given when it may not, and how its discount is
 * limited by what there is to pay.
 */
import { expect, test } from 'vitest'
import { forOrder, forStore, isUsable, whyNot } from './usable'

/**
 * Takes 50 off from 30 upwards, in the right region; a case overrides only what it is about.
 */
const coupon = (fields: object) => ({ id: 1, name: '', promotionvalue: 50, minconsume: 30, usedarea: true, ...fields })

test.each([
  ['reaches the threshold exactly', {}, { needmoney: 30 }, true],
  ['the store’s goods count as well', {}, { shopmoney: '100.00', needmoney: 5 }, true],
  ['below the threshold', {}, { needmoney: 29.99 }, false],
  ['no amount is known', { minconsume: 0 }, {}, false],
  ['another region', { usedarea: false }, { needmoney: 100 }, false],
])('%s', (_case, fields, payable, usable) => {
  expect(isUsable(coupon(fields), payable)).toBe(usable)
})

test('the amount is told before the region', () => {
  const elsewhere = coupon({ usedarea: false, areaname: '四川省' })
  // Both conditions fail here, yet only the amount is named.
  expect(whyNot(elsewhere, { needmoney: 10 })).toBe('所结算商品未满30元')
  expect(whyNot(elsewhere, { needmoney: 30 })).toBe('该地区无法使用，需要在四川省使用')
})

test('a coupon never takes off more than there is to pay, and the listed one stays as it is', () => {
  const listed = coupon({})
  expect(forStore(listed, { shopmoney: 30.5 }).promotionvalue).toBe(30.5)
  expect(forStore(listed, { shopmoney: 80 }).promotionvalue).toBe(50)
  // The face value stays 50, while the discount stops at the 30 to pay.
  expect(forOrder(listed, { needmoney: '30' })).toMatchObject({ promotionvalue: 50, discountmoney: 30 })
  expect(forOrder(coupon({ promotionvalue: 20 }), { needmoney: 30 }).discountmoney).toBe(20)
  expect(listed.promotionvalue).toBe(50)
})
