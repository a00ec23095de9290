import { usePageActions } from '@/services/actions/page-actions'
import { $sleep } from '@/services/timing/sleep'
import { useUserStore } from '@/store/user'
import type { PayType } from '@/types/pay/pay.api'
import { begunPayments, mayStillCome, type BegunPayment } from '../begun'
import { isWallet, LOOK_AT_MOST } from './pay-order'
import type { Questions } from './questions'
import { termsOf } from './request'
import type { Finding, PayRequest, PayRequests } from './waiting'

/** `wait`: for an earlier payment. `stop`: the request is over, or a question was left unanswered. A payment: that one goes on. */
type Verdict = 'pay' | 'wait' | 'stop' | BegunPayment

/** Of one kind of purchase, but with other data or another amount: a changed remark, or the same order paid from its list. */
function kinOf(mine: PayRequest): BegunPayment[] {
  if (mine.purchase) return []
  const others = begunPayments().filter(({ purpose, underWay, isCleared }) => purpose !== mine.purpose && underWay && !isCleared)
  return others.filter((payment) => termsOf(payment).payfor === termsOf(mine).payfor)
}

/** Whether the user has to hear of such a payment. Staff send many links, each for the order of another customer. */
function isDoubt(mine: PayRequest, { payment, paid, isUnknown }: Finding): boolean {
  const [now, then] = [termsOf(mine), termsOf(payment)]
  const isSameData = !!now.data && now.data === then.data
  const isSameMoney = now.money === then.money && !(payment.kind === 'byOther' && now.payfor === 'dkxd')
  return isSameData || isSameMoney ? isUnknown || !!paid : isUnknown && payment.kind === 'order'
}

/** The link or the note for which the same way was tapped before. It is shown again, not made a second time. */
const isShown = (mine: PayRequest, type: PayType, { payment }: Finding) =>
  payment.way?.id === type.id && payment.rest === mine.rest() && !!(payment.note || payment.link) && mayStillCome(payment)

const latest = (found: Finding[], isIt: (finding: Finding) => unknown) => found.filter(isIt).at(-1)?.payment

/** What stands between a tap and a new order: the payments begun before. Where the app cannot know, the user decides. */
export function useEarlierPayments(request: PayRequests, { isAsking, isThisOne, goesOnDespite }: Questions) {
  const { $busy, $loadUserInfo } = usePageActions()
  const store = useUserStore()
  /** the request whose user would rather wait than pay again */
  let patient: PayRequest | undefined
  /** what he then waits for, though it was begun with other data or another amount */
  let awaited: BegunPayment[] = []

  const lookSoon = (payment: BegunPayment): Promise<Finding> =>
    Promise.race([request.look(payment), $sleep(LOOK_AT_MOST).then(() => ({ payment, isUnknown: true, isUnasked: true }))])

  function lookAtAll(mine: PayRequest, except?: string): Promise<Finding[]> {
    // the newest last
    const payments = [...request.alikeOf(mine), ...awaited, ...request.own()]
    return Promise.all(payments.filter(({ id }) => id !== except).map(lookSoon))
  }

  /** Asks of each paid one whether it was this purchase. True when none was. */
  async function areOthers(mine: PayRequest, found: Finding[]): Promise<boolean> {
    for (const { payment, paid } of found) {
      if (!paid || !request.isWaiting(mine)) continue
      const wasThis = await isThisOne(payment, true)
      if (wasThis === undefined) return false
      request.forget([payment])
      if (wasThis) request.finish(mine, paid)
    }
    return request.isWaiting(mine)
  }

  /** Such a payment holds up a request only until the user has said yes once. */
  async function reviewKin(mine: PayRequest): Promise<'pay' | 'wait' | 'stop'> {
    const kin = kinOf(mine)
    if (!kin.length) return 'pay'
    const found = await $busy(() => Promise.all(kin.map(lookSoon)))
    const doubt = found.find((finding) => isDoubt(mine, finding))
    if (!request.isWaiting(mine)) return 'stop'
    if (doubt && !(await goesOnDespite(doubt))) return doubt.paid ? 'stop' : waitFor(mine, [doubt.payment])
    request.clear(found.filter((finding) => !finding.isUnknown || isDoubt(mine, finding)).map(({ payment }) => payment))
    return request.isWaiting(mine) ? 'pay' : 'stop'
  }

  function waitFor(mine: PayRequest, kin: BegunPayment[] = []): 'wait' {
    patient = mine
    awaited = kin
    return 'wait'
  }

  /**
   * An order that the wallet may have paid: the server pays it once, however often it is asked to. One of an earlier
   * request only where it is known to be unpaid: else what that one has brought would count as this purchase.
   */
  const isSent = (type: PayType, { payment, isUnasked }: Finding) =>
    isWallet(type) && payment.way?.id === type.id && payment.isUnanswered && (!isUnasked || request.isOwn(payment))

  /** Whether a new order may be charged for a tap on `type`. `except` is the payment that is only taken up again. */
  async function review(mine: PayRequest, type: PayType, except?: string): Promise<Verdict> {
    patient = undefined
    awaited = []
    // whose they are can be told only when the user is known
    if (!store.user.id && begunPayments().some(({ user }) => user)) await $busy(() => $loadUserInfo(true))
    const look = () => $busy(() => lookAtAll(mine, except))
    const found = await look()
    if (!(await areOthers(mine, found))) return 'stop'

    const unpaid = found.filter(({ paid }) => !paid)
    const shown = latest(unpaid, (finding) => isShown(mine, type, finding))
    const isSame = shown && (request.isOwn(shown) || (await isThisOne(shown, false)))
    if (isSame) return shown
    if (shown && (isSame === undefined || !request.isWaiting(mine))) return 'stop'
    if (shown) request.forget([shown])

    const sent = latest(unpaid, (finding) => isSent(type, finding))
    const doubts = unpaid.filter(({ payment, isUnknown }) => isUnknown && !payment.isCleared && payment !== shown && payment !== sent)
    if (!doubts.length) {
      const verdict = await reviewKin(mine)
      return verdict === 'pay' ? (sent ?? 'pay') : verdict
    }
    if (!(await goesOnDespite(doubts.at(-1)!))) return waitFor(mine)
    request.clear(doubts.map(({ payment }) => payment))
    // the money may have come while the question stood
    return (await areOthers(mine, await look())) ? (sent ?? 'pay') : 'stop'
  }

  /** One look of the polling. It finishes nothing behind a question. */
  async function watch(mine: PayRequest): Promise<void> {
    if (isAsking()) return
    if (patient !== mine) return void (await request.check())
    const found = await lookAtAll(mine)
    if (patient !== mine) return
    request.isBlind.value = found.some(({ isUnasked }) => isUnasked)
    if (!found.some(({ paid }) => paid)) return
    patient = undefined
    await areOthers(mine, found)
  }

  return { review, watch, areOthers }
}

export type EarlierPayments = ReturnType<typeof useEarlierPayments>
