import { getStorage, setStorage } from '@/runtime/storage'
import { asList } from '@/services/format/list'
import { useUserStore } from '@/store/user'
import type { PayByOther, PayType } from '@/types/pay/pay.api'

export type Kind = 'order' | 'byOther'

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
  /** the way that was tapped */
  way?: Pick<PayType, 'id' | 'name'>
  /** what that way has to bring, when the wallet pays the other part */
  rest?: number | string
  /** the money may be on its way, so that "not paid yet" does not mean "unpaid" */
  underWay?: boolean
  /** Unix seconds from which a link takes no money any more */
  expiry?: number
  /** the server has not answered the call with which it pays */
  isUnanswered?: boolean
  /** what the payer was told or shown: the same is shown when he asks for it again */
  note?: string
  link?: PayByOther
  /** the user has been asked about it, and it holds up nothing more unless it turns out to be paid */
  isCleared?: boolean
  /** the user knows that it is paid */
  isTold?: boolean
}

export const hasRunOut = ({ expiry }: Pick<BegunPayment, 'expiry'>): boolean => !!expiry && expiry * 1000 <= Date.now()
export const mayStillCome = (payment: BegunPayment): boolean => !!payment.underWay && !hasRunOut(payment)

/** They are kept on the device: money may come in after the page was closed or loaded anew. */
const KEY = 'begunPayments'
export const KEPT_FOR = 3 * 86_400_000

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

/** Notes something about payments that are still kept. */
export function markPayments(payments: BegunPayment[], mark: Pick<BegunPayment, 'isCleared' | 'isTold'>): void {
  const ids = new Set(payments.map(({ id }) => id))
  for (const payment of stored()) if (ids.has(payment.id)) keepPayment({ ...payment, ...mark })
}

export function forgetPayments(payments: BegunPayment[]): void {
  const ids = new Set(payments.map(({ id }) => id))
  setStorage(
    KEY,
    stored().filter(({ id }) => !ids.has(id)),
  )
}
