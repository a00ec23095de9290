/*
 * Starts what the server's reply asks for: `invoketype` picks a function from `channels`, which
 * shows a note, or opens a page, a mini program or the platform's own payment. False means that
 * the payment could not begin, and the caller then takes it back. Where the code can wait for the
 * user to return, it looks for the money before it answers.
 */
import { requestPayment } from '@/runtime/payment'
import type { PageActions } from '@/services/actions/page-actions'
import { $wrapUrl } from '@/services/config/url'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import type { PayInvocation, PayType } from '@/types/pay/pay.api'

interface Payment {
  actions: PageActions
  paytype: PayType
  paykey?: string
  /** looks once whether it is paid */
  look: () => Promise<unknown>
  /** ends the request unpaid */
  giveUp: () => void
}

const PAYING = '正在支付...'
const isText = (value: unknown): value is string => typeof value === 'string' && value !== ''

/** What somebody has to know who pays by himself, outside the app; nothing for the other ways. */
export const offlineNote = ({ invoketype, data }: PayInvocation): string | undefined =>
  invoketype !== 'offline' ? undefined : isText(data) ? data : ''

export const showNote = (note = ''): void => void $toast(note || '提交成功!')

type Channel = (invocation: PayInvocation, payment: Payment) => boolean | Promise<boolean>

/** The ways in which a payment goes on outside. Each tells whether it could begin. */
const channels: Record<string, Channel> = {
  offline: (invocation) => {
    showNote(offlineNote(invocation))
    return true
  },
  // True even after an error: the user has seen the message and `giveUp` has ended the request, so
  // no failed start is left to report.
  app: async ({ provider, orderInfo }, { paytype, look, giveUp }) => {
    try {
      await requestPayment({ provider: provider || paytype.key, orderInfo })
      await look()
    } catch (error) {
      await $msg(JSON.stringify({ errMsg: (error as Error).message }))
      giveUp()
    }
    return true
  },
  ewxa: ({ data }, { actions }) => actions.$launchMiniProgram({ ...data, path: String(data?.path ?? '') }),
  wxa: ({ path }, { actions, paykey }) => !paykey && isText(path) && actions.$launchMiniProgram({ path }),
  jdwxa: ({ data }, { actions }) => {
    if (!isText(data?.jdwxaurl)) return false
    actions.$openWeb({ url: data.jdwxaurl, title: PAYING })
    return true
  },
  url: async ({ url }, { actions, look }) => {
    if (!isText(url)) return false
    const address = $wrapUrl(url.trim())
    if (/^https?:/i.test(address)) {
      await actions.$visitWeb({ url: address, title: PAYING })
      await look()
    } else void actions.$goto(address)
    return true
  },
}

export async function invoke(invocation: PayInvocation, payment: Payment): Promise<boolean> {
  const { invoketype } = invocation
  // `Object.hasOwn` keeps a name such as 'toString' from being found on the prototype. A type
  // without an entry, like 'code', gives false.
  return Object.hasOwn(channels, invoketype) && channels[invoketype]!(invocation, payment)
}
