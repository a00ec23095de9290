import { canOpenFile, downloadFile, openFile, saveFile } from '@/runtime/downloads'
import type { Actor } from '@/runtime/pages'
import { $wrapUrl } from '@/services/config/url'
import { $checkPermission } from '@/services/device/permission'
import { $doing, $done, $query, $toast } from '@/services/dialogs/dialogs'
import { recordIn } from '@/services/format/value'
import { saveToAlbum } from './album'

/** A file as the server names it, and what is to happen to it. */
export interface FileToSave {
  url: string
  isImage?: boolean
  /** the file's name without its extension */
  title?: string
  fileType?: string
  /** offers to show the file once it is saved */
  open?: boolean
  share?: boolean
}

const isLocal = (url: string) => url.startsWith('blob:')

/** Downloads a file and saves it to the phone. Every outcome is shown; nothing rejects. */
export async function $downloadSaveFile(by: Actor, request: FileToSave): Promise<void> {
  if (!(await $checkPermission(by, 'save'))) return
  $doing(by, '正在下载...')
  const download = await downloadFile(isLocal(request.url) ? request.url : $wrapUrl(request.url)).catch((error: Error) =>
    console.warn('download failed:', error.message),
  )
  if (download?.statusCode !== 200 || (await isRefusal(download.file))) return say(by, '下载失败')

  $doing(by, '正在保存...')
  const name = fileName(request, download.file.type)
  try {
    if (request.isImage) {
      $done(by)
      return await saveToAlbum(by, download.file, name, '已保存到手机相册!')
    }
    saveFile(download.file, name)
  } catch {
    return say(by, '保存失败')
  }
  const extension = name.slice(name.lastIndexOf('.') + 1).toLowerCase()
  // what the browser cannot show opens from the phone's downloads
  if (!request.open || !canOpenFile(extension)) return say(by, `已保存到${name}`)
  $done(by)
  // a window opens only within a tap, and the one that began the download is over
  if ((await $query(by, `已保存到${name}，是否打开？`)) && !openFile(download.file, extension)) void $toast('打开失败')
}

export const $downloadSaveImage = (by: Actor, url: string): Promise<void> => $downloadSaveFile(by, { url, isImage: true })

/** The server refuses with status 200 and a `code`, also where a file was asked for. */
const isRefusal = async (file: Blob): Promise<boolean> =>
  file.type.includes('json') && !!recordIn<{ code?: number }>(await file.text())?.code

function say(by: Actor, text: string): void {
  $done(by)
  void $toast(text)
}

/** "发票.pdf" from what the server says, else the name in the address, without the mark of a picture's size. */
function fileName({ url, title, fileType }: FileToSave, contentType: string): string {
  const [, base, extension] = /([^/?#!]*?)(?:\.(\w+))?(?:![a-z]+)?(?:[?#].*)?$/.exec(url) ?? []
  const type = fileType || extension || /^image\/(\w+)/.exec(contentType)?.[1]
  return `${title || base || Date.now()}${type ? `.${type}` : ''}`
}
