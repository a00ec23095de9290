/*
 * Checks how ids are read, matched to areas and written back, and how they widen into leaves and
 * fold up again.
 */
import { expect, test } from 'vitest'
import { areasWith, changedValue, idsIn, offeredAreas } from './area-choice'
import { idsOf, leavesOf, treeOf } from './tree-checks'

const country = [
  {
    id: 1,
    name: '云南',
    sub: [
      {
        id: 11,
        name: '昆明',
        sub: [
          { id: 12, name: '五华' },
          { id: 13, name: '盘龙' },
          { id: 14, name: '' },
        ],
      },
    ],
  },
  { id: 2, name: '四川', sub: [{ id: 21, name: '成都' }] },
]

test('a text gives only its numbers, and the choice follows the tree', () => {
  const ids = idsIn('13,abc,0,12,13,99')
  // "abc" and 0 are dropped, 99 matches no area, and the Set swallows the second 13.
  expect(areasWith(offeredAreas(country), new Set(ids)).map(({ name }) => name)).toEqual(['五华', '盘龙'])
})

test('only the branches to allowed areas are offered', () => {
  // 14 is allowed but nameless, so it is left out like the branches without an allowed area.
  expect(offeredAreas(country, new Set([13, 14]))).toEqual([
    { id: 1, name: '云南', sub: [{ id: 11, name: '昆明', sub: [{ id: 13, name: '盘龙' }] }] },
  ])
})

// The old value sets the form of the new one, and 0 counts as empty.
test.each([
  ['12', [], ''],
  [[12], [], []],
  ['', [12, 13], '12,13'],
  [0, [], undefined],
  [['12', 13], [12, 13], undefined],
])('the value %j with the choice %j becomes %j', (value, ids, told) => {
  expect(changedValue(value, ids)).toEqual(told)
})

test('a whole city stays one id until a district is taken out of it', () => {
  const tree = treeOf(offeredAreas(country), { valueKey: 'id', textKey: 'name', childrenKey: 'sub' })
  const given = new Set(['11'])
  const leaves = leavesOf(tree, given)
  // 2 was not given, so its leaf 21 is told instead.
  expect(idsOf(tree, new Set([...leaves, ...tree[1]!.leaves]), given)).toEqual([11, 21])
  expect(idsOf(tree, new Set(leaves.slice(1)), given)).toEqual([13])
})
