import type { Actor } from '@/runtime/pages'
import { $send } from '@/services/api/send'
import type { News } from '@/types/news/news'

/** Signs an agreement. The id of the signed contract; nothing when it could not be saved. */
export async function signAgreement(by: Actor, agreement: News, signature: string): Promise<number | string | undefined> {
  const reply = await $send(by, 'user/saveUserContract', { signature, newsid: agreement.id, version: agreement.intro })
  if (!reply?.data) return
  agreement.contract = { ...agreement.contract, uc_id: reply.data.id, islast: true }
  return reply.data.id
}
