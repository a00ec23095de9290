/*
 * Checks that month 13 and a date without further digits give no id.
 */
import { expect, test } from 'vitest'
import { orderIdIn } from './order-number'

test.each([
  ['支付订单 S20240315123 的费用', '123'],
  ['S20241315123', undefined],
  ['S20240315', undefined],
  [undefined, undefined],
])('the order in "%s" is %s', (reason, id) => expect(orderIdIn(reason)).toBe(id))
