/*
 * Checks the quantity of a redemption: its starting value, the steps at the limits, and the
 * correction of typed values.
 */
import { expect, test, vi } from 'vitest'
import { $toast } from '@/services/dialogs/dialogs'
import { useQuantity } from './quantity'

vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))

test('it starts at the least, or at one, and steps stay within the limits', () => {
  expect(useQuantity(() => ({ minquantity: 0 })).count).toBe(1)
  const quantity = useQuantity(() => ({ minquantity: 3, maxquantity: 4 }))
  quantity.less()
  expect(quantity.count).toBe(3)
  // The first step reaches 4; the second changes nothing and brings the message.
  quantity.more()
  quantity.more()
  expect([quantity.count, vi.mocked($toast).mock.lastCall]).toEqual([4, ['已经达到了最大购买量']])
})

// Typing alone corrects nothing: 99 stands until `check` refuses it and puts 20. A typed 0 is
// refused even where the least is 0.
test.each([
  ['012', 3, true, 12],
  ['1', 3, false, 3],
  ['99', 3, false, 20],
  ['0', 0, false, 0],
])('a typed "%s" with at least %s and at most 20', (typed, minquantity, passes, count) => {
  const quantity = useQuantity(() => ({ minquantity, maxquantity: 20 }))
  quantity.type(typed)
  expect(quantity.count).toBe(Number(typed))
  expect([quantity.check(), quantity.count]).toEqual([passes, count])
})
