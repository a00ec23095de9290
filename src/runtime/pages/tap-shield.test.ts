/*
 * One click is remembered across two changes: each call covers the spot, even after the first
 * shield has gone.
 */
import { expect, test, vi } from 'vitest'
import { shieldTap } from './tap-shield'

test('a spot takes no second tap when what it has sent is followed by what it has opened', () => {
  const shields = () => document.querySelectorAll('[data-shield]').length
  vi.spyOn(Element.prototype, 'animate').mockReturnValue({ finished: Promise.resolve() } as unknown as Animation)
  // A `detail` of 0 would clear the remembered tap.
  document.body.dispatchEvent(new MouseEvent('click', { detail: 1, clientX: 50, clientY: 50, bubbles: true }))
  shieldTap()
  expect(shields()).toBe(1)
  document.querySelector('[data-shield]')!.remove()
  shieldTap()
  expect(shields()).toBe(1)
})
