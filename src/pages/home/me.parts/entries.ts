import { $choiceLiveRoom } from '@/features/social/live-rooms'
import type { PageActions } from '@/services/actions/page-actions'

/** The user's account at the merchants' bank, or the way to get one. */
export async function openBankAccount({ $goto, $query, $send }: PageActions): Promise<void> {
  const reply = await $send('pay/getAliWSDInfo')
  if (!reply?.data) return
  const { uacc, register, login } = reply.data
  if (uacc) void $goto(login)
  else if (await $query('您还没有入驻，是否前往入驻？')) void $goto(register)
}

const askCredit = ({ $send }: PageActions, update?: true) => $send('pay/getDXMInfo', update && { update })

/** Flowers on credit: where it is used, or opened. */
export async function openCredit(actions: PageActions): Promise<void> {
  const reply = await askCredit(actions)
  if (!reply) return
  if (reply.data) void actions.$goto(reply.data.url)
  else if (await actions.$query('您还没有开通，是否前往开通？')) void actions.$goto((await askCredit(actions, true))?.data?.url)
}

export async function openLiveRoom(actions: PageActions): Promise<void> {
  const room = await $choiceLiveRoom(actions)
  if (room?.id) void actions.$goto(`/pages/live/live?rid=${room.id}`)
}
