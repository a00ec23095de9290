/*
 * Walks one selection through toggling, a shrinking list and a change of mode, each step building
 * on the marks left before.
 */
import { expect, test } from 'vitest'
import { nextTick, ref } from 'vue'
import { useSelection } from './selection'

test('rows, groups and all are marked; a change of mode and a row that has gone leave nothing behind', async () => {
  const [a, b, c] = [{ id: 1 }, { id: 2 }, { id: 3 }]
  const rows = ref([a, b, c])
  const selection = useSelection(() => rows.value)

  selection.toggle([a])
  // a is marked already, so the pair is cleared instead of completed.
  selection.toggle([a, b])
  expect(selection.selected()).toEqual([])
  selection.toggle([a, b])
  expect([selection.selected(), selection.isAll]).toEqual([[a, b], false])
  selection.toggleAll()
  expect(selection.isAll).toBe(true)

  rows.value = [b]
  expect(selection.selected()).toEqual([b])
  selection.isEdit = true
  // The watcher that clears the marks runs only after this tick.
  await nextTick()
  expect(selection.selected()).toEqual([])
  rows.value = []
  expect(selection.isAll).toBe(false)
})
