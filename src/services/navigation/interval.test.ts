/*
 * Checks, on fake pages, that work tied to a page follows that page. The first test moves a fake
 * clock while one page covers another and counts the runs of two functions that share a period.
 * The second leaves waits open and closes their pages without an answer.
 */
import { expect, test, vi } from 'vitest'
import { APP, installPages, navigateBack, navigateTo, reLaunch } from '@/runtime/pages'
import { $clearInterval, $setInterval } from './interval'
import { $selectData } from './select'

const page = { title: '' }

test('periodic functions pause while another page covers theirs, and end when cleared', async () => {
  vi.useFakeTimers()
  installPages({ 'pages/a': page, 'pages/b': page }, {}, () => {})
  await reLaunch('/pages/a')
  const failing = vi.fn(() => {
    throw new Error('countdown')
  })
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const run = vi.fn()
  const ids = [$setInterval(failing, 1000), $setInterval(run, 1000)]
  vi.advanceTimersByTime(2000)
  await navigateTo('/pages/b')
  vi.advanceTimersByTime(5000)
  // Two ticks before the page was covered; the five under `pages/b` find another route on top and
  // run nothing.
  expect(run).toHaveBeenCalledTimes(2)
  navigateBack()
  vi.advanceTimersByTime(1000)
  expect([run.mock.calls.length, log.mock.calls.length]).toEqual([3, 3])
  // A repeated id, 0 and null match no registration, so they change nothing. The shared timer
  // stops with its last registration.
  for (const id of [...ids, ids[0], 0, null]) $clearInterval(id)
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})

test('a wait for a choice ends with the page, chosen or not, and at once when there is no such page', async () => {
  installPages({ 'pages/a': page, 'pages/b': page }, {}, () => {})
  await reLaunch('/pages/a')
  const outer = $selectData(APP, '/pages/b?key=1')
  const inner = $selectData(APP, '/pages/b')
  navigateBack()
  expect(await inner).toBeUndefined()
  navigateBack()
  expect(await outer).toBeUndefined()
  vi.spyOn(console, 'warn').mockReturnValue()
  expect(await $selectData(APP, '/pages/none')).toBeUndefined()
})
