/*
 * Opens a mini-program in the embedded container, first bringing its package up to date. The
 * launch asks the server for the current package, lets update compare that with two stored
 * records, and opens the result only if the page is still there. One record holds the package info
 * by appid, the other names the appid that last installed under a uniid.
 */
import { needCode } from '@/runtime/need-code'
import { isGone, type Actor } from '@/runtime/pages'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api/api'
import { isOwnServer } from '@/services/config/config'
import { $doing, $done, $toast } from '@/services/dialogs/dialogs'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { MiniProgramInfo } from '@/types/embedded/embedded.api'

type Container = typeof import('@/runtime/embedded/container')

const infoKey = (appid: string) => `mp_${appid}_info`
/**
 * Two programs can share a uniid, and the later install takes the place; this record shows whose
 * package lies there now.
 */
const ownerKey = (uniid: string) => `uni_2_app_${uniid}`

/** Opens an embedded mini-program, after installing its package where the server names another than the device has. */
export const $launchUniMp = oneAtATime(launch, (by) => by.page)

async function launch(by: Actor, appid: string, path: string): Promise<void> {
  $doing(by, '正在打开')
  try {
    const info = (await $callapi(by, 'pre/getUniMpInfo', { appid }))?.data
    if (!info) return
    const container = await needCode(() => import('@/runtime/embedded/container'))
    if (!container) return
    const current = await update(by, container, appid, info)
    // The page may have gone during the download. The package stays installed and recorded, so the
    // next start can open it at once.
    if (!current || isGone(by)) return
    const opening = { id: current.uniid, path: path.replace(/^\//, ''), extraData: { _from: 'vandr' }, icon: current.licon }
    if (!(await container.open(opening))) void $toast('当前环境不支持！')
  } finally {
    // Runs on the early returns and on errors too, so the progress note does not stay behind.
    $done(by)
  }
}

/** What is installed afterwards; nothing when that failed, and the user has been told. */
async function update(by: Actor, container: Container, appid: string, info: MiniProgramInfo): Promise<MiniProgramInfo | undefined> {
  const stored = getStorage<MiniProgramInfo>(infoKey(appid)) || undefined
  // The kept icon is reused as long as the icon address is the same, even when the package itself
  // is replaced.
  const licon = stored?.icon === info.icon ? stored?.licon : undefined
  const isSame = stored && stored.version === info.version && stored.wgturl === info.wgturl && stored.icon === info.icon
  if (isSame && getStorage(ownerKey(info.uniid)) === appid && (await container.isInstalled(info.uniid))) return { ...info, licon }

  $doing(by, '正在更新...')
  const isSafe = String(info.wgturl).startsWith('https://') || isOwnServer(info.wgturl)
  const file = isSafe && (await container.download(info.wgturl))
  if (!file) return void $toast('更新失败!')
  if (!(await container.install(info.uniid, file))) return void $toast('安装失败!')
  // Both records follow the install: a failed one leaves them as they were, and the next start
  // tries again.
  setStorage(ownerKey(info.uniid), appid)
  const installed = { ...info, licon: info.icon ? (licon ?? (await container.keepIcon(info.icon))) : undefined }
  setStorage(infoKey(appid), installed)
  return installed
}

/** Forgets what is stored of an embedded mini-program; its next start installs it anew. */
export const $removeUniMp = (appid: string): void => removeStorage(infoKey(appid))
