/*
 * Checks stepping and typing of a quantity against least quantity, stock and purchase limit, each
 * case giving the exact tuple with or without a message.
 */
import { expect, test } from 'vitest'
import { corrected, stepDown, stepUp, type StepBounds } from './steps'

/**
 * A maxquantity of 0 sets no limit here: typing 50 is cut to the stock of 30, not to 0.
 */
const bounds = (more: Partial<StepBounds>): StepBounds => ({ stock: 30, minquantity: 10, maxquantity: 0, canZero: true, ...more })

// The steps are computed while the table is built, so each test only compares a finished result.
test.each([
  ['the first plus gives the least quantity, whatever the stock', stepUp(0, bounds({ stock: 8 })), [10]],
  ['the stock is the limit', stepUp(3, bounds({ stock: 3, maxquantity: 5 })), [3, '库存不足']],
  ['the purchase limit is the limit', stepUp(5, bounds({ maxquantity: 5 })), [5, '已达到最大限购量']],
  ['a minus at the least gives none', stepDown(10, bounds({})), [0]],
  ['unless there has to be some', stepDown(10, bounds({ canZero: false })), [10, '不能再减少了']],
  ['below the least a minus changes nothing', stepDown(4, bounds({})), [4]],
  ['too much is cut', corrected('50', bounds({})), [30, '库存不足']],
  ['a negative number becomes the least', corrected('-3', bounds({})), [10]],
  ['no number is none', corrected('x', bounds({})), [0]],
  ['or the least', corrected('0.5', bounds({ canZero: false })), [10]],
  ['a little stays', corrected('4', bounds({})), [4]],
])('%s', (_, step, expected) => expect(step).toEqual(expected))
