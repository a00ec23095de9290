import { isGone, presentEra, type Actor } from '@/runtime/pages'
import { noteCall, willShowAct } from '@/services/changes/changes'
import { $showToast } from '@/services/dialogs/dialogs'
import type { ApiData, ApiName, ApiRequest, ApiResult } from '@/types/contract'
import { followAccount, mayChangeAccount, postChange } from './account'
import { changesCart, noteCartWrite } from './cart-writes'
import { handleFailure } from './failure'
import { apiAddress, apiBody, post, postQuietly, type Body } from './request'

const NO_NETWORK = '请求失败，请确保网络正常并开已启网络请求权限'
const DONE_BUT_NOT_SHOWN = '操作已成功，页面未能更新，请下拉刷新'

type Arguments<N extends ApiName> = object extends ApiRequest<N> ? [data?: ApiRequest<N>] : [data: ApiRequest<N>]
export type { Body }

/** `By` is the actor, or nothing where the function is bound to one. */
export interface CallApi<By extends unknown[]> {
  <N extends ApiName>(...call: [...By, name: N, ...data: Arguments<N>]): Promise<ApiResult<ApiData<N>> | null>
  /** a complete address, or a path on the server that is no API name */
  (...call: [...By, address: `/${string}` | `${string}://${string}`, data?: object]): Promise<ApiResult | null>
}

/** Calls a name, or an address, that is only known while the app runs. */
export async function callAny(by: Actor, path: string, data?: object | null): Promise<ApiResult<any> | null> {
  return send(by, path, apiBody(apiAddress(path), data))
}

async function send(by: Actor, path: string, body: Body): Promise<ApiResult | null> {
  // a failure here would be taken for that of the act
  const failure = willShowAct(by, path) ? DONE_BUT_NOT_SHOWN : undefined
  const ended = noteCall(by, path, body)
  const exchanged = exchange(by, apiAddress(path), body, failure)
  const reply = await (changesCart(path) ? noteCartWrite(exchanged) : exchanged)
  // what it changed may be looked at by now: the question of a refusal can wait long for its answer
  ended(!!reply && !reply.code)
  // a refusal is no success, whatever it carries
  if (!reply?.code) return reply
  return handleFailure(by, { ...reply, data: undefined }, (value) => send(by, path, { ...body, ...value }), failure)
}

/**
 * Calls the application server. Never rejects: null when no usable reply came (the user has been told), else the
 * reply, which after a refusal has a `code` other than 0 and never `data` (the user has been told as well).
 */
export const $callapi = callAny as CallApi<[by: Actor]>

/** The reply for what a page shows already, or null where it cannot be had, or is no longer the page's. Nobody is told. */
export async function askQuietly(by: Actor, path: string, data: object): Promise<ApiResult<any> | null> {
  const ended = noteCall(by, path, data)
  await followAccount()
  const isOutdated = () => isGone(by) || (!!by.page && by.page.era !== presentEra())
  const reply = isOutdated() ? null : await postQuietly<any>(path, data)
  const isGood = !!reply && !reply.code && !isOutdated()
  ended(isGood)
  return isGood ? reply : null
}

/** The same as a way to call: for what can be loaded at the user's wish as well. */
export const callQuietly = (by: Actor) => ((path: string, data = {}) => askQuietly(by, path, data)) as CallApi<[]>

/** Request fields that are given as a record or by a function. */
export function fieldsOf(param: unknown): Body {
  return ((typeof param === 'function' ? param() : param) ?? {}) as Body
}

async function exchange(by: Actor, address: string, body: Body, failure?: string): Promise<ApiResult | null> {
  // what a page has begun for one user is neither sent nor answered under another
  const era = by.page?.era
  const isOutdated = () => era !== undefined && era !== presentEra()
  const following = followAccount()
  if (following) await following
  if (isOutdated()) return null
  const isChange = mayChangeAccount(address)
  let reply
  try {
    reply = await (isChange ? postChange : post)(address, body)
  } catch (error) {
    const text = (error as Error).message
    $showToast(failure ?? (text.includes('request:fail') ? NO_NETWORK : text || '请求失败'), 'none')
    console.error(`${address} failed:`, text)
    return null
  }
  // a change may be found out before its own reply has come
  if (isOutdated() && !isChange) return null
  if (reply.statusCode !== 200) {
    $showToast(failure ?? `请求失败${reply.statusCode}`, 'none')
    return null
  }
  if (!reply.data) return null
  if (typeof reply.data !== 'object') {
    $showToast(failure ?? '请求失败', 'none')
    return null
  }
  return reply.data as ApiResult
}
