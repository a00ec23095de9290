import { getStorage, setStorage } from '@/runtime/storage'
import { asList } from '@/services/format/list'
import { useUserStore } from '@/store/user'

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
  fields: object
  at: number
  /** the money may be on its way, so that "not paid yet" does not mean "unpaid" */
  underWay?: boolean
  /** Unix seconds from which a link takes no money any more */
  expiry?: number
  /** it has been cleared up, and stands in the way of no purchase with other data or of another amount */
  isApart?: boolean
}

export const mayStillCome = ({ underWay, expiry }: BegunPayment): boolean => !!underWay && (!expiry || expiry * 1000 > Date.now())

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
export const paymentId = (fields: object): string => JSON.stringify(fields)

export function keepPayment(payment: BegunPayment): void {
  setStorage(KEY, [...stored().filter(({ id }) => id !== payment.id), payment])
}

export function setApart(payments: BegunPayment[]): void {
  const ids = new Set(payments.map(({ id }) => id))
  for (const payment of stored()) if (ids.has(payment.id)) keepPayment({ ...payment, isApart: true })
}

export function forgetPayments(payments: BegunPayment[]): void {
  const ids = new Set(payments.map(({ id }) => id))
  setStorage(
    KEY,
    stored().filter(({ id }) => !ids.has(id)),
  )
}
