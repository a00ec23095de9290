/*
 * Runs the form's field functions on small lists of fields: which input and hint a field gets, how
 * its starting value is found, when its row is shown, and what is handed on at the end.
 */
import { expect, test } from 'vitest'
import { finalValue, inputOf, isShown, markVideo, rowsOf, valuesIn } from './fields'

const choices = [{ value: 1, name: '是' }]

// Input and hint are decided apart: with mode `other` a field with choices is edited as text yet
// still asks to choose. An empty list of choices counts as none.
test.each([
  [{ type: 'image', choices }, 'image', '请上传标题'],
  [{ type: 'address', disable: true }, 'address', '请设置标题'],
  [{ type: 'area' }, 'area', '请选择标题'],
  [{ type: 'number', choices }, 'choice', '请选择标题'],
  [{ choices, mode: 'multiselect', size: 'large' }, 'choices', '请选择标题'],
  [{ choices, mode: 'other' }, 'text', '请选择标题'],
  [{ type: 'number', size: 'large', choices: [] }, 'long text', '请填写标题'],
  [{ type: 'bool', disable: 1, placeholder: '开关' }, 'none', '开关'],
])('%j is edited with "%s" and asks "%s"', (field, input, placeholder) => {
  const [row] = rowsOf([{ name: 'a', title: '标题', ...field }])
  expect([inputOf(row!), row!.placeholder]).toEqual([input, placeholder])
})

test('a present key wins over the default; a row depends on values of the same type', () => {
  // The null yields no row but sets `b` apart; `c` has no default and starts as an empty text.
  const rows = rowsOf([{ name: 'a', default: 1 }, null, { name: 'b', default: 1, depends: { a: 1 } }, { name: 'c' }])
  expect(valuesIn({ a: null }, rows)).toEqual({ a: null, b: 1, c: '' })
  expect(valuesIn(undefined, rows)).toEqual({ a: 1, b: 1, c: '' })
  expect(rows.map((row) => row.apart)).toEqual([false, true, false])
  expect([1, '1'].map((a) => isShown(rows[1]!, { a }))).toEqual([true, false])
})

test('places that nobody chose are no value, and videos carry their mark once', () => {
  const [address, area] = rowsOf([
    { name: 'a', type: 'address' },
    { name: 'b', type: 'area' },
  ])
  // An area id of 0 means that nothing was chosen.
  expect([finalValue(address!, { address: '', area_id: 0 }), finalValue(area!, 0), finalValue(area!, 5301)]).toEqual([null, null, 5301])
  expect(['', 'a.mp4', 'a.mp4#video', ['a.mp4']].map(markVideo)).toEqual(['', 'a.mp4#video', 'a.mp4#video', ['a.mp4#video']])
})
