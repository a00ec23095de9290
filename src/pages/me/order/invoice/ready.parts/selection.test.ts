/*
 * Exercises the invoice selection against fixed orders and fees: when everything counts as ticked,
 * in which order entries come out, and what happens when an order is no longer offered.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import type { InvoiceableBigOrder, InvoiceableOrder } from '@/types/invoices/invoice.api'
import { useSelection } from './selection'

const orders = [
  { id: 1, allfee: 0.1 },
  { id: 2, allfee: 0.2 },
] as InvoiceableOrder[]
/**
 * The service fee is on offer but amounts to 0, so ticking all passes over it although it can
 * still be ticked by hand.
 */
const big = { orders, techfee: 0, can_invoice_techfee: true, alltransportfee: 36, can_invoice_alltransportfee: true }

test('all are ticked only with the fees; ticking all keeps the order and skips a fee of nothing', () => {
  const chosen = useSelection(() => big)
  chosen.toggle('2')
  chosen.toggleAll()
  // The text '2' finds order 2 and keeps its first place; 0.2 + 0.1 + 36 makes 36.3.
  expect([chosen.entries.map(({ id }) => id), chosen.allfee, chosen.selectAll]).toEqual([[2, 1, 'alltransportfee'], 36.3, true])
  chosen.toggle(2)
  chosen.toggle(2)
  // Ticking 2 again is not enough, because a single toggle also counts the fee of 0 among what
  // must be ticked.
  expect(chosen.selectAll).toBe(false)
  chosen.toggle('techfee')
  expect(chosen.selectAll).toBe(true)
  chosen.toggleAll()
  expect(chosen.entries).toEqual([])
})

test('what has got its invoice since it was ticked is not asked for again', () => {
  const offered = shallowRef({ orders } as InvoiceableBigOrder)
  const chosen = useSelection(() => offered.value)
  for (const { id } of orders) chosen.toggle(id)
  offered.value = { orders: orders.slice(1) } as InvoiceableBigOrder
  expect([chosen.entries.map(({ id }) => id), chosen.allfee]).toEqual([[2], 0.2])
})
