import type { Actor } from '@/runtime/pages'
import { shieldTap } from '@/runtime/pages/tap-shield'
import type { SentName } from '@/services/changes/subjects'
import { $busy, $query } from '@/services/dialogs/dialogs'
import type { ApiData, ApiName, ApiRequest, ApiResult } from '@/types/contract'
import { callAny } from './api'
import { repeatOf } from './repeats'

const MAY_BE_DONE = '上一次提交没有收到结果，可能已经成功。请先核对，以免重复。仍要再次提交吗？'

export interface SendOptions {
  /** the overlay's text; false for none */
  busy?: string | false
  /** hears of a refusal, after the user has been told of it */
  onRefused?: (refusal: ApiResult<never>) => unknown
}

/** A reply that is no refusal. Some carry no `data`. */
export type Granted<D> = Pick<ApiResult<D>, 'data' | 'msg'>

export type SendArguments<N extends ApiName> =
  object extends ApiRequest<N> ? [request?: ApiRequest<N>, options?: SendOptions] : [request: ApiRequest<N>, options?: SendOptions]

/**
 * Sends what the user has asked for, under the busy overlay. Null unless the server has granted it; the user has been
 * told why. The second half of a double tap takes nothing, however quickly the reply comes. What would be done twice is
 * sent again only after a question, where the first reply was lost.
 */
export async function $send<N extends SentName>(
  by: Actor,
  name: N,
  ...[request, { busy, onRefused } = {}]: SendArguments<N>
): Promise<Granted<ApiData<N>> | null> {
  shieldTap()
  const repeat = repeatOf(by, name, request as object | undefined)
  if (repeat?.isOpen && !(await $query(by, MAY_BE_DONE))) return null
  const call = () => callAny(by, name, request as object | undefined)
  const reply = await (busy === false ? call() : $busy(by, call, busy))
  repeat?.settle(!!reply)
  if (!reply?.code) return reply
  void onRefused?.(reply as ApiResult<never>)
  return null
}
