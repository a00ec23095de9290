import { pageLink, type Actor } from '@/runtime/pages'
import { $call } from '@/services/device/phone'
import { $choiceAction } from '@/services/dialogs/dialogs'
import { $substring } from '@/services/format/text'
import { $goto } from '@/services/links/goto'
import { openPage } from '@/services/navigation/navigation'

type UserId = number | string

interface Person {
  id?: UserId
  phone?: string
}

const CHAT = '/pages/chat/chat'
const ACTION_COLOR = '#3E91FF'
const MESSAGE_LENGTH = 32

export const $toChart = (by: Actor, user: UserId) => $goto(by, `${CHAT}?target=${user}`)

/** Reaches a user by chat or by phone, whichever there is; with both, the user chooses. */
export async function $contact(by: Actor, target?: Person | UserId | null, phone?: string): Promise<void> {
  if (!target) {
    if (phone) await $call(by, phone)
    else console.warn('参数错误')
    return
  }
  const person: Person = typeof target === 'object' ? target : { id: target }
  const number = phone || person.phone
  const choice = number ? await $choiceAction(by, ['在线沟通', '电话联系'], ACTION_COLOR) : 0
  if (choice === 0) await $toChart(by, person.id!)
  else if (choice === 1) await $call(by, number)
}

/** A message that a chat begins with. */
interface Opening {
  content?: { content?: string }
}

/** Opens the chat with a user, with a message to begin with. */
export async function $contact1(by: Actor, { user, send }: { user: { id: UserId }; send?: Opening }): Promise<void> {
  if (send?.content) send.content.content = $substring(send.content.content, MESSAGE_LENGTH)
  await openPage(by, pageLink(CHAT, { target: user.id, send: send && JSON.stringify(send) }))
}
