import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import type { ReadyRequest } from '@/types/pay/pay.api'

/** what the code dialog answers when the user wants a new one */
const SEND = 'send'

interface Asking {
  askCode: () => Promise<string | null>
  /** makes the call that pays */
  pay: <R extends { code?: number }>(call: () => Promise<R | null>) => Promise<R | null>
  /** nobody waits for the payment any more */
  isOver: () => boolean
}

/** Confirms a payment by card with the codes that the bank sends. False when the user gives up. */
export async function confirmByCode(actions: PageActions, payment: ReadyRequest, { askCode, pay, isOver }: Asking): Promise<boolean> {
  for (let step = 1; ; step++) {
    const code = await askCode()
    if (!code || isOver()) return false
    Object.assign(payment.kwargs, { code, step })
    const reply = await (code === SEND
      ? actions.$send('pay/fastPaySendSms', payment)
      : pay(() => actions.$callapi('pay/fastPayConfirm', payment)))
    if (isOver()) return false
    const answer = reply?.data
    if (!answer) continue
    if (code === SEND) void $toast('发送成功!')
    Object.assign(payment.kwargs, answer.kwargs)
    // a code that was sent has confirmed nothing yet
    if (answer.success && code !== SEND) return true
  }
}
