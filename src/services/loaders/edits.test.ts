/*
 * Checks that loading again replaces what the user left alone and keeps what he changed, for a
 * form's record and for the rows of a list. Each test takes a first load, changes something as a
 * user would, takes another load and compares. settle then moves the line: what stood or was sent
 * by then no longer counts as an edit.
 */
import { expect, test } from 'vitest'
import { reactive, ref } from 'vue'
import { useEdits, useRowEdits } from './edits'

// Each case gives what is typed over the first load and what must stand after the second. '1'
// counts as the loaded 1, an equal list as the same one, and an empty text as a missing field, so
// none of these is an edit.
test.each([
  ['untouched', {}, { name: '新名', count: 2, images: ['b'] }],
  ['typed', { name: '我的' }, { name: '我的', count: 2, images: ['b'] }],
  ['emptied', { name: '', images: [] }, { name: '', count: 2, images: [] }],
  ['written another way', { count: '1', images: ['a'], video: '' }, { name: '新名', count: 2, images: ['b'], video: '' }],
  ['of no load', { remark: '急' }, { name: '新名', count: 2, images: ['b'], remark: '急' }],
])('a field that is %s after a load', (_how, typed, after) => {
  const form = ref<Record<string, unknown>>({})
  const edits = useEdits(() => form.value)
  edits.take({ name: '旧名', count: 1, images: ['a'] })
  // a form hands back a new record
  form.value = { ...form.value, ...typed }
  edits.take({ name: '新名', count: 2, images: ['b'] })
  expect(form.value).toEqual(after)
  // After settle even a typed name gives way, while fields that the load does not bring stay.
  edits.settle()
  edits.take({ name: '更新的名' })
  expect(form.value).toEqual({ ...after, name: '更新的名' })
})

// A field is kept or replaced whole: the pushed row makes all of rules an edit, so the first row
// stays at '2' and does not become '3'.
test('rows added to in place are the user’s too', () => {
  const form = reactive({ rules: [{ min: '1' }] })
  const edits = useEdits(() => form)
  edits.take({ rules: [{ min: '2' }] })
  form.rules.push({ min: '' })
  edits.take({ rules: [{ min: '3' }] })
  expect(form.rules).toEqual([{ min: '2' }, { min: '' }])
})

test('rows keep what is ticked and typed, page by page; new ones begin as the page says', () => {
  const rowsOf = (...ids: number[]) => reactive(ids.map((id) => ({ id, selected: true, typed: '', price: id })))
  const edits = useRowEdits<{ id: number; selected: boolean; typed: string; price: number }>('selected', 'typed')
  const [first, further] = [rowsOf(1, 2), rowsOf(3)]
  edits.take(first)
  edits.take(further)
  // Only selected and typed are named as the user's fields, so the price of 99 is lost to the
  // fresh 1.
  Object.assign(first[0]!, { selected: false, price: 99 })
  further[0]!.typed = '5'
  const again = [rowsOf(4, 1), rowsOf(3)] as const
  for (const page of again) edits.take(page)
  expect(again.flat().map((row) => Object.values(row))).toEqual([
    [4, true, '', 4],
    [1, false, '', 1],
    [3, true, '5', 3],
  ])
  edits.settle(again[1])
  const last = rowsOf(1, 3)
  edits.take(last)
  expect(last.map(({ selected, typed }) => [selected, typed])).toEqual([
    [false, ''],
    [true, ''],
  ])
})

test('only what the user has changed since is his edit, not what was handed in or only stands there', () => {
  const rowsOf = (...counts: (number | string)[]) => reactive(counts.map((count, id) => ({ id, count })))
  const edits = useRowEdits<{ id: number; count: number | string }>('count')
  const rows = rowsOf(5, 5, 5)
  edits.take(rows)
  rows[0]!.count = '7'
  rows[1]!.count = '8'
  // Copied as sent, so that the '9' typed afterwards is not taken for handed in: settle notes '8',
  // and '9' still differs from it.
  const sent = edits.edited().map((row) => ({ ...row }))
  expect(sent).toEqual([
    { id: 0, count: '7' },
    { id: 1, count: '8' },
  ])
  rows[1]!.count = '9'
  edits.settle(sent)
  expect(edits.edited()).toEqual([{ id: 1, count: '9' }])
  const fresh = rowsOf(6, 8)
  edits.take(fresh)
  expect(fresh.map(({ count }) => count)).toEqual([6, '9'])
  expect(edits.edited()).toEqual([{ id: 1, count: '9' }])
})
