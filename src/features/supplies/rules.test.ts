/*
 * Checks the cycle of sort orders and the claim badge on an order's card.
 */
import { expect, test } from 'vitest'
import type { ShopOrder } from '@/types/supplies/order.api'
import { claimBadge } from './order-rules'
import { nextOrder } from './sort-order'

// Sales start with the minus, price without it. Tapping another key starts that key's cycle
// afresh, and a third tap on the same key clears the order.
test.each([
  ['', 'sales', '-sales'],
  ['-sales', 'sales', 'sales'],
  ['sales', 'sales', ''],
  ['-sales', 'price', 'price'],
  ['price', 'price', '-price'],
  ['-price', 'price', ''],
])('order "%s" and a tap on %s give "%s"', (current, key, next) => expect(nextOrder(current, key)).toBe(next))

// A finished order, 1000, shows no badge even with a handled claim.
test.each([
  [5, null, '售后'],
  [1000, null, undefined],
  [10, { status: 0 }, '售后处理中'],
  [10, { status: 10 }, '售后已处理'],
  [1000, { status: 10 }, undefined],
  ['1000', null, undefined],
  ['10', { status: '0' }, '售后处理中'],
])('a sent order of status %j with the claim %j says %s', (status, aftersales, text) =>
  expect(claimBadge({ sent: {}, status, aftersales } as ShopOrder)?.text).toBe(text),
)
