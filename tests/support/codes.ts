import { readFileSync } from 'node:fs'
import { prepareZXingModule, writeBarcode, type WriterOptions } from 'zxing-wasm/writer'

/** Draws codes, for the pictures and the camera film that the scanner is tested with. */
prepareZXingModule({
  overrides: { wasmBinary: new Uint8Array(readFileSync('node_modules/zxing-wasm/dist/writer/zxing_writer.wasm')).buffer },
})

export async function drawCode(text: string, format: WriterOptions['format']): Promise<Buffer> {
  const { image, error } = await writeBarcode(text, { format, scale: 4 })
  if (!image) throw new Error(error)
  return Buffer.from(await image.arrayBuffer())
}

const WIDTH = 640
const HEIGHT = 480

/** A film of a code that lies still, as raw frames that Chromium takes for its camera. */
export async function filmCode(text: string): Promise<Buffer> {
  const { symbol } = await writeBarcode(text, { format: 'QRCode' })
  const side = Math.floor(200 / symbol.width)
  const [left, top] = [(WIDTH - side * symbol.width) >> 1, (HEIGHT - side * symbol.height) >> 1]
  const light = Buffer.alloc(WIDTH * HEIGHT, 235)
  for (let y = 0; y < side * symbol.height; y++) {
    for (let x = 0; x < side * symbol.width; x++) {
      const value = symbol.data[Math.floor(y / side) * symbol.width + Math.floor(x / side)]!
      light[(top + y) * WIDTH + left + x] = value ? 235 : 16
    }
  }
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, Buffer.alloc((WIDTH * HEIGHT) / 2, 128)])
  return Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420\n`), frame, frame, frame])
}
