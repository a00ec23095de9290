/*
 * Checks both ways an operation can settle. The callbacks go into a copy, so the caller's options
 * gain no `success` or `fail`.
 */
import { expect, test, vi } from 'vitest'
import { $await } from './await'

test('callbacks become a promise, and the options stay as they were', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const options = { n: 2 }
  expect(await $await<number, typeof options>(({ n, success }) => success(n * 2), options)).toBe(4)
  expect(options).toEqual({ n: 2 })
  await expect($await(({ fail }) => fail('no'))).rejects.toBe('no')
})
