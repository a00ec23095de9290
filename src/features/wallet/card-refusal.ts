/*
 * Opens the message list 1.5 seconds after a refusal with the code -2; a refusal with any other
 * code is left alone.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { $sleep } from '@/services/timing/sleep'
import type { ApiResult } from '@/types/contract'

const EXPLAINED_IN_MESSAGES = -2

/** Some refusals are explained in the user's messages. */
export async function followRefusal({ $goto }: PageActions, { code }: ApiResult<never>): Promise<void> {
  if (code !== EXPLAINED_IN_MESSAGES) return
  await $sleep(1500)
  void $goto('/pages/message/list')
}
