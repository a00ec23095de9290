import type { IncomingMessage, ServerResponse } from 'node:http'
import { drawPicture } from './pictures'
import { serveUpload, takeUpload } from './uploads'

export type FileHandler = (url: URL, response: ServerResponse, request: IncomingMessage) => void | Promise<void>

/** What the server serves beside the API: pictures, sounds, QR codes, the tracker. */
export const files: [pattern: RegExp, handler: FileHandler][] = [
  [/^\/pictures\//, drawPicture],
  [/^\/upload$/, takeUpload],
  [/^\/uploads\//, serveUpload],
  [/^\/track$/, (_url, response) => void response.setHeader('Content-Type', 'application/json').end('{}')],
]
