import { onScopeDispose, ref } from 'vue'
import { tellOfLines } from '@/features/product/listed-quantity'
import { pageLink } from '@/runtime/pages'
import { appActions, usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { notePayment } from '@/services/changes/changes'
import type { UNPAID } from '@/services/sheets/pay'
import { useUserStore } from '@/store/user'
import type { PaidData } from '@/types/pay/pay.api'
import {
  begunPayments,
  forgetPayments,
  hasRunOut,
  isOpen,
  keepPayment,
  markPayments,
  mayStillCome,
  paymentId,
  type BegunPayment,
  type Kind,
  type Money,
} from '../begun'
import { isSamePurchase, linesBoughtBy } from '../purchase'

/** What the finished payment brought; true for points alone; else one of `UNPAID`. */
export type PayResult = PaidData | true | typeof UNPAID.closed | typeof UNPAID.noWay

/** What is asked to be paid. */
export interface Asked {
  readonly purpose: string
  /** the page's own name for the purchase, where it has one */
  readonly purchase?: string
  /** where the buyer finds what it brings */
  readonly result?: string
  /** its page stands for it alone */
  readonly once?: boolean
  /** what the wallet leaves to other means, as the user has it now */
  readonly rest: () => number | string
}

/** Somebody who waits for a payment, and gets one answer. */
export interface PayRequest extends Asked {
  /** when it began, in ms */
  readonly since: number
  readonly answer: Promise<PayResult>
  readonly settle: (result: PayResult) => void
}

/** What the server says of a begun payment. */
export interface Finding {
  payment: BegunPayment
  paid?: PaidData
  /** it is not known to be paid, nor to be unpaid, and the user has not been asked */
  isUnknown: boolean
  /** the server could not be asked */
  isUnasked?: boolean
}

type News = Pick<BegunPayment, 'kind' | 'api' | 'fields'> & Partial<BegunPayment>

export type PayRequests = ReturnType<typeof usePayRequest>

/**
 * The one request that waits on this sheet, and the payments begun for it. A payment outlives its request, for the
 * money may still come in. By itself it finishes only the request, or the named purchase, that it was begun for: the
 * next one of the same data and amount may be another just like it.
 */
export function usePayRequest(onEnd: () => void) {
  const actions = usePageActions()
  const store = useUserStore()
  let current: PayRequest | undefined
  /** the payments of the waiting request, whatever other pages and tabs do to the stored ones */
  const own = new Map<string, BegunPayment>()
  /** the last look for the money found no server */
  const isBlind = ref(false)

  const isFor = ({ purpose, purchase }: Asked, payment: BegunPayment) =>
    purchase || payment.purchase ? payment.purchase === purchase : isSamePurchase(payment.purpose, purpose)
  const alikeOf = (asked: Asked, since = Date.now()) =>
    begunPayments().filter((payment) => isFor(asked, payment) && !own.has(payment.id) && (payment.spent ?? Infinity) > since)
  const isWaiting = (request: PayRequest) => current === request
  /** of the page, as a payment that is begun on it keeps it */
  const address = () => pageLink(`/${actions.page!.route}`, actions.page!.options)

  function begin(asked: Asked): PayRequest {
    end(null)
    own.clear()
    isBlind.value = false
    if (asked.purchase) alikeOf(asked).forEach(adopt)
    let settle!: PayRequest['settle']
    const answer = new Promise<PayResult>((resolve) => (settle = resolve))
    return (current = { ...asked, since: Date.now(), answer, settle })
  }

  function end(result: PayResult): void {
    const request = current
    if (!request) return
    current = undefined
    if (result) {
      // the money of the others may still come, and the buyer has to hear of a second payment
      const others = [...own.values()].filter(mayStillCome)
      // the page that names its purchase watches them all by itself
      if (!request.purchase) forget([...own.values()].filter((payment) => !others.includes(payment)))
      mark(others, 'aside')
      // its page does that by itself
      notePayment(actions)
      tellOfLines(linesBoughtBy(request.purpose))
    }
    onEnd()
    request.settle(result)
  }

  const adopt = (payment: BegunPayment) => void own.set(payment.id, payment)

  function forget(payments: BegunPayment[]): void {
    for (const { id } of payments) own.delete(id)
    forgetPayments(payments)
  }

  /** They have finished the request. */
  function spend(payments: BegunPayment[]): void {
    for (const { id } of payments) own.delete(id)
    markPayments(payments, 'told', Date.now())
  }

  /** Notes what has been learnt of their money. */
  function mark(payments: BegunPayment[], money: Money): void {
    for (const payment of payments) if (own.has(payment.id)) adopt({ ...payment, money })
    markPayments(payments, money)
  }

  /** Notes a payment as begun for this request. What is sent or shown again is open again, whatever was known of it. */
  function hold({ purpose, purchase, result, once, rest }: PayRequest, news: News, money: Money = 'open'): void {
    const id = paymentId(news.fields)
    const begun = { id, user: store.user.id, purpose, purchase, result, once, rest: rest(), page: address(), at: Date.now() }
    const payment = { ...own.get(id), ...news, ...begun, money }
    adopt(payment)
    keepPayment(payment)
  }

  /** Asks the server about one payment, unseen. One of the request's own that is paid finishes it. */
  async function look(payment: BegunPayment): Promise<Finding> {
    const reply = await askQuietly(actions, payment.api, payment.fields)
    if (!reply?.data?.paidtime) {
      const isUnknown = isOpen(payment) && (!reply || !hasRunOut(payment))
      if (isOpen(payment) && !isUnknown) mark([payment], 'none')
      return { payment, isUnknown, isUnasked: !reply }
    }
    // it may have finished a request meanwhile, and is good for no other
    if (current && own.has(payment.id)) {
      if (current.purchase) forget([payment])
      else spend([payment])
      end(reply.data)
    } else {
      notePayment(current ? actions : appActions)
      tellOfLines(linesBoughtBy(payment.purpose))
    }
    return { payment, paid: reply.data, isUnknown: false }
  }

  /** Looks once at the waiting request's own payments. True when one is paid. */
  async function check(kind?: Kind): Promise<boolean> {
    const request = current
    const payments = request ? [...own.values()].filter((payment) => !kind || payment.kind === kind) : []
    const found = await Promise.all(payments.map(look))
    if (request === current) isBlind.value = found.some(({ isUnasked }) => isUnasked)
    return found.some(({ paid }) => paid)
  }

  onScopeDispose(() => end(null))
  return {
    begin,
    end,
    /** the same, unless the request has been answered already */
    finish: (request: PayRequest, result: PayResult) => isWaiting(request) && end(result),
    current: () => current,
    isWaiting,
    isBlind,
    address,
    /** the payments begun for the waiting request */
    own: () => [...own.values()],
    isOwn: ({ id }: BegunPayment) => own.has(id),
    isFor,
    /** those that were for the same purchase, or may have been */
    alikeOf,
    adopt,
    hold,
    forget,
    spend,
    mark,
    look,
    check,
  }
}
