/*
 * Checks that a change is reported by exactly one check, that list order is ignored while length
 * counts, and that ids have the 8-4-4-4-12 form.
 */
import { expect, test } from 'vitest'
import { $comparer, $isArrayEqual, $uuidv4 } from './value'

test('a change is told once', () => {
  let zone = 3
  const changes = $comparer(() => zone, true)
  const told = [changes.check(), changes.check()]
  zone = 4
  expect([...told, changes.check(), changes.check()]).toEqual([true, true, false, true])
})

test('ids and lists', () => {
  expect($uuidv4()).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/)
  expect([$isArrayEqual([2, 1], [1, 2]), $isArrayEqual([1], [1, 1]), $isArrayEqual(null, [])]).toEqual([true, false, false])
})
