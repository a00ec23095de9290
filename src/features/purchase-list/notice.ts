import { ref } from 'vue'
import { $getStorage, $setStorage } from '@/services/device/storage'

/** A notice that stays closed for the rest of the day on which the buyer has closed it. */
export function useNotice(key: string) {
  const text = ref('')
  const isOpen = ref(false)

  const closedToday = () => new Date(String($getStorage(key))).toDateString() === new Date().toDateString()

  function take(remark: string | undefined, isShown: boolean | undefined): void {
    text.value = remark ?? ''
    isOpen.value = isShown !== false && !!text.value && !closedToday()
  }

  function close(): void {
    isOpen.value = false
    $setStorage(key, String(new Date()))
  }

  return { text, isOpen, take, close }
}
