import { removeStorage } from '@/runtime/storage'
import { $toast } from '@/services/dialogs/dialogs'

/** Opens an embedded mini-program. They need a container that a browser does not have. */
export async function $launchUniMp(_appid: string, _path: string): Promise<void> {
  await $toast('当前环境不支持！')
}

/** Forgets what is stored of an embedded mini-program; its next start installs it anew. */
export const $removeUniMp = (appid: string): void => removeStorage(`mp_${appid}_info`)
