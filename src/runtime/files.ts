import { NETWORK_TIMEOUT } from './request'

/**
 * Picked files are handed around as local addresses ("blob:…"). The file behind one is kept as long as the
 * app lives, with its name and kind, so that a page can show it and upload it later.
 */
const files = new Map<string, File>()

export function keepFile(file: File): string {
  const path = URL.createObjectURL(file)
  files.set(path, file)
  return path
}

export function dropFile(path: string): void {
  if (files.delete(path)) URL.revokeObjectURL(path)
}

export interface UploadOptions {
  url: string
  /** a local address; what follows "#" is the caller's own mark */
  path: string
  /** name of the form field that carries the file */
  name: string
  fields?: Record<string, string>
  onProgress?: (percent: number) => void
}

/** Posts one file as form data; the answer's text and status. Rejects, with a text for the user, when none came. */
export async function uploadFile(options: UploadOptions): Promise<{ statusCode: number; data: string }> {
  const address = options.path.split('#')[0]!
  const file = files.get(address) ?? (await readLocal(address))
  const form = new FormData()
  for (const [name, value] of Object.entries(options.fields ?? {})) form.append(name, value)
  form.append(options.name, file, file instanceof File ? file.name : 'file')

  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest()
    // a large file may take long; what may not is silence
    let silence = setTimeout(() => request.abort(), NETWORK_TIMEOUT)
    request.upload.onprogress = (event) => {
      clearTimeout(silence)
      silence = setTimeout(() => request.abort(), NETWORK_TIMEOUT)
      if (event.lengthComputable) options.onProgress?.(Math.round((event.loaded / event.total) * 100))
    }
    request.onloadend = () => {
      clearTimeout(silence)
      if (request.status) resolve({ statusCode: request.status, data: request.responseText })
      else reject(new Error('网络中断，文件没有传完'))
    }
    request.open('POST', options.url)
    request.send(form)
  })
}

/** A picture of the app itself, or a file that is gone since the app was started anew. */
async function readLocal(address: string): Promise<Blob> {
  const response = await fetch(address).catch(() => null)
  if (!response?.ok) throw new Error('找不到文件，请重新选择')
  return response.blob()
}
