/*
 * Types synthetic keys on a page and checks which of them reach the scan callback. Both listeners
 * start on page b, so the second replaces the first, and going back ends that one before 6902 is
 * typed.
 */
import { expect, test, vi } from 'vitest'
import { installPages, navigateBack, navigateTo, reLaunch } from '@/runtime/pages'
import { $startHardScan } from './hard-scan'

let time = 0

function type(text: string, gap: number, field?: HTMLInputElement): void {
  time += 1000
  for (const key of [...text, 'Enter']) {
    const event = new KeyboardEvent('keydown', { key, bubbles: true })
    // The own property shadows the event's read-only time, so keys lie exactly `gap` ms apart
    // without any waiting.
    Object.defineProperty(event, 'timeStamp', { value: (time += gap) })
    ;(field ?? document.body).dispatchEvent(event)
    if (field && key !== 'Enter') field.value += key
  }
}

test('quick keys are a scan and leave a field as it was; a page has one listener, which ends with it', async () => {
  installPages({ a: {}, b: {} }, {}, () => {})
  await reLaunch('a')
  await navigateTo('b')
  const [replaced, heard] = [vi.fn(), vi.fn()]
  $startHardScan(replaced)
  $startHardScan(heard)
  const field = document.body.appendChild(document.createElement('input'))
  type('12', 50, field)
  type('D-6901', 49, field)
  expect(field.value).toBe('12')
  navigateBack()
  type('6902', 5)
  expect(heard.mock.calls).toEqual([['D-6901']])
  expect(replaced).not.toHaveBeenCalled()
})
