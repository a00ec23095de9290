import { onScopeDispose } from 'vue'
import { callAny } from '@/services/api/api'
import type { PaidData } from '@/types/pay/pay.api'
import { dataOf } from './post'

/** What the finished payment brought; true for points alone; null without a payment; nothing when there is no way to pay. */
export type PayResult = PaidData | true | null | undefined

/** Somebody who waits for a payment, and gets one answer. */
export interface PayRequest {
  readonly purpose: string
  readonly answer: Promise<PayResult>
  readonly settle: (result: PayResult) => void
}

/** A payment that has begun and may be done by now: an order, or a link with which another person pays. */
interface BegunPayment {
  /** the call that tells whether it is paid */
  api: string
  fields: object
  /** has finished a request, and is good for no other */
  used?: boolean
}
type Kind = 'order' | 'byOther'

/**
 * The one request that waits on this sheet, and the payments begun for it. A payment outlives its request, for the
 * money may still come in: it then finishes the next request of the same purpose, and never one of another.
 */
export function usePayRequest(onEnd: () => void) {
  let current: PayRequest | undefined
  const begun: Record<Kind, Map<string, BegunPayment>> = { order: new Map(), byOther: new Map() }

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
    if (result) for (const payments of Object.values(begun)) useUp(payments, request.purpose)
    onEnd()
    request.settle(result)
  }

  /** A look that is still on its way may bring the result once more, when the next request waits already. */
  function useUp(payments: Map<string, BegunPayment>, purpose: string): void {
    const payment = payments.get(purpose)
    if (payment) payment.used = true
    payments.delete(purpose)
  }

  const isWaiting = (request: PayRequest) => current === request

  /** Looks once whether the begun payment is paid, and finishes the request with it. Null when there was no telling. */
  async function check(kind: Kind): Promise<boolean | null> {
    const purpose = current?.purpose
    const payment = purpose !== undefined && begun[kind].get(purpose)
    if (!payment) return false
    const reply = await callAny(payment.api, payment.fields)
    if (!reply) return null
    const paid = dataOf<PaidData>(reply)
    if (!paid?.paidtime || payment.used || current?.purpose !== purpose) return false
    payment.used = true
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
    hold: ({ purpose }: PayRequest, kind: Kind, payment: BegunPayment) => void begun[kind].set(purpose, payment),
    drop: ({ purpose }: PayRequest, kind: Kind) => void begun[kind].delete(purpose),
    check,
  }
}
