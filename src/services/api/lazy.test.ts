/*
 * Checks how long loaded data is shared and when it is fetched anew. The call to the server is
 * replaced, so loads can be counted, and the clock is moved by hand to age them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { callAny } from './api'
import { $lazy, $lazyApi } from './lazy'

vi.mock('./api', () => ({ callAny: vi.fn(), fieldsOf: (param: unknown) => param ?? {} }))
const call = vi.mocked(callAny)

beforeEach(() => {
  vi.useFakeTimers()
  call.mockReset()
})
afterEach(() => vi.useRealTimers())

test('all who ask share one load until its time is over; a lost one is not kept', async () => {
  call.mockResolvedValueOnce(null).mockResolvedValue({ data: { 7: 'W1A7' } })
  expect(await $lazy('nfcmarks')).toBeUndefined()
  // Both ask before the reply has come, so they share the second load; the first was lost and left
  // nothing behind.
  expect(await Promise.all([$lazy('nfcmarks'), $lazy('nfcmarks')])).toEqual([{ 7: 'W1A7' }, { 7: 'W1A7' }])
  vi.advanceTimersByTime(299_000)
  await $lazy('nfcmarks')
  expect(call).toHaveBeenCalledTimes(2)
  // 299 and 1 seconds make the 300 after which the data is loaded again. The read in between has
  // not prolonged it.
  vi.advanceTimersByTime(1000)
  await $lazy('nfcmarks')
  expect(call).toHaveBeenCalledTimes(3)
})

test('the dictionary gives its entries by id too; an empty one is asked for again', async () => {
  call.mockResolvedValueOnce(null).mockResolvedValueOnce({ data: { color: [{ id: 3, value: '红色' }], level: null } })
  expect(await $lazy('datadic')).toBeUndefined()
  // A list that is null still gets a map, an empty one.
  expect(await $lazy('datadic')).toMatchObject({ color_map: { 3: { value: '红色' } }, level_map: {} })
})

test('the first call of an API name sets how long its data is kept', async () => {
  call.mockResolvedValue({ data: { value: 1 } })
  await $lazyApi('pre/getSetting')
  vi.advanceTimersByTime(20_000)
  // After 20 seconds the shorter `timeout` given here has no effect, and no second load follows.
  await $lazyApi({ api: 'pre/getSetting', timeout: 10 })
  expect(call).toHaveBeenCalledTimes(1)
  await expect($lazy('nothing')).rejects.toThrow('NOT Lazy: nothing')
})
