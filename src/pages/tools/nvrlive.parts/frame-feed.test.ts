/*
 * Drives `FrameFeed` on fake timers with a mocked fetch, so minutes of polling run at once. It
 * covers the delay between frames, the measured rate, the retry after a failure and the end of the
 * feed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchFrame } from '@/runtime/frames'
import { delayOf, FrameFeed } from './frame-feed'

vi.mock('@/runtime/frames')
const fetched = vi.mocked(fetchFrame)

beforeEach(() => {
  vi.useFakeTimers()
  fetched.mockReset()
})
afterEach(() => void vi.useRealTimers())

// 0 means no wish and gives 500, not the lower bound of 20. With false as the second argument the
// delay is 30 seconds, whatever was asked.
test('the camera sets the pace, within bounds', () => {
  expect([10, 8000, 0, 250].map((asked) => delayOf(asked, true))).toEqual([20, 5000, 500, 250])
  expect(delayOf(250, false)).toBe(30_000)
})

test('new frames make the rate, repeated ones let it fall to nothing', async () => {
  let number = 0
  // The picture's number keeps rising while the tag stops at 50, so a feed still showing 'p50' has
  // ignored repeated tags.
  fetched.mockImplementation(async () => ({ picture: `p${++number}`, tag: String(Math.min(number, 50)), next: 100 }))
  const feed = new FrameFeed('https://cam/1.live', true)
  void feed.fetch()
  await vi.advanceTimersByTimeAsync(4500)
  expect(feed.rate).toBeCloseTo(10.3, 1)
  await vi.advanceTimersByTimeAsync(47_000)
  expect([feed.picture, feed.rate]).toEqual(['p50', 0])
})

test('a failure is tried again after a second, but not one that comes after the end', async () => {
  fetched.mockResolvedValue(null)
  const feed = new FrameFeed('https://cam/1.live?k=1', true)
  void feed.fetch()
  await vi.advanceTimersByTimeAsync(1500)
  expect(fetched).toHaveBeenCalledTimes(2)
  void feed.fetch()
  // Stops while the third request is unanswered; neither its failure nor the retry already waiting
  // may fetch again.
  feed.stop()
  await vi.advanceTimersByTimeAsync(5000)
  expect(fetched).toHaveBeenCalledTimes(3)
  expect(fetched).toHaveBeenLastCalledWith(expect.stringMatching(/\?k=1&_t=\d+$/))
})
