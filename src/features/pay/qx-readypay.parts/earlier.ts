import { usePageActions } from '@/services/actions/page-actions'
import { formatDate } from '@/services/format/time'
import { useUserStore } from '@/store/user'
import { begunPayments, setApart, type BegunPayment } from '../begun'
import { termsOf } from './request'
import type { Finding, PayRequest, PayRequests } from './waiting'

/** `unknown`: the user waits for an earlier payment. `stop`: the request is over, or a question was left unanswered. */
type Verdict = 'pay' | 'unknown' | 'stop'

const told = (payment: BegunPayment) =>
  `您在 ${formatDate(new Date(payment.at), 'yyyy-MM-dd hh:mm')} 发起的一笔 ￥${termsOf(payment).money} 的${payment.kind === 'byOther' ? '代付' : '付款'}`

/** Of one kind of purchase, but with other data or another amount: a changed remark, or the same order paid from its list. */
function kinOf(mine: PayRequest): BegunPayment[] {
  if (mine.purchase) return []
  const others = begunPayments().filter(({ purpose, underWay, isApart }) => purpose !== mine.purpose && underWay && !isApart)
  return others.filter((payment) => termsOf(payment).payfor === termsOf(mine).payfor)
}

/** Whether the user has to hear of such a payment. Staff send many links, each to another customer. */
function isDoubt(mine: PayRequest, { payment, paid, isUnknown }: Finding): boolean {
  const [now, then] = [termsOf(mine), termsOf(payment)]
  const resembles = now.money === then.money || (!!now.data && now.data === then.data)
  return resembles ? isUnknown || !!paid : isUnknown && payment.kind === 'order'
}

/** What stands between a tap and a new order: the payments begun before. Where the app cannot know, the user decides. */
export function useEarlierPayments(request: PayRequests) {
  const { $busy, $loadUserInfo, $showModal } = usePageActions()
  const store = useUserStore()
  let isAsking = false
  /** the request whose user would rather wait than pay again */
  let patient: PayRequest | undefined

  /** Undefined after a step back. */
  async function ask(title: string, content: string, confirmText: string, cancelText: string): Promise<boolean | undefined> {
    let answer: boolean | undefined
    isAsking = true
    await $showModal({ title, content, confirmText, cancelText, onConfirm: () => (answer = true), onCancel: () => (answer = false) })
    isAsking = false
    return answer
  }

  async function lookAtAll(mine: PayRequest, except?: string): Promise<Finding[]> {
    // whose they are can be told only when the user is known
    if (!store.user.id && begunPayments().some(({ user }) => user)) await $loadUserInfo(true)
    const payments = [...request.ownOf(mine), ...request.alikeOf(mine)].filter(({ id }) => id !== except)
    return Promise.all(payments.map(request.look))
  }

  /** Asks of each paid one whether it was this purchase. True when none was. */
  async function areOthers(mine: PayRequest, found: Finding[]): Promise<boolean> {
    for (const { payment, paid } of found) {
      if (!paid || !request.isWaiting(mine)) continue
      const wasThis = await ask('已有一笔付款', `${told(payment)}已经支付成功。它就是现在这一笔吗？`, '就是这笔', '重新支付')
      if (wasThis) request.finish(mine, paid)
      if (wasThis !== false) return false
      request.forget([payment])
    }
    return request.isWaiting(mine)
  }

  function isWantedDespite({ payment, paid }: Finding): Promise<boolean | undefined> {
    const [title, state] = paid ? ['已有一笔付款', '已经支付成功'] : ['付款结果未知', '还无法确认是否成功']
    return ask(title, `${told(payment)}${state}。现在再次支付，可能重复付款。`, '仍要支付', '先不支付')
  }

  /** Such a payment finishes no request, and holds one up only until the user has said yes once. */
  async function passesKin(mine: PayRequest): Promise<boolean> {
    const kin = kinOf(mine)
    if (!kin.length) return true
    const found = await $busy(() => Promise.all(kin.map(request.look)))
    const doubt = found.find((finding) => isDoubt(mine, finding))
    if (!request.isWaiting(mine) || (doubt && !(await isWantedDespite(doubt)))) return false
    setApart(found.filter((finding) => !finding.isUnknown || isDoubt(mine, finding)).map(({ payment }) => payment))
    return true
  }

  /** Whether a new order may be charged. `except` is the payment that is only taken up again. */
  async function review(mine: PayRequest, except?: string): Promise<Verdict> {
    patient = undefined
    const look = () => $busy(() => lookAtAll(mine, except))
    const found = await look()
    if (!(await areOthers(mine, found))) return 'stop'
    const unknown = found.find(({ isUnknown }) => isUnknown)
    if (!unknown) return (await passesKin(mine)) ? 'pay' : 'stop'
    if (!(await isWantedDespite(unknown))) {
      patient = mine
      return 'unknown'
    }
    // the money may have come while the question stood
    return (await areOthers(mine, await look())) ? 'pay' : 'stop'
  }

  /** One look of the polling. It finishes nothing behind a question. */
  async function watch(): Promise<void> {
    const mine = request.current()
    if (!mine || isAsking) return
    if (patient !== mine) return void (await request.check())
    const found = await lookAtAll(mine)
    if (patient !== mine || !found.some(({ paid }) => paid)) return
    patient = undefined
    await areOthers(mine, found)
  }

  return { review, watch }
}
