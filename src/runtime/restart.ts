import { rewindHistory, syncHistory } from './pages/history'

/** Starts the app anew from its entry page: everything in memory is gone, storage stays. */
export async function restartApp(entry: string): Promise<void> {
  await rewindHistory(entry)
  location.reload()
}

const ASKED = 'restartAsked'
const MINUTE = 60_000

/** Whether a restart that the server asks for is made: once a minute at most, as calls of the start may be refused so, too. */
export function mayRestartAgain(): boolean {
  const last = Number(sessionStorage.getItem(ASKED))
  if (Date.now() - last < MINUTE) return false
  sessionStorage.setItem(ASKED, String(Date.now()))
  return true
}

/**
 * Whether a new document would come. It is the only help when a new version has taken the place of the app's files, and
 * when the browser remembers that a file which many need once failed to come.
 */
export const canReloadApp = (): Promise<boolean> =>
  fetchNewestApp().then(
    () => true,
    () => false,
  )

/** Loads the document anew, at the address of the page on top. */
export async function reloadApp(): Promise<void> {
  await syncHistory()
  location.reload()
}

/** Fetches the app's newest entry past every cache; the next start runs it. Rejects when the server has none to give. */
export async function fetchNewestApp(): Promise<void> {
  const response = await fetch(location.pathname, { cache: 'reload' })
  if (!response.ok) throw Object.assign(new Error('无法取得新版本'), { code: response.status })
  // the cache keeps it only when it has arrived whole
  await response.text()
}
