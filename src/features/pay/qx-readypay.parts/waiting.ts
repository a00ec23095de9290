import { onScopeDispose } from 'vue'
import { onHide } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import type { UNPAID } from '@/services/sheets/pay'
import { useUserStore } from '@/store/user'
import type { PaidData } from '@/types/pay/pay.api'
import { begunPayments, forgetPayments, keepPayment, mayStillCome, paymentId, type BegunPayment, type Kind } from '../begun'

/** What the finished payment brought; true for points alone; else one of `UNPAID`. */
export type PayResult = PaidData | true | typeof UNPAID.closed | typeof UNPAID.noWay

/** What is asked to be paid. */
export interface Asked {
  readonly purpose: string
  /** the page's own name for the purchase, where it has one */
  readonly purchase?: string
  /** nothing tells it from the next one of the same amount: a top-up */
  readonly isFaceless?: boolean
}

/** Somebody who waits for a payment, and gets one answer. */
export interface PayRequest extends Asked {
  readonly answer: Promise<PayResult>
  readonly settle: (result: PayResult) => void
}

/** What the server says of a begun payment. */
export interface Finding {
  payment: BegunPayment
  paid?: PaidData
  /** it is not known to be paid, nor to be unpaid */
  isUnknown: boolean
}

export type PayRequests = ReturnType<typeof usePayRequest>

/**
 * The one request that waits on this sheet, and the payments begun for its purpose. A payment outlives its request, for
 * the money may still come in. By itself it finishes only a request for the very purchase that it was begun for.
 */
export function usePayRequest(onEnd: () => void) {
  const { callAny } = usePageActions()
  const store = useUserStore()
  let current: PayRequest | undefined
  /** the payments whose purchase this sheet knows, whatever other pages and tabs do to the stored ones */
  const own = new Map<string, BegunPayment>()

  const isFor = (asked: Asked) => (payment: BegunPayment) => payment.purpose === asked.purpose && payment.purchase === asked.purchase
  const ownOf = (asked: Asked) => [...own.values()].filter(isFor(asked))
  const alikeOf = (asked: Asked) => begunPayments().filter((payment) => isFor(asked)(payment) && !own.has(payment.id))
  const isWaiting = (request: PayRequest) => current === request

  function begin(asked: Asked): PayRequest {
    end(null)
    if (asked.isFaceless) for (const { id } of ownOf(asked)) own.delete(id)
    if (asked.purchase) for (const payment of alikeOf(asked)) own.set(payment.id, payment)
    let settle!: PayRequest['settle']
    const answer = new Promise<PayResult>((resolve) => (settle = resolve))
    return (current = { ...asked, answer, settle })
  }

  function end(result: PayResult): void {
    const request = current
    if (!request) return
    current = undefined
    // the page that names its purchase goes on watching the other payments of it
    if (result && !request.purchase) forget([...ownOf(request), ...alikeOf(request)])
    onEnd()
    request.settle(result)
  }

  function forget(payments: BegunPayment[]): void {
    for (const { id } of payments) own.delete(id)
    forgetPayments(payments)
  }

  /** Notes a payment as begun for this request, or what has been learnt of it. */
  function hold({ purpose, purchase }: PayRequest, news: Pick<BegunPayment, 'kind' | 'api' | 'fields' | 'underWay' | 'expiry'>): void {
    const id = paymentId(news.fields)
    const payment = { id, user: store.user.id, purpose, purchase, at: Date.now(), ...own.get(id), ...news }
    own.set(id, payment)
    keepPayment(payment)
  }

  /** Asks the server about one payment. One of the request's own that is paid finishes it. */
  async function look(payment: BegunPayment): Promise<Finding> {
    const reply = await callAny(payment.api, payment.fields)
    if (!reply?.data?.paidtime) return { payment, isUnknown: !reply || !!reply.code || mayStillCome(payment) }
    // it may have finished a request meanwhile, and is good for no other
    if (current && own.has(payment.id) && isFor(current)(payment)) {
      forget([payment])
      end(reply.data)
    }
    return { payment, paid: reply.data, isUnknown: false }
  }

  /** Looks once at the waiting request's own payments. True when one is paid. */
  async function check(kind?: Kind): Promise<boolean> {
    const payments = current ? ownOf(current).filter((payment) => !kind || payment.kind === kind) : []
    const found = await Promise.all(payments.map(look))
    return found.some(({ paid }) => paid)
  }

  // who comes back to a page may have seen the payment arrive, and buy the same once more
  onHide(() => current || own.clear())
  onScopeDispose(() => end(null))
  return {
    begin,
    end,
    /** the same, unless the request has been answered already */
    finish: (request: PayRequest, result: PayResult) => isWaiting(request) && end(result),
    current: () => current,
    isWaiting,
    /** the payments begun for this very purchase */
    ownOf,
    /** those of the same purpose, data and amount, of which only the user knows whether they were for this purchase */
    alikeOf,
    hold,
    forget,
    look,
    check,
  }
}
