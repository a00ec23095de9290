import { usePageActions } from '@/services/actions/page-actions'
import { $sleep } from '@/services/timing/sleep'
import { useUserStore } from '@/store/user'
import type { PayType } from '@/types/pay/pay.api'
import { begunPayments, isOpen, mayStillCome, type BegunPayment } from '../begun'
import { isWallet, LOOK_AT_MOST } from './pay-order'
import type { Questions } from './questions'
import type { Finding, PayRequest, PayRequests } from './waiting'

/** `wait`: for an earlier payment. `stop`: the request is over, or a question was left unanswered. A payment: that one goes on. */
type Verdict = 'pay' | 'wait' | 'stop' | BegunPayment

/** What the same way can do again for the same terms: the link or the note is shown, the wallet's order sent; nothing is made a second time. */
function isRepeatable({ payment }: Finding, mine: PayRequest, type: PayType): boolean {
  if (payment.way?.id !== type.id || payment.purpose !== mine.purpose || !mayStillCome(payment)) return false
  return isWallet(type) || (payment.rest === mine.rest() && (!!payment.link || payment.note !== undefined))
}

/** What stands between a tap and a new order: the payments begun before. Where the app cannot know, the user decides. */
export function useEarlierPayments(request: PayRequests, { isThisOne, goesOnDespite }: Questions) {
  const { $busy, $loadUserInfo } = usePageActions()
  const store = useUserStore()

  const lookSoon = (payment: BegunPayment): Promise<Finding> =>
    Promise.race([request.look(payment), $sleep(LOOK_AT_MOST).then(() => ({ payment, isUnknown: isOpen(payment), isUnasked: true }))])

  /** those that may be for this purchase, the newest last */
  const paymentsFor = (mine: PayRequest) => [...request.alikeOf(mine, mine.since), ...request.own()]

  /** Without asking where the ids of what is bought tell it. */
  const isSure = (mine: PayRequest, payment: BegunPayment) => request.isOwn(payment) || request.isFor(mine, payment) === true
  const wasThis = async (mine: PayRequest, payment: BegunPayment, isPaid: boolean) => isSure(mine, payment) || isThisOne(payment, isPaid)

  /** A paid one that was this purchase finishes it. True when none was. */
  async function areOthers(mine: PayRequest, found: Finding[]): Promise<boolean> {
    for (const { payment, paid } of found) {
      if (!paid || !request.isWaiting(mine)) continue
      const isIt = await wasThis(mine, payment, true)
      if (isIt === undefined) {
        request.mark([payment], 'told')
        return false
      }
      if (!isIt) request.forget([payment])
      else {
        request.spend([payment])
        request.finish(mine, paid)
      }
    }
    return request.isWaiting(mine)
  }

  /**
   * Whether a new order may be charged for a tap on `type`. `except` is the payment that is only taken up again. `isNew`:
   * nothing has been made for this tap yet, so that an earlier one can take its place.
   */
  async function review(mine: PayRequest, type: PayType, except?: string, isNew = true): Promise<Verdict> {
    // whose they are can be told only when the user is known
    if (!store.user.id && begunPayments().some(({ user }) => user)) await $busy(() => $loadUserInfo(true))
    const payments = paymentsFor(mine).filter(({ id }) => id !== except)
    const found = await $busy(() => Promise.all(payments.map(lookSoon)))
    if (!(await areOthers(mine, found))) return 'stop'

    const unpaid = found.filter(({ paid }) => !paid)
    const last = isNew ? unpaid.filter((finding) => isRepeatable(finding, mine, type)).at(-1) : undefined
    // the wallet takes its money for an order once, however often it is asked to
    const isAgain = last && (isWallet(type) || (await wasThis(mine, last.payment, false)))
    if ((last && isAgain === undefined) || !request.isWaiting(mine)) return 'stop'
    if (last && !isAgain) request.mark([last.payment], 'aside')

    // what an earlier request may have brought counts as this purchase only with the user's word
    const isSettled = (finding: Finding) => finding === last && !(isWallet(type) && finding.isUnasked && !isSure(mine, finding.payment))
    const doubts = unpaid.filter((finding) => finding.isUnknown && !isSettled(finding)).reverse()
    for (const { payment } of doubts) {
      if (!(await goesOnDespite(payment))) return 'wait'
      request.mark([payment], 'aside')
    }
    if (!request.isWaiting(mine)) return 'stop'
    return isAgain ? last!.payment : 'pay'
  }

  /** One look while the sheet waits; right after a tap also at what is no longer expected. It asks only a user who is `isAtRest`. */
  async function watch(mine: PayRequest, isAnew: boolean, isAtRest: () => boolean): Promise<void> {
    const awaited = paymentsFor(mine).filter((payment) => isOpen(payment) || (isAnew && payment.money !== 'told'))
    const found = await Promise.all(awaited.map(request.look))
    if (!request.isWaiting(mine) || !isAtRest()) return
    request.isBlind.value = found.some(({ isUnasked }) => isUnasked)
    await areOthers(mine, found)
  }

  return {
    review,
    watch,
    areOthers,
    isExpecting: (mine: PayRequest) => paymentsFor(mine).some(isOpen),
    /** money may come, or has been used for another request, since this one was looked after last */
    isInDoubt: (mine: PayRequest) => paymentsFor(mine).some((payment) => mayStillCome(payment) || (payment.spent ?? 0) > mine.since),
  }
}

export type EarlierPayments = ReturnType<typeof useEarlierPayments>
