/*
 * Checks the choosing of coupons to give away: the limits of plus and minus, selecting all, and
 * what is asked and sent for a typed quantity.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { unitPage } from '../../../../../tests/support/unit-page'
import { calc, toggleSelected, useGift, type Giftable } from './gift'

// Only the toast is replaced; the rest of the module stays real.
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn() }))

const held = (...counts: number[]) =>
  reactive(counts.map((uccount, at): Giftable => ({ id: at + 1, name: '券', promotionvalue: 5, uccount })))

beforeEach(() => void vi.clearAllMocks())

test('plus stops at what is held, minus at one deselects; a tick on all selects what is missing', () => {
  // The first coupon is held once: plus would make 2 and only warns, minus would make 0 and
  // deselects while the quantity stays 1. The second is still selected, so the next toggle selects
  // both.
  const [one, two] = held(1, 2) as [Giftable, Giftable]
  toggleSelected([one, two])
  calc(one, 1)
  expect($toast).toHaveBeenCalledWith('数量不足')
  calc(one, -1)
  expect([one._selected, one.quantity]).toEqual([false, 1])
  toggleSelected([one, two])
  expect([one._selected, two._selected]).toEqual([true, true])
})

// Typed texts are settled into 1 to 30 first, so 99 becomes 30 and an empty one 1. The limit of 20
// holds only where each person takes one; an undefined count means that nothing was asked or sent.
test.each([
  ['21', false, undefined],
  ['21', true, 21],
  ['20', false, 20],
  ['99', true, 30],
  ['', false, 1],
])('a typed "%s" of 30, one person takes all: %s', async (typed, all, count) => {
  const coupons = held(30)
  toggleSelected(coupons)
  coupons[0]!.quantity = typed
  const [$send, $query] = [vi.fn(), vi.fn().mockResolvedValue(true)]
  await unitPage({ $send, $query })
    .setUp(() =>
      useGift(
        () => coupons,
        () => {},
      ),
    )
    .sendCoupon(all)
  expect($send.mock.lastCall?.[1]).toEqual(count && { items: [{ cid: 1, count }], all })
  expect($query.mock.lastCall?.[0]).toBe(count && `确定要赠送${count}张优惠券吗？`)
})
