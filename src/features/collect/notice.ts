import { ref, type Ref } from 'vue'
import { getStorage, setStorage } from '@/runtime/storage'
import { formatDate } from '@/services/format/time'

/** when the user closed the notice */
const CLOSED = 'hide-collectpicklist-notice'

/** The notice above the goods: one who closed it sees it again on the next day. */
export function useNotice(): { noticeText: Ref<string>; showNotice: Ref<boolean>; checkShowNotice: () => void; setNotice: () => void } {
  const noticeText = ref('')
  const showNotice = ref(false)

  function checkShowNotice(): void {
    const closed = getStorage(CLOSED)
    showNotice.value = !closed || new Date(String(closed)).toDateString() !== new Date().toDateString()
  }

  function setNotice(): void {
    showNotice.value = false
    setStorage(CLOSED, formatDate(new Date(), 'yyyy/MM/dd hh:mm:ss'))
  }

  return { noticeText, showNotice, checkShowNotice, setNotice }
}
