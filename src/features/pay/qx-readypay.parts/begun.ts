import { getStorage, setStorage } from '@/runtime/storage'
import { asList } from '@/services/format/list'
import { useUserStore } from '@/store/user'

export type Kind = 'order' | 'byOther'

/** A payment that has begun and may be done by now: an order, or a link with which another person pays. */
export interface BegunPayment {
  id: string
  user: number
  purpose: string
  kind: Kind
  /** the call that tells whether it is paid */
  api: string
  fields: object
  at: number
}

/** They are kept on the device: money may come in after the page was closed or loaded anew. */
const KEY = 'begunPayments'
const KEPT_FOR = 3 * 86_400_000

const stored = () => asList(getStorage<BegunPayment[]>(KEY) || []).filter(({ at }) => Date.now() - at < KEPT_FOR)
const isFor = (purpose: string) => (payment: BegunPayment) => payment.purpose === purpose && payment.user === useUserStore().user.id

export const begunPayments = (purpose: string): BegunPayment[] => stored().filter(isFor(purpose))

export function keepPayment(payment: Pick<BegunPayment, 'purpose' | 'kind' | 'api' | 'fields'>): void {
  const id = JSON.stringify(payment.fields)
  setStorage(KEY, [...stored().filter((each) => each.id !== id), { ...payment, id, user: useUserStore().user.id, at: Date.now() }])
}

export function forgetPayments(purpose: string): void {
  setStorage(
    KEY,
    stored().filter((payment) => !isFor(purpose)(payment)),
  )
}
