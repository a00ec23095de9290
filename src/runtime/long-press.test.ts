/*
 * Checks with fake timers that a finger moving 3 px within the second still counts as resting and
 * acts once, while one moving 30 px does not act, even though no scroll or cancel event is sent.
 */
import { expect, test, vi } from 'vitest'
import { h, render, withDirectives } from 'vue'
import { vLongPress } from './long-press'

test.each([
  ['rests', 3, 1],
  ['draws across, though nothing scrolls', 30, 0],
])('a finger that %s', (_, way, acts) => {
  vi.useFakeTimers()
  const act = vi.fn()
  render(
    h(() => withDirectives(h('p'), [[vLongPress, act]])),
    document.body,
  )
  const finger = (type: string, x: number) =>
    document.querySelector('p')!.dispatchEvent(new MouseEvent(type, { clientX: x, clientY: 50, bubbles: true }))
  finger('pointerdown', 50)
  finger('pointermove', 50 + way)
  vi.advanceTimersByTime(1000)
  expect(act).toHaveBeenCalledTimes(acts)
  render(null, document.body)
  vi.useRealTimers()
})
