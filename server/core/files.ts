import type { IncomingMessage, ServerResponse } from 'node:http'

export type FileHandler = (url: URL, response: ServerResponse, request: IncomingMessage) => void | Promise<void>

export const files: [pattern: RegExp, handler: FileHandler][] = []

/** Enters what the server serves beside the API under the paths that fit: pictures, sounds, web pages, exports. */
export const serveFiles = (pattern: RegExp, handler: FileHandler): void => void files.push([pattern, handler])
