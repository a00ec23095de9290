import { $choiceLiveRoom } from '@/features/social/live-rooms'
import { $callapi } from '@/services/api/api'
import { $doing, $done, $query } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'

/** The user's account at the merchants' bank, or the way to get one. */
export async function openBankAccount(): Promise<void> {
  $doing()
  const reply = await $callapi('pay/getAliWSDInfo')
  $done()
  if (!reply?.data) return
  const { uacc, register, login } = reply.data
  if (uacc) void $goto(login)
  else if (await $query('您还没有入驻，是否前往入驻？')) void $goto(register)
}

async function askCredit(update?: true) {
  $doing()
  const reply = await $callapi('pay/getDXMInfo', update && { update })
  $done()
  return reply
}

/** Flowers on credit: where it is used, or opened. */
export async function openCredit(): Promise<void> {
  const reply = await askCredit()
  if (!reply || reply.code) return
  if (reply.data) void $goto(reply.data.url)
  else if (await $query('您还没有开通，是否前往开通？')) void $goto((await askCredit(true))?.data?.url)
}

export async function openLiveRoom(): Promise<void> {
  const room = await $choiceLiveRoom()
  if (room?.id) void $goto(`/pages/live/live?rid=${room.id}`)
}
