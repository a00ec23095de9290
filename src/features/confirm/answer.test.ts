/*
 * Checks which delivery rule an order starts with, from a table of confirmation data and the
 * expected rule, or null when the buyer must choose.
 */
import { expect, test } from 'vitest'
import type { ConfirmData } from '@/types/confirm/confirm'
import { chooseRule } from './answer'

const [usual, other, last] = [{ id: 1, default: true, transfee: 20 }, { id: 2, transfee: 30 }, { id: 3 }]

/**
 * A fixed site lets every listed rule through and takes the last, so id 3 beats the default.
 */
const cases: [string, ConfirmData, unknown][] = [
  ['nothing known', {}, null],
  ['a rule that nobody has chosen', { advanceruledata: { rule: other, rules: [other, last] } }, null],
  ['the rule of the order that it goes into', { bigorder: {}, advanceruledata: { rule: other } }, other],
  ['the usual rule at a fee of its own', { rulefee: 35, advanceruledata: { rule: usual } }, { ...usual, transfee: 35 }],
  ['the usual one of the list keeps its fee', { rulefee: 35, advanceruledata: { rules: [usual, other] } }, usual],
  ['what the site has fixed', { forceid: 9, advanceruledata: { rules: [usual, other, last] } }, last],
]

test.each(cases)('%s', (_what, data, rule) => {
  expect(chooseRule(data)).toEqual(rule)
})
