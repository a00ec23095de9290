import { forPage } from '@/runtime/pages/acting'
import { $showToast } from '@/services/dialogs/dialogs'
import type { ApiData, ApiName, ApiRequest, ApiResult } from '@/types/contract'
import { handleFailure } from './failure'
import { apiAddress, apiBody, post, type Body } from './request'

const NO_NETWORK = '请求失败，请确保网络正常并开已启网络请求权限'

type Arguments<N extends ApiName> = object extends ApiRequest<N> ? [data?: ApiRequest<N>] : [data: ApiRequest<N>]
export type { Body }

interface CallApi {
  <N extends ApiName>(name: N, ...data: Arguments<N>): Promise<ApiResult<ApiData<N>> | null>
  /** a complete address, or a path on the server that is no API name */
  (address: `/${string}` | `${string}://${string}`, data?: object): Promise<ApiResult | null>
}

/** Calls a name, or an address, that is only known while the app runs. */
export function callAny(path: string, data?: object | null): Promise<ApiResult<any> | null> {
  const address = apiAddress(path)
  return send(address, apiBody(address, data))
}

/**
 * Calls the application server. Never rejects: null when no usable reply came (the user has been told), else the
 * reply, whose `code` is not 0 after a refusal (the user has been told as well).
 */
export const $callapi = callAny as CallApi

/** What the server has granted: a refusal may carry `data` too, and is no success for that. */
export const dataOf = <T>(reply: ApiResult<T> | null): T | undefined => (reply?.code ? undefined : (reply?.data ?? undefined))

/** Request fields that are given as a record or by a function. */
export function fieldsOf(param: unknown): Body {
  return ((typeof param === 'function' ? param() : param) ?? {}) as Body
}

async function send(address: string, body: Body): Promise<ApiResult | null> {
  let reply
  try {
    reply = await forPage(post(address, body))
  } catch (error) {
    const text = (error as Error).message
    $showToast(text.includes('request:fail') ? NO_NETWORK : text || '请求失败', 'none')
    console.error(`${address} failed:`, text)
    return null
  }
  if (reply.statusCode !== 200) {
    $showToast(`请求失败${reply.statusCode}`, 'none')
    return null
  }
  if (!reply.data) return null
  if (typeof reply.data !== 'object') {
    $showToast('请求失败', 'none')
    return null
  }
  const result = reply.data as ApiResult
  if (!result.code) return result
  return handleFailure(result, (value) => send(address, { ...body, ...value }))
}
