import { onScopeDispose } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import type { UNPAID } from '@/services/sheets/pay'
import type { PaidData } from '@/types/pay/pay.api'
import { begunPayments, forgetPayments, keepPayment, type BegunPayment, type Kind } from './begun'

/** What the finished payment brought; true for points alone; else one of `UNPAID`. */
export type PayResult = PaidData | true | typeof UNPAID.closed | typeof UNPAID.noWay

/** Somebody who waits for a payment, and gets one answer. */
export interface PayRequest {
  readonly purpose: string
  readonly answer: Promise<PayResult>
  readonly settle: (result: PayResult) => void
}

const LEFT_LONG_AGO = 3_600_000

/**
 * The one request that waits on this sheet, and the payments begun for it. A payment outlives its request, for the
 * money may still come in: it then finishes the next request of the same purpose, and never one of another.
 */
export function usePayRequest(onEnd: () => void) {
  const { callAny } = usePageActions()
  let current: PayRequest | undefined

  function begin(purpose: string): PayRequest {
    end(null)
    let settle!: PayRequest['settle']
    const answer = new Promise<PayResult>((resolve) => (settle = resolve))
    return (current = { purpose, answer, settle })
  }

  function end(result: PayResult): void {
    const request = current
    if (!request) return
    current = undefined
    if (result) forgetPayments(request.purpose)
    onEnd()
    request.settle(result)
  }

  const isWaiting = (request: PayRequest) => current === request

  /** Looks once whether a begun payment is paid, and finishes the request with it. Null when of one there was no telling. */
  async function check(kind?: Kind): Promise<boolean | null> {
    const payments = current ? begunPayments(current.purpose).filter((payment) => !kind || payment.kind === kind) : []
    const found = await Promise.all(payments.map(look))
    return found.includes(true) || (found.includes(null) ? null : false)
  }

  async function look(payment: BegunPayment): Promise<boolean | null> {
    const reply = await callAny(payment.api, payment.fields)
    // the server has let go of an order that was left long ago
    if (reply?.code && Date.now() - payment.at > LEFT_LONG_AGO) return false
    if (!reply || reply.code) return null
    const paid = reply?.data
    // it may have finished a request meanwhile, and is good for no other
    const isOpen = begunPayments(payment.purpose).some(({ id }) => id === payment.id)
    if (!paid?.paidtime || !isOpen || current?.purpose !== payment.purpose) return false
    end(paid)
    return true
  }

  onScopeDispose(() => end(null))
  return {
    begin,
    end,
    /** the same, unless the request has been answered already */
    finish: (request: PayRequest, result: PayResult) => isWaiting(request) && end(result),
    current: () => current,
    isWaiting,
    hold: ({ purpose }: PayRequest, kind: Kind, api: string, fields: object) => keepPayment({ purpose, kind, api, fields }),
    check,
  }
}
