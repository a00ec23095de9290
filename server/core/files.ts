import type { IncomingMessage, ServerResponse } from 'node:http'

export type FileHandler = (url: URL, response: ServerResponse, request: IncomingMessage) => void | Promise<void>

export const files: [pattern: RegExp, handler: FileHandler][] = []

/** Enters what the server serves beside the API under the paths that fit: pictures, sounds, web pages, exports. */
export const serveFiles = (pattern: RegExp, handler: FileHandler): void => void files.push([pattern, handler])

/** For whatever hands out what somebody has uploaded: it never runs as a page of this origin. */
export function keepFromRunning(response: ServerResponse): ServerResponse {
  return response
    .setHeader('Content-Security-Policy', "sandbox; default-src 'none'; style-src 'unsafe-inline'")
    .setHeader('X-Content-Type-Options', 'nosniff')
}
