/*
 * Routes a request to a file handler, a steering or an API handler, and writes the reply. An API
 * call is noted under its device, may be bent by a test, and otherwise runs in the market of that
 * device. Whatever the handler returns or throws becomes a record with a code, sent as JSON.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout as sleep } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import type { ApiResult } from '../../src/types/contract'
import { inMarket } from './clock'
import { setDeviceCookie } from './cookie'
import { noteCall, takeBend, deviceOf, type Bend } from './devices'
import { files } from './files'
import { Answer, handlers, Refusal, type Context } from './handlers'
import { steer } from './steer'

const API = /^\/api\/new\/([\w-]+\/[\w-]+)$/
const STEER = /^\/stand-in\/(\w+)$/

/** Answers a request that is the application server's; false for any other. */
export async function answer(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  const url = new URL(request.url ?? '/', `http://${request.headers.host ?? 'localhost'}`)
  // a few calls are named by their whole path
  const api = handlers.has(url.pathname) ? url.pathname : API.exec(url.pathname)?.[1]
  const steering = STEER.exec(url.pathname)?.[1]
  const file = files.find(([pattern]) => pattern.test(url.pathname))
  if (!api && !steering && !file) return false

  response.setHeader('Access-Control-Allow-Origin', '*')
  response.setHeader('Access-Control-Allow-Headers', '*')
  // A preflight ends here, so it is neither noted as a call nor uses up a bend.
  if (request.method === 'OPTIONS') response.end()
  else if (file) await file[1](url, response, request)
  else {
    const body = await readJson(request)
    if (steering) sendJson(response, { code: 0, data: await steer(steering, body as { token: string }, url.origin) })
    else await answerCall(api!, body, url.origin, response)
  }
  return true
}

async function answerCall(api: string, body: Record<string, unknown>, origin: string, response: ServerResponse): Promise<void> {
  const device = deviceOf(String(body._token ?? ''), origin)
  noteCall(device, api, body)
  setDeviceCookie(response, device)
  // Taken after the call is noted, so bent calls are recorded too. A bend with only a delay waits
  // and then lets the handler run; one that replaces the answer returns before the handler can
  // change any state.
  const bend = takeBend(device, api)
  if (bend?.delay) await sleep(bend.delay)
  if (bend && sendBent(bend, response)) return
  // The market follows the handler through its awaits, which lets now() find the right clock
  // without being given a device.
  const result = await inMarket(device.market, () => callHandler(api, body, { device, origin }))
  // records keep the addresses of pictures as the device that made them knew the server; another may know it by another name
  const others = [...device.market.origins].filter((other) => other !== origin)
  // The slash ends the match, so that an origin on port 517 is not found inside one on port 5173.
  sendText(
    response,
    others.reduce((text, other) => text.replaceAll(`${other}/`, `${origin}/`), JSON.stringify(result)),
  )
}

async function callHandler(api: string, body: Record<string, unknown>, context: Context): Promise<ApiResult> {
  const handler = handlers.get(api)
  if (!handler) {
    console.error(`[server] unknown API "${api}"`)
    return { code: 404, msg: `没有接口 ${api}` }
  }
  try {
    const result = await handler(body, context)
    // The spread comes last, so an Answer can replace code 0 with its own.
    return result instanceof Answer ? { code: 0, ...result.result } : { code: 0, msg: '', data: result }
  } catch (error) {
    // Here the spread comes first: the extra fields cannot replace the refusal's code and msg.
    if (error instanceof Refusal) return { ...error.more, code: error.code, msg: error.msg }
    console.error(`[server] ${api} failed`, error)
    return { code: 500, msg: '服务器错误' }
  }
}

function sendBent(bend: Bend, response: ServerResponse): boolean {
  if (bend.drop) response.destroy()
  else if (bend.reply) sendJson(response, bend.reply)
  else if (bend.status || bend.body !== undefined) {
    response.statusCode = bend.status ?? 200
    response.end(bend.body ?? '')
  } else return false
  return true
}

const sendJson = (response: ServerResponse, value: unknown) => sendText(response, JSON.stringify(value))

function sendText(response: ServerResponse, json: string): void {
  response.setHeader('Content-Type', 'application/json; charset=utf-8')
  // Short replies gain little from gzip, and a client that does not name it in its request gets
  // plain text.
  const isWorthIt = json.length > 1000 && /\bgzip\b/.test(String(response.req.headers['accept-encoding']))
  if (isWorthIt) response.setHeader('Content-Encoding', 'gzip')
  response.end(isWorthIt ? gzipSync(json) : json)
}

async function readJson(request: IncomingMessage): Promise<Record<string, unknown>> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  try {
    return JSON.parse(Buffer.concat(chunks).toString()) as Record<string, unknown>
  } catch {
    // An empty or malformed body counts as a request without fields.
    return {}
  }
}
