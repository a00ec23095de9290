import { prepareZXingModule, readBarcodes, type ReaderOptions } from 'zxing-wasm/reader'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

/** The kinds of code that the market's labels use, by the names that scanners give them. */
const KINDS = {
  QRCode: 'QR_CODE',
  EAN13: 'EAN_13',
  Codabar: 'CODABAR',
  Code128: 'CODE_128',
  ITF: 'CODE_25',
} as const

export interface ScannedCode {
  type: (typeof KINDS)[keyof typeof KINDS] | 'UPC_A'
  text: string
}

const options: ReaderOptions = { formats: Object.keys(KINDS) as (keyof typeof KINDS)[], maxNumberOfSymbols: 1, textMode: 'Plain' }
/** enough for a dense code that fills a part of the picture only */
const LONGEST_SIDE = 1600

let reader: Promise<unknown> | undefined

/** Loads the reader from our own files; its default would be a foreign host. One that failed is loaded again. */
export function loadReader(): Promise<unknown> {
  reader ??= prepareZXingModule({ overrides: { locateFile: () => wasm }, fireImmediately: true }).catch((error) => {
    reader = undefined
    throw error
  })
  return reader
}

const canvas = document.createElement('canvas')
const context = canvas.getContext('2d', { willReadFrequently: true })!

/** The first code found in a picture of that size. */
export async function readCode(picture: CanvasImageSource, width: number, height: number): Promise<ScannedCode | undefined> {
  await loadReader()
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const [found] = await readBarcodes(context.getImageData(0, 0, canvas.width, canvas.height), options)
  if (!found?.text) return undefined
  const type = KINDS[found.format as keyof typeof KINDS]
  // an EAN-13 that begins with 0 is a UPC-A, which is printed without it
  return type === 'EAN_13' && found.text.startsWith('0') ? { type: 'UPC_A', text: found.text.slice(1) } : { type, text: found.text }
}

/** The same for a picture file. Rejects when the browser cannot read it. */
export async function readCodeFile(file: Blob): Promise<ScannedCode | undefined> {
  const picture = await createImageBitmap(file)
  try {
    return await readCode(picture, picture.width, picture.height)
  } finally {
    picture.close()
  }
}
