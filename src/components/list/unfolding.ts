import { reactive, ref, shallowRef, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'

/**
 * What a row shows when it is unfolded, asked for when it is first wanted. After its list was loaded again the row stays
 * as the user has left it, and the details follow.
 */
export function useUnfolding<D>(row: () => unknown, ask: () => Promise<D | undefined>) {
  const { $busy } = usePageActions()
  const isOpen = ref(false)
  const details = shallowRef<D>()
  const failed = ref(false)

  async function load(): Promise<void> {
    const asked = row()
    const answer = await ask()
    // those of a row that has been loaded again meanwhile are on their way
    if (asked !== row()) return
    details.value = answer ?? details.value
    failed.value = !details.value
  }

  async function toggle(): Promise<void> {
    isOpen.value = !isOpen.value
    if (isOpen.value && !details.value) await $busy(load)
  }

  watch(row, () => {
    if (isOpen.value) void load()
    else details.value = undefined
  })

  return reactive({ isOpen, details, failed, load, toggle })
}
