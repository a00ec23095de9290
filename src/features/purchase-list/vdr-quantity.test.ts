/*
 * Mounts the quantity field in a real document and types into it under fake timers, to check what
 * it shows, what it sends and what it hands back to its parent. The parent's value is reactive, so
 * a write from either side draws the field again.
 */
import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import type { CartAddRequest } from '@/types/purchase-list/cart.api'
import { unitPage } from '../../../tests/support/unit-page'
import VdrQuantity from './vdr-quantity.vue'

/**
 * Answers with the quantity it was sent. The calls pile up over the tests, since neither hook
 * clears them.
 */
const call = vi.fn(async (_name: string, { quantity }: CartAddRequest) => ({ code: 0, data: { item: { id: 1, quantity } } }))
const sent = () => call.mock.calls.map(([, { quantity }]) => quantity)

function draw(props: object) {
  const held = reactive({ modelValue: 5 as number | string | null | undefined })
  const take = (value: number | string | null | undefined) => (held.modelValue = value)
  const root = document.body.appendChild(document.createElement('div'))
  const stepper = { render: () => h(VdrQuantity, { ...props, ...held, 'onUpdate:modelValue': take }) }
  unitPage({ $callapi: call }).appOf(stepper).use(createPinia()).mount(root)
  const field = root.querySelector('input')!
  const type = async (text: string) => {
    field.focus()
    field.value = text
    field.dispatchEvent(new Event('input'))
    // Lets 700 ms of fake time pass, so a caller sees the field after its delayed work.
    await vi.advanceTimersByTimeAsync(700)
  }
  return { held, field, type }
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('an emptied field waits for its number, and is corrected when it is left', async () => {
  const { field, type } = draw({ stock: 50, canZero: false })
  await type('')
  expect([field.value, sent()]).toEqual(['', []])
  await type('12')
  expect([field.value, sent()]).toEqual(['12', [12]])
  await type('')
  field.blur()
  await vi.advanceTimersByTimeAsync(0)
  // Leaving the empty field sends 1, as zero is not allowed here.
  expect([field.value, sent()]).toEqual(['1', [12, 1]])
})

test('a load leaves what is being typed, and marks what it changes in the field', async () => {
  const { held, field, type } = draw({ stock: 50, needAddCart: false })
  await type('')
  held.modelValue = 5
  await nextTick()
  // The 5 that was loaded gives way to the empty text still being typed, in the parent too.
  expect([field.value, held.modelValue]).toEqual(['', ''])
  await type('12')
  const select = vi.spyOn(field, 'select')
  held.modelValue = 7
  await vi.advanceTimersByTimeAsync(0)
  expect([field.value, select.mock.calls.length]).toEqual(['7', 1])
})
