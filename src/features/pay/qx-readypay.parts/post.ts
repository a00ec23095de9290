import { $doing, $done } from '@/services/dialogs/dialogs'
import type { ApiResult } from '@/types/contract'

/** Waits under the busy overlay. */
export async function busy<T>(work: () => Promise<T>): Promise<T> {
  $doing()
  const result = await work()
  $done()
  return result
}

/** What a successful reply brought. Whatever a refusal carries along is no success. */
export const dataOf = <T>(reply: ApiResult<T> | null): T | undefined => (reply?.code ? undefined : (reply?.data ?? undefined))
