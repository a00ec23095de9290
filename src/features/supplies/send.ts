import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import type { ApiData, ApiName, ApiRequest } from '@/types/contract'

/** Calls the server behind the busy overlay; answers the data of a success. */
export async function send<N extends ApiName>(name: N, request: ApiRequest<N>): Promise<ApiData<N> | undefined> {
  $doing()
  const reply = await $callapi(name, request)
  $done()
  return reply?.code ? undefined : (reply?.data ?? undefined)
}
