import { NETWORK_TIMEOUT } from './request'

export interface Download {
  statusCode: number
  file: Blob
}

/** Fetches a file into memory. Rejects when no answer came, or nothing more for too long. */
export async function downloadFile(url: string, onProgress: (percent: number) => void = () => {}): Promise<Download> {
  const silence = new AbortController()
  let timer = setTimeout(() => silence.abort(), NETWORK_TIMEOUT)
  try {
    const response = await fetch(url, { signal: silence.signal })
    const total = Number(response.headers.get('Content-Length'))
    const reader = response.body?.getReader()
    const chunks: BlobPart[] = []
    let received = 0
    for (let part = await reader?.read(); part && !part.done; part = await reader!.read()) {
      clearTimeout(timer)
      timer = setTimeout(() => silence.abort(), NETWORK_TIMEOUT)
      chunks.push(part.value)
      received += part.value.length
      if (total) onProgress(Math.floor((100 * received) / total))
    }
    const type = response.headers.get('Content-Type') ?? ''
    return { statusCode: response.status, file: new Blob(chunks, { type }) }
  } finally {
    clearTimeout(timer)
  }
}

/** Hands a file to the browser's downloads, where the phone finds it. */
export function saveFile(file: Blob, name: string): void {
  const address = URL.createObjectURL(file)
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(address), NETWORK_TIMEOUT)
}

/** Kinds that a browser shows itself and that run no code: an opened file stands on the app's own origin. */
const SHOWN_TYPES: Record<string, string> = {
  pdf: 'application/pdf',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  txt: 'text/plain',
}

export const canOpenFile = (extension: string): boolean => Object.hasOwn(SHOWN_TYPES, extension)

/** Shows a file in a window of its own; to be called within a tap. False when the browser keeps the window shut. */
export function openFile(file: Blob, extension: string): boolean {
  const address = URL.createObjectURL(new Blob([file], { type: SHOWN_TYPES[extension] }))
  return !!window.open(address, '_blank')
}
