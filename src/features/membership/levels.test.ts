/*
 * Pins how a member's code and month's spend become the progress on a level card, the next level
 * and the rights shown. Cards and rights go by index in the level table, not by code: code 20 sits
 * at index 3.
 */
import { expect, test } from 'vitest'
import { levelIndex, nextLevel, progressOnCard, rightsOf } from './levels'

const consum = { VIP1: 3000, VIP2: 8000, VIP3: 20_000, VIP4: 50_000, VIP5: 100_000 }

// For code 20, card 4 needs 50000: 5000.4 leaves 44999.6, rounded to 45000, while the percentage
// stays unrounded, hence `closeTo`.
test.each([
  [0, 0, 5000, undefined],
  [20, 2, 5000, { text: '当前等级已高于V1', percent: 100 }],
  [20, 3, 5000, { text: '还需消费15000元下月等级为V3', percent: 25 }],
  [20, 4, 5000.4, { text: '还需消费45000元下月等级为V4', percent: expect.closeTo(10, 1) }],
  [20, 3, 20_500, { text: '下月等级为V3', percent: 100 }],
  [20, 6, 5000, undefined],
  [50, 6, 5000, { text: '已达到最高等级VIP5', percent: 100 }],
])('a member of code %i on card %i, having spent %d', (vipflag, card, monthsumproductfee, progress) => {
  expect(progressOnCard(card, { vipflag, consum, monthsumproductfee })).toEqual(progress)
})

test('the next level is the first threshold ahead, else the highest under its own name', () => {
  const viplevels = { 20000: 'VIP3', 3000: 'VIP1', 8000: 'VIP2' }
  expect(nextLevel({ viplevels, monthsumproductfee: 5000 })).toMatchObject({
    text: '还需消费3000元下月等级为vip2',
    percent: 62.5,
    threshold: 8000,
  })
  expect(nextLevel({ viplevels, monthsumproductfee: 25_000 })).toMatchObject({ text: '下月等级为vip3', percent: 100, threshold: 20_000 })
  expect(nextLevel({})).toBeUndefined()
})

test('rights are inherited unless they are for one level only', () => {
  const rights = [
    { level: 'v1', title: 'b' },
    { level: 'vn', title: 'a' },
    { level: 'v0', title: 'only', only: true },
  ]
  // Index 2 loses the right of v0 alone; the rest keep the order of the list, not of the levels.
  expect([0, 1, 2].map((index) => rightsOf(index, rights).map(({ title }) => title))).toEqual([['a'], ['a', 'only'], ['b', 'a']])
  // `undefined` becomes NaN, which no key is below, so the index is held at 0.
  expect([undefined, 1, 15, 50].map(levelIndex)).toEqual([0, 1, 2, 6])
})
