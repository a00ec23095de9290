import { downloadFile, saveFile } from '@/runtime/downloads'
import { openBrowser } from '@/runtime/outside'
import type { Actor } from '@/runtime/pages'
import { fetchNewestApp } from '@/runtime/restart'
import { $callapi } from '@/services/api/api'
import { $wrapUrl } from '@/services/config/url'
import { $doing, $done, $msg, $query, $t, $toast } from '@/services/dialogs/dialogs'
import { $restart } from '@/services/navigation/restart'
import type { UpdateInfo } from '@/types/app/lifecycle.api'
import type { ApiResult } from '@/types/contract'

export interface UpdateOptions {
  /** nothing is shown, and only a forced version is applied */
  silent?: boolean
  /** somebody waits for the answer, under the busy overlay; so it is unless the check is silent */
  awaited?: boolean
  /** hears of the version found; a false answer leaves it there */
  onVersion?: (update: UpdateInfo) => unknown
  onProgress?: (percent: number, text: string) => void
}

const LOADING = '下载中...'

/** Looks for a newer version and, where the user agrees, gets it. Resolves when the download has begun. */
export async function checkAppUpdate(by: Actor, options: UpdateOptions = {}): Promise<ApiResult<UpdateInfo> | null | undefined> {
  const { silent = false, awaited = !silent, onVersion } = options
  console.info('checking for an update')
  // the user may not have asked for this: the page goes on taking touches
  if (awaited) $doing(by, $t('请稍等...'), false)
  const reply = await $callapi(by, 'pre/checkUpdateV2')
  if (awaited) $done(by)

  const update = reply?.data
  if (!update?.version) return reply
  if (silent && !update.force) return
  if (onVersion && !onVersion(update)) return
  const isAsked = !silent && update.explain
  if (isAsked && !(await $query(by, `发现新版本 ${update.version}\n${update.explain}`))) return

  if (update.apk) void getPackage(by, update, options)
  else if (update.wgt) void renewApp(by, update, options)
  return reply
}

/** Installs the package that a link or a code names, provided that it is the very one which the server offers. */
export async function installPackage(by: Actor, address: string): Promise<void> {
  let last = 0
  $doing(by, LOADING)
  const download = await downloadFile($wrapUrl(address), (percent) => {
    if (percent > last) $doing(by, `下载中${(last = percent)}%...`)
  }).catch(() => null)
  const offered = download?.statusCode === 200 ? ((await $callapi(by, 'pre/checkUpdateV2'))?.data ?? {}) : undefined
  $done(by)
  if (!download || !offered) return void $msg('下载失败')
  const isOffered = !!offered.wgt && $wrapUrl(offered.wgt) === $wrapUrl(address) && (await isGenuine(download.file, offered.digest))
  if (isOffered) await renewApp(by, offered, {})
  else await $msg('安装更新失败[-2]：更新包未通过校验')
}

/** A full package is the phone's to install: a genuine one is handed to the browser's downloads. */
async function getPackage(by: Actor, update: UpdateInfo, options: UpdateOptions): Promise<void> {
  const report = reporter(options)
  if (!options.silent) void $toast('正在下载，下载完成将自动安装...')
  let last = 0
  const download = await downloadFile($wrapUrl(String(update.apk)), (percent) => {
    if (percent > last) report((last = percent), LOADING)
  }).catch(() => null)

  if (download?.statusCode === 200) {
    if (await isGenuine(download.file, update.digest)) saveFile(download.file, `vandoro-${update.version}.apk`)
    else await offerByHand(by, '安装APK失败', update, options)
    report(100, '已完成')
  } else if (!options.silent) void $msg('下载更新失败')
  report(0, LOADING)
}

/** The app's own files come from the server that serves the page: the next start runs the newest. */
async function renewApp(by: Actor, update: UpdateInfo, options: UpdateOptions): Promise<void> {
  const report = reporter(options)
  if (!options.silent) $doing(by, '正在安装更新文件...')
  try {
    await fetchNewestApp()
    console.info('安装wgt文件成功！')
    if (!options.silent) {
      $done(by)
      if (await $query(by, '安装更新成功，是否重启应用？')) void $restart()
    }
  } catch (error) {
    const { code = -1, message } = error as Error & { code?: number }
    console.error('the newest version could not be loaded', error)
    if (!options.silent) $done(by)
    await offerByHand(by, `安装更新失败[${code}]：${message}`, update, options)
  }
  report(100, '已完成')
  report(0, LOADING)
}

function reporter({ onProgress }: UpdateOptions) {
  return (percent: number, text: string) => {
    console.info('update', percent, text)
    onProgress?.(percent, text)
  }
}

/** Only a package that is the one the application server named may reach the phone's installer. */
async function isGenuine(file: Blob, digest?: string): Promise<boolean> {
  if (!digest || !crypto.subtle) return false
  const hash = new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()))
  return Array.from(hash, (byte) => byte.toString(16).padStart(2, '0')).join('') === digest.toLowerCase()
}

async function offerByHand(by: Actor, text: string, { url }: UpdateInfo, { silent }: UpdateOptions): Promise<void> {
  if (silent) return
  if ((await $query(by, url ? `${text}是否手动下载?` : text)) && url) openBrowser(url)
}
