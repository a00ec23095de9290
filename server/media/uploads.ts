import { randomBytes } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import { keepFromRunning, serveFiles, type FileHandler } from '../core/files'

/** The media store: keeps uploaded files and serves them again, as long as the server runs. */
interface Stored {
  type: string
  bytes: Buffer
}

const MOST_BYTES = 1_000_000_000
const store = new Map<string, Stored>()
const tokens = new Set<string>()

export function uploadToken(): string {
  const token = randomBytes(16).toString('hex')
  tokens.add(token)
  return token
}

/** Takes one file as form data, with the token of its run. */
const takeUpload: FileHandler = async (url, response, request) => {
  const form = await new Response(Readable.toWeb(request) as ReadableStream, {
    headers: { 'Content-Type': request.headers['content-type'] ?? '' },
  })
    .formData()
    .catch(() => null)
  const file = form?.get('file')
  const answer = (status: number, body: unknown) =>
    void response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))

  if (!tokens.has(String(form?.get('token')))) return answer(403, { error: 'bad token' })
  if (!(file instanceof File)) return answer(400, { error: 'no file' })
  const name = randomBytes(12).toString('hex') + (/\.\w{1,5}$/.exec(file.name)?.[0] ?? '')
  keep(name, { type: file.type || 'application/octet-stream', bytes: Buffer.from(await file.arrayBuffer()) })
  answer(200, [{ url: `${url.origin}/uploads/${name}`, name: file.name, size: file.size }])
}

/** Keeps a file that the server has written itself; the answer is its address. */
export function publish(origin: string, extension: string, type: string, bytes: Buffer): string {
  const name = `${randomBytes(12).toString('hex')}.${extension}`
  keep(name, { type, bytes })
  return `${origin}/uploads/${name}`
}

function keep(name: string, file: Stored): void {
  store.set(name, file)
  let total = 0
  for (const { bytes } of store.values()) total += bytes.length
  for (const [oldest, { bytes }] of store) {
    if (total <= MOST_BYTES || oldest === name) return
    store.delete(oldest)
    total -= bytes.length
  }
}

/** Serves a stored file. Every size ("!box") is the picture itself; the frame of a video is a drawn still. */
const serveUpload: FileHandler = (url, response, request) => {
  const file = store.get(url.pathname.slice('/uploads/'.length).split('!')[0]!)
  if (!file) return void response.writeHead(404).end()
  keepFromRunning(response)
  if (url.search.startsWith('?vframe/')) return void response.setHeader('Content-Type', 'image/svg+xml').end(STILL)

  sendBytes(response, request, file)
}

/** Players ask for a video piece by piece. */
export function sendBytes(response: ServerResponse, request: IncomingMessage, file: { type: string; bytes: Buffer }): void {
  response.setHeader('Content-Type', file.type)
  response.setHeader('Accept-Ranges', 'bytes')
  const size = file.bytes.length
  const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '')
  if (!range) return void response.end(file.bytes)
  const from = Number(range[1])
  const to = Math.min(Number(range[2] || size - 1), size - 1)
  if (from > to) return void response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end()
  response.writeHead(206, { 'Content-Range': `bytes ${from}-${to}/${size}` }).end(file.bytes.subarray(from, to + 1))
}

const STILL =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 90"><rect width="160" height="90" fill="#2f4a3c"/>' +
  '<circle cx="62" cy="48" r="20" fill="#e5738f"/><circle cx="92" cy="40" r="24" fill="#f3a6b8"/><circle cx="104" cy="60" r="15" fill="#d6486c"/></svg>'

serveFiles(/^\/upload$/, takeUpload)
serveFiles(/^\/uploads\//, serveUpload)
