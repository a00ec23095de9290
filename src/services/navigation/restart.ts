import { ENTRY_PAGE } from '@/runtime/pages'
import { restartApp } from '@/runtime/restart'
import { setStorage } from '@/runtime/storage'
import { APIURL_STORAGE_KEY } from '@/services/config/config'

export const $restart = () => restartApp(ENTRY_PAGE)

/** Points the app at another application server and starts it anew. */
export function $setApiUrl(url: string): void {
  setStorage(APIURL_STORAGE_KEY, url)
  void $restart()
}
