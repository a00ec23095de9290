/*
 * Pins the encoded form of a value and checks that decoding restores it, even when the URI
 * encoding was already undone.
 */
import { expect, test } from 'vitest'
import { $decodeData, $encodeData } from './encode'

test('encoded data is plain ASCII and comes back as it was, decoded once more or not', () => {
  expect($encodeData('abc')).toBe('ImFiYyI%3D')
  const data = { name: '花🌹>?', list: [1, null] }
  const text = $encodeData(data)
  expect(atob(decodeURIComponent(text))).toContain('\\u82b1\\ud83c\\udf39')
  expect([$decodeData(text), $decodeData(decodeURIComponent(text))]).toEqual([data, data])
  // The character lies outside the Base64 alphabet, so `atob` throws.
  expect(() => $decodeData('花')).toThrow()
})
