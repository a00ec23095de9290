import { downloadFile, saveFile } from '@/runtime/downloads'
import { openOutside, openOutsideApp } from '@/runtime/outside'
import type { Actor } from '@/runtime/pages'
import { platform } from '@/runtime/system'
import { withTap } from '@/services/device/tap'
import { $doing, $done, $msg, $toast } from '@/services/dialogs/dialogs'

/** Another app: the link that starts it, and where to get it when the phone has none that answers. */
export interface OutsideApp {
  ios?: { uri: string; url?: string }
  android?: { uri: string; apkurl?: string; package?: string }
}

/** Opens a link in the app that it belongs to; a refusal is shown. */
export const openInSystem = (link: string): Promise<void> => shown(async () => openOutside(link))

/** Starts another app, or leads to where it can be had. */
export async function $launchApp(by: Actor, app: OutsideApp): Promise<void> {
  console.info('another app is started', app)
  const { uri, source } = platform === 'ios' ? { ...app.ios, source: app.ios?.url } : { ...app.android, source: app.android?.apkurl }
  if (!uri) return
  if (!source) return openInSystem(uri)
  await shown(async () => {
    if (await openOutsideApp(uri)) return
    if (platform === 'ios') openOutside(source)
    else await getPackage(by, source)
  })
}

async function shown(open: () => Promise<void>): Promise<void> {
  try {
    await withTap('是否打开其他应用？', open)
  } catch (error) {
    await $msg(JSON.stringify({ errMsg: (error as Error).message }))
  }
}

/** Packages by address: one download for each while the app runs, and the file once it is there. */
const packages = new Map<string, Blob | undefined>()
/** percent between two notes of how far it is */
const STEP = 5

/** Gets an installer package. It goes to the phone's downloads: installing is for the phone to check and to ask. */
async function getPackage(by: Actor, address: string): Promise<void> {
  const file = packages.get(address)
  if (file) return saveFile(file, packageName(address))
  if (packages.has(address)) return void $toast('正在下载，请稍后再试!')

  packages.set(address, undefined)
  $doing(by, '正在下载...')
  let last = 0
  const download = await downloadFile(address, (percent) => {
    if (percent > last + STEP) $doing(by, `下载中${(last = percent)}%...`)
  }).catch(() => undefined)
  $done(by)
  if (download?.statusCode === 200) {
    packages.set(address, download.file)
    saveFile(download.file, packageName(address))
  } else {
    packages.delete(address)
    await $msg('下载更新失败')
  }
}

const packageName = (address: string) => /([^/?#]+\.apk)(?:[?#]|$)/.exec(address)?.[1] ?? 'app.apk'
