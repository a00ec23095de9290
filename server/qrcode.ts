import { toBuffer } from 'qrcode'
import type { FileHandler } from './files'

/** A picture of the QR code that holds the text. */
export const drawQRCode: FileHandler = async ({ searchParams }, response) => {
  const text = searchParams.get('text')
  if (!text) return void response.writeHead(400).end()
  response.setHeader('Content-Type', 'image/png')
  response.end(await toBuffer(text, { width: 400, margin: 2 }))
}
