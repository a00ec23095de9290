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

export function fileOf(path: string): File | undefined {
  return files.get(path)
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

/** Posts one file as form data; the answer's text and status. Rejects when no answer came. */
export async function uploadFile(options: UploadOptions): Promise<{ statusCode: number; data: string }> {
  const address = options.path.split('#')[0]!
  const file: Blob = fileOf(address) ?? (await fetch(address).then((response) => response.blob()))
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
      else reject(new Error('uploadFile:fail'))
    }
    request.open('POST', options.url)
    request.send(form)
  })
}

/** Hands a file to the browser's downloads. Rejects when it cannot be fetched. */
export async function saveFile(url: string, name: string): Promise<void> {
  const response = await fetch(url)
  if (!response.ok) throw new Error(`downloadFile:fail ${response.status}`)
  const address = URL.createObjectURL(await response.blob())
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(address), NETWORK_TIMEOUT)
}
