import type { Actor } from '@/runtime/pages'
import { shieldTap } from '@/runtime/pages/tap-shield'
import { $busy } from '@/services/dialogs/dialogs'
import type { ApiData, ApiName, ApiRequest, ApiResult } from '@/types/contract'
import { callAny } from './api'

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
 * told why. The second half of a double tap takes nothing, however quickly the reply comes.
 */
export async function $send<N extends ApiName>(
  by: Actor,
  name: N,
  ...[request, { busy, onRefused } = {}]: SendArguments<N>
): Promise<Granted<ApiData<N>> | null> {
  shieldTap()
  const call = () => callAny(by, name, request as object | undefined)
  const reply = await (busy === false ? call() : $busy(by, call, busy))
  if (!reply?.code) return reply
  void onRefused?.(reply as ApiResult<never>)
  return null
}
