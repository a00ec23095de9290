/*
 * Checks when the explanation and the phone's own request appear, with both replaced by mocks. A
 * grant stays in the module's table from test to test, so each test uses a kind of permission of
 * its own.
 */
import { expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { arePermitted, requestPermission } from '@/runtime/permissions'
import { $query } from '@/services/dialogs/dialogs'
import { $checkPermission } from './permission'

vi.mock('@/services/dialogs/dialogs', () => ({ $query: vi.fn() }))
vi.mock('@/runtime/permissions', () => ({ arePermitted: vi.fn(), requestPermission: vi.fn() }))

test('calls are explained once though the phone allows them, and a no is a no', async () => {
  vi.mocked(arePermitted).mockResolvedValue(true)
  vi.mocked(requestPermission).mockResolvedValue(1)
  // The first call gets a no, which is not kept as a grant; the second gets a yes and the third
  // finds the grant, hence two questions for three calls.
  vi.mocked($query).mockResolvedValueOnce(false).mockResolvedValue(true)
  expect(await $checkPermission(APP, 'call')).toBe(false)
  expect(await $checkPermission(APP, 'call')).toBe(true)
  expect(await $checkPermission(APP, 'call')).toBe(true)
  expect($query).toHaveBeenCalledTimes(2)
})

test('a refused permission is explained again, a granted one never', async () => {
  vi.mocked($query).mockReset().mockResolvedValue(true)
  vi.mocked(arePermitted).mockResolvedValue(false)
  // The explanation is accepted both times, but the first request yields -1, so the next call has
  // to explain and ask again.
  vi.mocked(requestPermission).mockResolvedValueOnce(-1).mockResolvedValue(1)
  expect(await $checkPermission(APP, 'record', '为什么')).toBe(false)
  expect(await $checkPermission(APP, 'record')).toBe(true)
  expect(await $checkPermission(APP, 'record')).toBe(true)
  expect(vi.mocked($query).mock.calls[0]).toEqual([APP, '为什么'])
  expect($query).toHaveBeenCalledTimes(2)
  expect(await $checkPermission(APP, 'something else')).toBe(true)
})
