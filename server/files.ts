import type { IncomingMessage, ServerResponse } from 'node:http'
import { drawPicture } from './pictures'

export type FileHandler = (url: URL, response: ServerResponse, request: IncomingMessage) => void | Promise<void>

/** What the server serves beside the API: pictures, sounds, QR codes, the tracker. */
export const files: [pattern: RegExp, handler: FileHandler][] = [
  [/^\/pictures\//, drawPicture],
  [/^\/track$/, (_url, response) => void response.setHeader('Content-Type', 'application/json').end('{}')],
]
