import { uploadFile } from '@/runtime/files'
import type { Actor } from '@/runtime/pages'
import { $callapi } from '@/services/api/api'
import { $isTempPath } from '@/services/config/image'
import { $doing, $done, $msg } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import type { UploadToken } from '@/types/app/upload.api'

/** What the media store answers for one file. */
export interface UploadedFile {
  url: string
  [key: string]: unknown
}

/**
 * Uploads local files one after the other and shows the progress. Rejects with the reason at the first failure, after
 * the user has been told.
 */
export async function $uploadFiles(by: Actor, paths: string | string[], tag = ''): Promise<UploadedFile[]> {
  const list = [paths].flat()
  $doing(by, '正在上传...')
  const reply = await $callapi(by, 'main/getUploadToken', { tag })
  const records: UploadedFile[] = []
  for (const [index, path] of list.entries()) {
    const counter = list.length > 1 ? `${index + 1}/${list.length}  ` : ''
    try {
      records.push(await uploadOneFile(by, path, reply?.data, counter))
    } catch (error) {
      const reason = (error as Error).message
      tellFailure(by, reason, path, tag)
      throw reason
    }
  }
  $done(by)
  return records
}

async function uploadOneFile(by: Actor, path: string, target: UploadToken | undefined, counter: string): Promise<UploadedFile> {
  if (!target?.action) throw new Error('没有取得上传地址')
  const response = await uploadFile({
    url: target.action,
    path,
    name: 'file',
    fields: { token: target.token },
    onProgress: (percent) => (percent < 100 ? $doing(by, `正在上传${counter}${percent}%`) : $done(by)),
  })
  const record = firstRecord(response.data)
  if (!record) throw new Error(`响应错误${JSON.stringify(response)},文件${path}`)
  return record
}

/** A record without an address is of no use: it would wipe out the picture that it stands for. */
function firstRecord(body: string): UploadedFile | undefined {
  try {
    const record = (JSON.parse(body) as UploadedFile[])[0]
    return record?.url ? record : undefined
  } catch {
    return undefined
  }
}

function tellFailure(by: Actor, reason: string, fpath: string, tag: string): void {
  const message = `上传失败:${reason}`
  $done(by)
  void $msg(message)
  $monitor({ event: 'upfail', message, fpath, tag }).catch(() => {})
}

/** The addresses in a field: one text joined by ";", or a list. */
const entriesOf = (value: unknown): unknown[] => (typeof value === 'string' ? value.split(';') : Array.isArray(value) ? value : [])

/**
 * Uploads every local file that the named fields of a record hold, each once, and puts its web address in its place.
 * After a failure the record is as it was.
 */
export async function $autoUploads<T extends object>(by: Actor, record: T, fields: (keyof T & string) | (keyof T & string)[]): Promise<T> {
  const values = record as Record<string, unknown>
  const names: string[] = [fields].flat()
  const paths = [...new Set(names.flatMap((name) => entriesOf(values[name]).filter($isTempPath)))] as string[]
  if (!paths.length) return record

  const files = await $uploadFiles(by, paths)
  const addresses = new Map<unknown, string>(paths.map((path, index) => [path, files[index]!.url]))
  for (const name of names) {
    const entries = entriesOf(values[name]).map((entry) => addresses.get(entry) ?? entry)
    if (entries.length) values[name] = typeof values[name] === 'string' ? entries.join(';') : entries
  }
  return record
}
