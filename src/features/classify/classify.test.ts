/*
 * Checks the pure helpers behind the category browser: swatch fills, the sections and sort order
 * of the goods, and the links that lead from them. No page or request is involved, as every helper
 * gets plain values and returns plain values.
 */
import { expect, test } from 'vitest'
import type { ListedVariety } from '@/types/classify/classify.api'
import { grouped, nextState, sorted, type FilterState } from './arrange'
import { classifyLink, varietyLink, type Standpoint } from './links'
import { getBgColor } from './swatch'

const variety = (id: number, more: Partial<ListedVariety> = {}): ListedVariety => ({ id, name: `v${id}`, ...more })
const ids = (list: ListedVariety[]) => list.map(({ id }) => id)

// An edged name is read by position: 蓝边粉底 looks up 蓝色 and 粉色. 奇色 is not in the table, so 奇边白底 gets
// no fill. Other names try the whole name, then the first character, then the second, which is how
// 浅粉 becomes pink.
test.each([
  ['红边白底', 'linear-gradient(to right, #d71345, white, #d71345)'],
  ['蓝边粉底', 'linear-gradient(to right, #145b7d, deeppink, #145b7d)'],
  ['奇边白底', ''],
  ['白', 'whitesmoke'],
  ['白色', 'white'],
  ['緑', '#45b97c'],
  ['浅粉', 'pink'],
  ['香槟', 'linear-gradient(to right, #ee609c 50%, #b8cbb8)'],
  ['', 'linear-gradient(to right, #ee609c 50%, #b8cbb8)'],
])('%s is drawn as %s', (name, fill) => expect(getBgColor(name)).toBe(fill))

test('many colours in one', () => expect(getBgColor('多头玫瑰')).toMatch(/#00DBDE 0%.*#e222c7 100%/))

test('sections stand in the order in which they occur; what has none is 其他', () => {
  const group = (value: string) => ({ group: { id: 1, value } })
  const list = [variety(1, group('单头')), variety(2), variety(3, group('多头')), variety(4, group('单头')), variety(5, { group: null })]
  expect(grouped(list).map(([name, members]) => [name, ids(members)])).toEqual([
    ['单头', [1, 4]],
    ['其他', [2, 5]],
    ['多头', [3]],
  ])
})

test('taps go from descending to ascending to off, and one sort ends the other', () => {
  const list = [variety(1, { totalsales: 9, stocks: 5 }), variety(2, { totalsales: 10, stocks: 5 }), variety(3, { stocks: 40 })]
  // Carried through all six taps: the third turns the sort off, so the second round starts afresh.
  let state: FilterState = { sales: 0, stock: 0 }
  const tap = (action: 'sales' | 'stock' | 'reset') => ids(sorted(list, (state = nextState(state, action))))
  expect([tap('sales'), tap('sales'), tap('sales')]).toEqual([
    [2, 1, 3],
    [3, 1, 2],
    [1, 2, 3],
  ])
  // Stocks are 5, 5 and 40, so 3 leads, and the equal 1 and 2 keep their listed order.
  expect([tap('sales'), tap('stock'), tap('reset')]).toEqual([
    [2, 1, 3],
    [3, 1, 2],
    [1, 2, 3],
  ])
})

// A flag takes the place of `classifyid`, and the colour shows up only in the variety link. A
// category's own url replaces the group link but leaves the variety link as it was.
test.each<[Standpoint, string, string]>([
  [{ classify: { id: 12, name: '' } }, '/pages/mall/index?expand=true&keyword=PP88', '/pages/mall/index?whid=&classifyid=12&ppgroupid=7'],
  [
    { classify: { id: 'promote', name: '' }, whid: 1, colorid: 5 },
    '/pages/mall/index?expand=true&keyword=PP88,C5&flag=pbrand:促销商品&whid=1',
    '/pages/mall/index?whid=1&flag=pbrand:促销商品&ppgroupid=7',
  ],
  [{ classify: { id: 3, name: '' }, url: '/pages/zone/index' }, '/pages/mall/index?expand=true&keyword=PP88', '/pages/zone/index'],
  [{ classify: { id: 'qjd', name: '' } }, '/pages/mall/index?expand=true&keyword=PP88', '/pages/shop/list'],
])('%j leads to the goods', (at, ofVariety, ofGroup) => {
  const group = [variety(88, { group: { id: 7, value: '单头' } })]
  expect([varietyLink(group[0]!, at), classifyLink(at, group)]).toEqual([ofVariety, ofGroup])
})
