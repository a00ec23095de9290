import { computed, ref, shallowRef, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { useUserStore } from '@/store/user'
import type { UserSetting } from '@/types/account/security.api'

/** Whether the user takes push notices. The switch moves at once; the server hears its moves one after another. */
export function usePushSetting() {
  const { $callapi } = usePageActions()
  /** the user's settings; until the server has told them, a change would send half a record */
  const saved = shallowRef<UserSetting>()
  /** where the switch stands until the server has answered */
  const wanted = ref<boolean>()
  let moves = 0

  /** Tells whether the settings are known. */
  async function load(): Promise<boolean> {
    const before = moves
    const reply = await $callapi('user/getUserSetting')
    // who has never saved any has no record
    const loaded = reply && !reply.code ? (reply.data ?? { apppush: false }) : undefined
    // what has been switched or saved meanwhile is newer
    if (loaded && (!saved.value || before === moves)) saved.value = loaded
    return !!saved.value
  }

  async function setPush(on: boolean): Promise<void> {
    const isSaving = wanted.value !== undefined
    moves++
    wanted.value = on
    if (isSaving) return
    if (store.user.id && !saved.value && !(await load())) return void (wanted.value = undefined)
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
      saved.value = undefined
      wanted.value = undefined
      if (id) void load()
    },
  )

  return { apppush: computed(() => wanted.value ?? !!saved.value?.apppush), load, setPush }
}
