import { usePageActions } from '@/services/actions/page-actions'
import { $sleep } from '@/services/timing/sleep'
import { useUserStore } from '@/store/user'
import type { PayType } from '@/types/pay/pay.api'
import { begunPayments, isOpen, mayStillCome, type BegunPayment } from '../begun'
import { isWallet, LOOK_AT_MOST } from './pay-order'
import type { Questions } from './questions'
import { termsOf } from './request'
import type { Finding, PayRequest, PayRequests } from './waiting'

/** `wait`: for an earlier payment. `stop`: the request is over, or a question was left unanswered. A payment: that one goes on. */
type Verdict = 'pay' | 'wait' | 'stop' | BegunPayment

/** It may be on its way, or has finished another request since this one began. */
const isNews = (mine: PayRequest) => (payment: BegunPayment) => isOpen(payment) || (payment.spent ?? 0) > mine.since

/** Staff send many links, each for the goods of another customer, which another page confirms. */
function isForAnother(payment: BegunPayment, mine: PayRequest, page: string): boolean {
  const [now, then] = [termsOf(mine), termsOf(payment)]
  return payment.kind === 'byOther' && then.payfor === 'dkxd' && now.data !== then.data && payment.page !== page
}

/** Of one kind of purchase, but with other data or another amount: a changed remark, or the same order paid from its list. */
function kinOf(mine: PayRequest, page: string): BegunPayment[] {
  if (mine.purchase) return []
  const others = begunPayments().filter((payment) => payment.purpose !== mine.purpose && isNews(mine)(payment))
  return others.filter((payment) => termsOf(payment).payfor === termsOf(mine).payfor && !isForAnother(payment, mine, page))
}

/** The link or the note for which the same way was tapped before. It is shown again, not made a second time. */
const isShown = (mine: PayRequest, type: PayType, { payment }: Finding) =>
  payment.way?.id === type.id && payment.rest === mine.rest() && (!!payment.link || payment.note !== undefined) && mayStillCome(payment)

const latest = (found: Finding[], isIt: (finding: Finding) => unknown) => found.filter(isIt).at(-1)?.payment

/** What stands between a tap and a new order: the payments begun before. Where the app cannot know, the user decides. */
export function useEarlierPayments(request: PayRequests, { isThisOne, goesOnDespite }: Questions) {
  const { $busy, $loadUserInfo } = usePageActions()
  const store = useUserStore()
  /** who would rather wait for an earlier payment than pay again, whatever its data, and even if another tab has settled it */
  let waiting: { mine: PayRequest; payment: BegunPayment } | undefined

  const lookSoon = (payment: BegunPayment): Promise<Finding> =>
    Promise.race([request.look(payment), $sleep(LOOK_AT_MOST).then(() => ({ payment, isUnknown: isOpen(payment), isUnasked: true }))])

  /** those that may be for this purchase, the newest last */
  function paymentsFor(mine: PayRequest): BegunPayment[] {
    const payments = [...request.alikeOf(mine, mine.since), ...request.own()]
    const isMissing = waiting?.mine === mine && !payments.some(({ id }) => id === waiting?.payment.id)
    return isMissing ? [waiting!.payment, ...payments] : payments
  }

  /** Asks of each paid one whether it was this purchase. True when none was. */
  async function areOthers(mine: PayRequest, found: Finding[]): Promise<boolean> {
    for (const { payment, paid } of found) {
      if (!paid || !request.isWaiting(mine)) continue
      const wasThis = await isThisOne(payment, true)
      waiting = undefined
      if (wasThis === undefined) {
        request.mark([payment], 'told')
        return false
      }
      request.forget([payment])
      if (wasThis) request.finish(mine, paid)
    }
    return request.isWaiting(mine)
  }

  /** An order that the wallet may have paid: the server takes its money once, however often it is asked to. */
  const isSent = (type: PayType, { payment }: Finding) => isWallet(type) && payment.way?.id === type.id && mayStillCome(payment)

  /** Whether a new order may be charged for a tap on `type`. `except` is the payment that is only taken up again. */
  async function review(mine: PayRequest, type: PayType, except?: string): Promise<Verdict> {
    // whose they are can be told only when the user is known
    if (!store.user.id && begunPayments().some(({ user }) => user)) await $busy(() => $loadUserInfo(true))
    const look = (payments: BegunPayment[]) => Promise.all(payments.filter(({ id }) => id !== except).map(lookSoon))
    const alike = paymentsFor(mine).filter(({ purpose }) => purpose === mine.purpose)
    waiting = undefined
    const [found, kin] = await $busy(() => Promise.all([look(alike), look(kinOf(mine, request.address()))]))
    if (!(await areOthers(mine, found))) return 'stop'

    const unpaid = found.filter(({ paid }) => !paid)
    const shown = latest(unpaid, (finding) => isShown(mine, type, finding))
    const isSame = shown && (request.isOwn(shown) || (await isThisOne(shown, false)))
    if (shown && (isSame === undefined || !request.isWaiting(mine))) return 'stop'
    if (shown && !isSame) request.mark([shown], 'aside')
    const again = isSame ? shown : latest(unpaid, (finding) => isSent(type, finding))

    // what an earlier request may have brought counts as this purchase only with the user's word
    const isSure = ({ payment, isUnasked }: Finding) => payment === again && (!isUnasked || request.isOwn(payment))
    const others = unpaid.filter((finding) => finding.isUnknown && finding.payment !== shown && !isSure(finding))
    const doubts = [...kin.filter(({ isUnknown, paid }) => isUnknown || paid), ...others].reverse()
    for (const doubt of doubts) {
      if (!(await goesOnDespite(doubt))) return doubt.paid ? 'stop' : waitFor(mine, doubt.payment)
      if (doubt.paid) request.forget([doubt.payment])
      else request.mark([doubt.payment], 'aside')
    }
    // the money may have come while a question stood
    if (doubts.length && !(await areOthers(mine, await $busy(() => look(paymentsFor(mine)))))) return 'stop'
    return request.isWaiting(mine) ? (again ?? 'pay') : 'stop'
  }

  function waitFor(mine: PayRequest, payment: BegunPayment): 'wait' {
    waiting = { mine, payment }
    return 'wait'
  }

  /** One look while the sheet waits; right after a tap also at what is no longer expected. It asks only a user who is `isAtRest`. */
  async function watch(mine: PayRequest, isAnew: boolean, isAtRest: () => boolean): Promise<void> {
    const found = await Promise.all(
      paymentsFor(mine)
        .filter((payment) => isOpen(payment) || (isAnew && payment.money !== 'told'))
        .map(request.look),
    )
    if (!request.isWaiting(mine) || !isAtRest()) return
    request.isBlind.value = found.some(({ isUnasked }) => isUnasked)
    await areOthers(mine, found)
  }

  return {
    review,
    watch,
    areOthers,
    isExpecting: (mine: PayRequest) => paymentsFor(mine).some(isOpen),
    /** something has begun, or was paid, of which no review knows */
    isInDoubt: (mine: PayRequest) => [...paymentsFor(mine), ...kinOf(mine, request.address())].some(isNews(mine)),
  }
}

export type EarlierPayments = ReturnType<typeof useEarlierPayments>
