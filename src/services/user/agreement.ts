import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import type { News } from '@/types/news/news'

/** Signs an agreement. The id of the signed contract; nothing when it could not be saved. */
export async function signAgreement(agreement: News, signature: string): Promise<number | string | undefined> {
  $doing()
  const reply = await $callapi('user/saveUserContract', { signature, newsid: agreement.id, version: agreement.intro })
  $done()
  if (reply?.code || !reply?.data) return
  agreement.contract = { ...agreement.contract, uc_id: reply.data.id, islast: true }
  return reply.data.id
}
