import { openOutside } from '@/runtime/outside'
import { platform } from '@/runtime/system'
import { $msg } from './dialogs'

export interface OutsideApp {
  ios?: { uri: string; url?: string }
  android?: { uri: string; apkurl?: string; package?: string }
}

/** Opens a link in the app that it belongs to; a refusal is shown. */
export async function openInSystem(link: string): Promise<void> {
  try {
    openOutside(link)
  } catch (error) {
    await $msg(JSON.stringify({ errMsg: (error as Error).message }))
  }
}

/** Starts another app. A browser cannot tell whether it is installed, so the link decides. */
export async function $launchApp(app: OutsideApp): Promise<void> {
  const uri = app[platform]?.uri
  if (uri) await openInSystem(uri)
}
