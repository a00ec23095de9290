/*
 * Checks how chosen filter options survive a change of groups.
 */
import { expect, test } from 'vitest'
import { withChoice } from './kept-choice'

const group = (key: string, ...ids: number[]) => ({ key, title: key, range: ids.map((id) => ({ id })) })

test('a choice stays in sight under new groups, also where they lack its option or its group', () => {
  // `norm` has nothing chosen and is dropped; 1 is put before the offered 2 and 7; of `length`
  // only the chosen 4 returns.
  const before = { groups: [group('colour', 1, 2), group('length', 3, 4), group('norm', 5, 6)], chosen: [[1, 2], [4], []] }
  expect(withChoice([group('brand', 9), group('colour', 2, 7)], before, 'id')).toEqual({
    groups: [group('brand', 9), group('colour', 1, 2, 7), group('length', 4)],
    chosen: [[], [1, 2], [4]],
  })
})
