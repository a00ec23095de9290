import { computed, ref, type ComputedRef } from 'vue'
import { usePage } from '@/runtime/pages'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { $send } from '@/services/api/send'
import { $toast } from '@/services/dialogs/dialogs'
import { useUserStore } from '@/store/user'
import type { ReminderRequest } from '@/types/app/reminder.api'

export interface Reminder extends Pick<ReminderRequest, 'key' | 'name' | 'link'> {
  /** how the storage key of its mark begins */
  mark: string
  /** said when it has been set */
  promise: string
  /** for which that is said, ms */
  duration: number
}

/** nobody hears when the storage changes */
const changes = ref(0)

/** A reminder that the server sends. The server cannot be asked whether it is set: the device keeps a mark for each user. */
export function useReminder(reminder: () => Reminder): { isOn: ComputedRef<boolean>; toggle: () => Promise<void> } {
  const store = useUserStore()
  const by = { page: usePage() }
  const markKey = computed(() => `${reminder().mark}${reminder().key}_uid_${store.user.id || ''}`)
  const isOn = computed(() => changes.value >= 0 && getStorage(markKey.value) === reminder().key)

  async function toggle(): Promise<void> {
    const { key, name, link, promise, duration } = reminder()
    const [wasOn, mark] = [isOn.value, markKey.value]
    if (!(await $send(by, '/api/updateUserSubscribe', { key, name, link, status: wasOn ? -1 : 0, auto: 1 }))) return
    if (wasOn) removeStorage(mark)
    else setStorage(mark, key)
    changes.value++
    void $toast(wasOn ? '取消提醒成功' : promise, duration)
  }

  return { isOn, toggle }
}
