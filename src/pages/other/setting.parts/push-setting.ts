import { computed, ref, shallowRef, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { useUserStore } from '@/store/user'
import type { UserSetting } from '@/types/account/security.api'

/** Whether the user takes push notices. The switch moves at once; the server hears its moves one after another. */
export function usePushSetting() {
  const { $callapi } = usePageActions()
  const saved = shallowRef<UserSetting>({ apppush: false })
  /** where the switch stands until the server has answered */
  const wanted = ref<boolean>()
  let moves = 0

  async function load(): Promise<void> {
    const before = moves
    const loaded = (await $callapi('user/getUserSetting'))?.data
    // what has been switched or saved meanwhile is newer
    if (loaded && before === moves) saved.value = loaded
  }

  async function setPush(on: boolean): Promise<void> {
    const isSaving = wanted.value !== undefined
    moves++
    wanted.value = on
    if (isSaving) return
    let sent: boolean | undefined
    while (wanted.value !== undefined && wanted.value !== sent) {
      sent = wanted.value
      // not by `$send`, which would keep a quick second tap from the switch
      saved.value = (await $callapi('user/setUserSetting', { ...saved.value, apppush: sent }))?.data ?? saved.value
    }
    wanted.value = undefined
    moves++
  }

  const store = useUserStore()
  watch(
    () => store.user.id,
    (id) => {
      saved.value = { apppush: false }
      wanted.value = undefined
      if (id) void load()
    },
  )

  return { apppush: computed(() => wanted.value ?? !!saved.value.apppush), load, setPush }
}
