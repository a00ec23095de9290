import { ref, type Ref } from 'vue'
import { getStorage, setStorage } from '@/runtime/storage'
import { useFirstActions } from '@/services/actions/first-actions'
import { $version } from '@/services/config/config'

const KEY = 'version'

/** Whether the user has yet to hear what the installed version brings. A new installation has nothing to tell. */
export function useVersionNotice(): { showUpdate: Ref<boolean>; disagree: () => void; showdetail: () => void } {
  const { $goto } = useFirstActions()
  const record = getStorage<{ version?: string; isread?: boolean }>(KEY)
  const showUpdate = ref(!!record && (record.version !== $version || record.isread !== true))
  if (!record) noteRead()

  function noteRead(): void {
    setStorage(KEY, { version: $version, isread: true })
  }

  function disagree(): void {
    showUpdate.value = false
    noteRead()
  }

  function showdetail(): void {
    disagree()
    void $goto(`/pages/news/detail?tag=update&source=${$version}`)
  }

  return { showUpdate, disagree, showdetail }
}
