import { rewindHistory } from './pages/history'

/** Starts the app anew from its entry page: everything in memory is gone, storage stays. */
export async function restartApp(entry: string): Promise<void> {
  await rewindHistory(entry)
  location.reload()
}
