import { postJson, type PostReply } from '@/runtime/request'
import { sharedMap } from '@/runtime/shared'
import { getStorage } from '@/runtime/storage'
import { BASE_VERSION, platform } from '@/runtime/system'
import { $apiurl, $version, $wxatag, isOwnServer } from '@/services/config/config'
import { $sleep } from '@/services/timing/sleep'
import type { ZoneInfo } from '@/types/account/user'
import type { ApiResult, CommonFields } from '@/types/contract'
import { deviceToken } from './token'

/** What goes out to the application server, and how. It needs nothing else of the app, so that it can begin first. */
export type Body = Record<string, unknown>

/** "getUserArea" → "…/api/new/main/getUserArea" */
export function apiAddress(path: string): string {
  if (path.includes('://')) return path
  const named = path.includes('/') ? path : `main/${path}`
  return $apiurl + (named.startsWith('/') ? named : `/api/new/${named}`)
}

/** Where the user buys, as the server has said last. */
export const storedZone = (): Partial<ZoneInfo> => getStorage<ZoneInfo>('zoneinfo') || {}

export function apiBody(address: string, data?: object | null, zone = storedZone()): Body {
  const body = JSON.parse(JSON.stringify(data ?? {})) as Body
  const mayCarryToken = !('_token' in body) && isOwnServer(address)
  return { ...body, ...commonFields(zone), ...(mayCarryToken && { _token: deviceToken() }) }
}

function commonFields({ zrid }: Partial<ZoneInfo>): CommonFields {
  const _zrid = parseInt(String(zrid), 10)
  return { _version: $version, _platform: $wxatag, _base: BASE_VERSION, _system: platform, ...(_zrid && { _zrid }) }
}

/**
 * Which account the device token stands for. All browser tabs share the token, so the one that changes the account, or
 * learns of a change, leaves its id in the storage; a tab that finds another id there asks the server before it sends.
 * The id of one whose sign-in has expired stands there with a minus. He is a visitor, whose pages stay until another signs in.
 */
export const ACCOUNT_MARK = '_account'

const asked = sharedMap<Promise<PostReply>>('asked')
/** holds something once nobody comes for such calls any more */
const ended = sharedMap<true>('asking ended')
const keyOf = (address: string, body: Body) => address + JSON.stringify(body)

/** Sends a call that is sure to come, perhaps from a `zone` that has just become known; who makes it finds it under way. */
export function askAhead(path: string, data: object, zone?: ZoneInfo): Promise<PostReply> {
  if (ended.size) throw new Error(`too late to ask ahead for ${path}`)
  const address = apiAddress(path)
  const body = apiBody(address, data, zone)
  const reply = post(address, body)
  const key = keyOf(address, body)
  asked.set(key, reply)
  // who comes later than a failure asks anew
  reply.then(
    ({ statusCode }) => statusCode === 200 || asked.delete(key),
    () => asked.delete(key),
  )
  return reply
}

/** What nobody has come for when the first page has its contents is out of date from then on. */
export function forgetAhead(): void {
  asked.clear()
  ended.set('ended', true)
}

/** Ends when every call asked ahead has its answer, or after `atMost` ms. */
export const answeredAhead = (atMost: number): Promise<unknown> => Promise.race([Promise.allSettled(asked.values()), $sleep(atMost)])

export function post(address: string, body: Body): Promise<PostReply> {
  const key = keyOf(address, body)
  const early = asked.get(key)
  asked.delete(key)
  return early ?? postJson(address, body, { 'App-Platform': 'app-plus' })
}

/** The server's reply, or null where no usable one came. The user is told nothing. */
export async function postQuietly<D>(path: string, data: object): Promise<ApiResult<D> | null> {
  const address = apiAddress(path)
  const reply = await post(address, apiBody(address, data)).catch(() => null)
  return reply?.statusCode === 200 && typeof reply.data === 'object' ? (reply.data as ApiResult<D> | null) : null
}
