/*
 * Pairs URL patterns with the functions that answer them. A pattern that ends in $ fits a complete
 * path, the others everything below a prefix. No path fits two of the present patterns, so their
 * order does not matter until one is added that overlaps. The tracker gets an empty JSON object
 * and nothing is recorded.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { openInApp } from './app-links'
import { drawCaptcha } from './captcha'
import { drawPayLogo, serveCashier } from './pay-page'
import { drawPicture } from './pictures'
import { drawIcon } from './pictures/icons'
import { drawPoster } from './posters'
import { drawQRCode } from './qrcode'
import { takeSnapshot } from './snapshots'
import { playFile, speak } from './sounds'
import { serveUpload, takeUpload } from './uploads'
import { playVideo } from './videos'
import { serveWebPage } from './web-pages'

/**
 * A handler writes its answer into response itself; the return value only lets it be asynchronous.
 */
export type FileHandler = (url: URL, response: ServerResponse, request: IncomingMessage) => void | Promise<void>

/** What the server serves beside the API: pictures, sounds, QR codes, the tracker. */
export const files: [pattern: RegExp, handler: FileHandler][] = [
  [/^\/pictures\//, drawPicture],
  [/^\/icons\//, drawIcon],
  [/^\/videos\//, playVideo],
  [/^\/upload$/, takeUpload],
  [/^\/uploads\//, serveUpload],
  [/^\/static\/wav\//, playFile],
  [/^\/utils\/tts\.mp3$/, speak],
  [/^\/utils\/qrcode$/, drawQRCode],
  [/^\/utils\/urlimg\//, takeSnapshot],
  [/^\/utils\/genposter\.\w+$/, drawPoster],
  [/^\/utils\/verifycode\.gif$/, drawCaptcha],
  [/^\/(h5|me|shop|sup)\//, serveWebPage],
  [/^\/pages\//, openInApp],
  [/^\/pay\/logo\//, drawPayLogo],
  [/^\/pay\/cashier$/, serveCashier],
  [/^\/track$/, (_url, response) => void response.setHeader('Content-Type', 'application/json').end('{}')],
]
