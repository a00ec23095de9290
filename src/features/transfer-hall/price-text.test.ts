/*
 * Types each string key by key; 12.345 loses its third decimal.
 */
import { expect, test } from 'vitest'
import { withKey } from './price-text'

test.each([
  ['.5', '5'],
  ['12.345', '12.34'],
  ['1..', '1.'],
  ['00', '00'],
])('the keys %s give %s', (keys, price) => expect([...keys].reduce(withKey, '')).toBe(price))
