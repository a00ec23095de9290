import { getStorage, setStorage } from '@/runtime/storage'
import { asList } from '@/services/format/list'
import { useUserStore } from '@/store/user'
import type { PayByOther, PayType } from '@/types/pay/pay.api'

export type Kind = 'order' | 'byOther'

/** What is known of the money of a begun payment. */
export type Money =
  /** none has been sent, or the server has refused it */
  | 'none'
  /** it may be on its way: whoever pays again has to say first that he has not paid */
  | 'open'
  /** the user has said so, or has paid in another way; it holds up nothing more, but may still come */
  | 'aside'
  /** it has come, and the user has seen that */
  | 'told'

/** A payment that has begun and may be done by now: an order, or a link with which another person pays. */
export interface BegunPayment {
  id: string
  /** 0 while the app did not know who is signed in */
  user: number
  purpose: string
  /** the name that its page gave the purchase */
  purchase?: string
  kind: Kind
  /** the call that tells whether it is paid */
  api: string
  fields: Record<string, unknown>
  at: number
  /** the page on which it was begun, and where the buyer finds what it brings */
  page?: string
  result?: string
  /** that page stands for this purchase alone */
  once?: boolean
  /** the way that was tapped */
  way?: Pick<PayType, 'id' | 'name'>
  /** what that way has to bring, when the wallet pays the other part */
  rest?: number | string
  money: Money
  /** when it has finished a request: one that stood open by then, in another tab, has yet to hear of it */
  spent?: number
  /** Unix seconds from which a link takes no money any more */
  expiry?: number
  /** what the payer was told or shown: the same is shown when he asks for it again; a transfer's note may be empty */
  note?: string
  link?: PayByOther
}

export const hasRunOut = ({ expiry }: Pick<BegunPayment, 'expiry'>): boolean => !!expiry && expiry * 1000 <= Date.now()
export const isOpen = ({ money }: Pick<BegunPayment, 'money'>): boolean => money === 'open'
export const mayStillCome = (payment: BegunPayment): boolean =>
  (payment.money === 'open' || payment.money === 'aside') && !hasRunOut(payment)

/** They are kept on the device: money may come in after the page was closed or loaded anew, and a transfer before a holiday takes days. */
const KEY = 'begunPayments'
export const KEPT_FOR = 7 * 86_400_000

const stored = () => asList(getStorage<BegunPayment[]>(KEY) || []).filter(({ at }) => Date.now() - at < KEPT_FOR)

/** Those that may be the user's, whom the app may have failed to load; and those of named purchases, which are the device's. */
export function begunPayments(): BegunPayment[] {
  const { id } = useUserStore().user
  return stored().filter(({ user, purchase }) => purchase || !id || !user || user === id)
}

/** What is asked of the server tells one payment from another. */
export const paymentId = (fields: BegunPayment['fields']): string => JSON.stringify(fields)

export function keepPayment(payment: BegunPayment): void {
  setStorage(KEY, [...stored().filter(({ id }) => id !== payment.id), payment])
}

/** Notes what has been learnt of payments that are still kept. */
export function markPayments(payments: BegunPayment[], money: Money, spent?: number): void {
  const ids = new Set(payments.map(({ id }) => id))
  setStorage(
    KEY,
    stored().map((payment) => (ids.has(payment.id) ? { ...payment, money, spent } : payment)),
  )
}

export function forgetPayments(payments: BegunPayment[]): void {
  const ids = new Set(payments.map(({ id }) => id))
  setStorage(
    KEY,
    stored().filter(({ id }) => !ids.has(id)),
  )
}
