import { toBuffer } from 'qrcode'
import { serveFiles, type FileHandler } from '../core/files'

/** A picture of the QR code that holds the text. */
const drawQRCode: FileHandler = async ({ searchParams }, response) => {
  const text = searchParams.get('text')
  if (!text) return void response.writeHead(400).end()
  response.setHeader('Content-Type', 'image/png')
  response.end(await toBuffer(text, { width: 400, margin: 2 }))
}

serveFiles(/^\/utils\/qrcode$/, drawQRCode)
