import type { PageActions } from '@/services/actions/page-actions'
import type { ApiData, ApiName, ApiRequest } from '@/types/contract'

/** Calls the server behind the busy overlay; answers the data of a success. */
export async function send<N extends ApiName>({ $send }: PageActions, name: N, request: ApiRequest<N>): Promise<ApiData<N> | undefined> {
  const reply = await $send(name, request)
  return reply?.data
}
