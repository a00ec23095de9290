import { computed, reactive, ref, watch } from 'vue'

interface Row {
  id: number
}

export type Selection<T extends Row> = ReturnType<typeof useSelection<T>>

/** The edit mode of a list, and which of its rows are marked. What is no longer listed is not selected. */
export function useSelection<T extends Row>(listed: () => T[]) {
  const isEdit = ref(false)
  const marked = reactive(new Set<number>())
  const has = ({ id }: Row) => marked.has(id)
  const selected = computed(() => listed().filter(has))
  const isAll = computed(() => selected.value.length > 0 && selected.value.length === listed().length)
  const clear = () => marked.clear()
  watch(isEdit, clear)

  function mark(rows: Row[], on: boolean): void {
    for (const { id } of rows) {
      if (on) marked.add(id)
      else marked.delete(id)
    }
  }

  return reactive({
    isEdit,
    isAll,
    selected: () => selected.value,
    clear,
    /** a group counts as marked while one of its rows is */
    hasAny: (rows: Row[]) => rows.some(has),
    toggle: (rows: Row[]) => mark(rows, !rows.some(has)),
    toggleAll: () => mark(listed(), !isAll.value),
  })
}
