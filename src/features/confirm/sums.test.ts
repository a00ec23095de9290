/*
 * Checks the figures of an order against small hand-made answers of the server, with the stress on
 * what caps rebate money and on which amounts the coupons lower. A second test covers the freight
 * without packing and warming.
 */
import { describe, expect, test } from 'vitest'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { UserCoupon } from '@/types/coupons/coupon'
import { freightOf, sumsOf, type Choices } from './sums'

/**
 * Of these fields sumsOf reads discountmoney alone; the cast covers the rest of the type.
 */
const coupon = (discountmoney: number) => ({ id: 1, name: '', promotionvalue: discountmoney, discountmoney }) as UserCoupon
const rule = { id: 7, transfee: 20 }

/**
 * The case with the most caps: goods of 12 less coupons of 3 and 2 leave 7, so 500 of rebate money
 * shrinks to 7. With freight of 20 the total is 27, and 20 remain to be paid. Where no rate is
 * given, the cap is 1, or what the buyer owns if that is less.
 */
const cases: [what: string, data: ConfirmData, choices: Choices, expected: object][] = [
  ['nothing known', {}, {}, { total: 0, payable: 0, ordered: 0, saved: 0, maxRebate: 0 }],
  [
    'cents that a computer cannot hold',
    { sumprice: 0.1, buyercomm: 0.2 },
    { rule: { id: 1, transfee: 19.9 } },
    { total: 20.2, payable: 20.2, ordered: 20.2 },
  ],
  [
    'coupons come off what is paid, not off what is ordered',
    { sumprice: 80, scpmoney: 5 },
    { rule, coupon: coupon(10) },
    { ordered: 100, total: 85, payable: 85, saved: 15 },
  ],
  [
    'rebate money comes off both',
    { sumprice: 80, rebatemoney: 200, rebaterate: 0.1 },
    { rule, rebate: 12.5 },
    { rebate: 12.5, ordered: 87.5, total: 100, payable: 87.5 },
  ],
  ['VIP prices count as saved', { sumprice: 80, commdata: { isvip: true, cur: { save: 4.3 } } }, { coupon: coupon(1) }, { saved: 5.3 }],
  ['without a rate one yuan of rebate money', { sumprice: 80, rebatemoney: 50 }, { rebate: 12 }, { maxRebate: 1, rebate: 1, payable: 79 }],
  ['never more rebate money than there is', { sumprice: 80, rebatemoney: 0.4 }, { rebate: 1 }, { maxRebate: 0.4, payable: 79.6 }],
  [
    'never more than the goods cost',
    { sumprice: 12, scpmoney: 2, rebatemoney: 500, rebaterate: 1 },
    { rule, coupon: coupon(3), rebate: 500 },
    { maxRebate: 7, payable: 20 },
  ],
  [
    'goods that coupons pay leave nothing for rebate money',
    { sumprice: 10, rebatemoney: 50, rebaterate: 1 },
    { coupon: coupon(10), rebate: 5 },
    { maxRebate: 0, rebate: 0, payable: 0 },
  ],
  [
    'texts and nothing in place of numbers',
    { sumprice: '80.5' as never, buyercomm: null as never, scpmoney: 'x' as never },
    { rule: null, coupon: null, rebate: '' },
    { payable: 80.5 },
  ],
]

describe('what an order costs', () => {
  test.each(cases)('%s', (_what, data, choices, expected) => {
    // Compares just the figures that a case names, so the others may change unnoticed.
    expect(sumsOf(data, choices)).toMatchObject(expected)
  })
})

test('the freight is never below nothing', () => {
  expect(freightOf({ id: 1, transfee: 36.5, packfee: 8.2, warmfee: 5 })).toBe(23.3)
  expect(freightOf({ id: 1, transfee: 10, packfee: 8, warmfee: 5 })).toBe(0)
})
