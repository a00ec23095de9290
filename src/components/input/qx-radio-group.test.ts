/*
 * Mounts a radio group under an owner that keeps its value empty whatever is tapped, then taps one
 * choice twice.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import QxRadioGroup from './qx-radio-group.vue'

vi.mock('@/services/monitor', () => ({ $monitor: vi.fn() }))

test("a choice that its owner did not take over is not shown, and can be tapped again; the group's key comes along", async () => {
  const onInput = vi.fn()
  const place = document.createElement('div')
  createApp(() => h(QxRadioGroup, { modelValue: '', choices: ['红', '粉'], groupKey: 'color', onInput })).mount(place)
  const pink = place.querySelectorAll('button')[1]!
  for (let tap = 0; tap < 2; tap++) {
    pink.click()
    // Lets Vue redraw between the taps, so that the second one meets the state the first has left.
    await nextTick()
  }
  expect(pink.getAttribute('aria-checked')).toBe('false')
  expect(onInput.mock.calls).toEqual([
    ['粉', 'color'],
    ['粉', 'color'],
  ])
})
