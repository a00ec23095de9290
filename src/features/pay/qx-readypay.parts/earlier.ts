import { usePageActions } from '@/services/actions/page-actions'
import { formatMoney } from '@/services/format/money'
import { formatDate } from '@/services/format/time'
import { useUserStore } from '@/store/user'
import type { BegunPayment } from '../begun'
import type { Finding, PayRequest, PayRequests } from './waiting'

/** `unknown`: the user waits for an earlier payment. `stop`: the request is over, or a question was left unanswered. */
type Verdict = 'pay' | 'unknown' | 'stop'

const told = ({ money }: PayRequest, { at }: BegunPayment) =>
  `您在 ${formatDate(new Date(at), 'yyyy-MM-dd hh:mm')} 发起的一笔 ￥${formatMoney(money)} 的付款`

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
    if (!store.user.id && request.alikeOf(mine).some(({ user }) => user)) await $loadUserInfo(true)
    const payments = [...request.ownOf(mine), ...request.alikeOf(mine)].filter(({ id }) => id !== except)
    return Promise.all(payments.map(request.look))
  }

  /** Asks of each paid one whether it was this purchase. True when none was. */
  async function areOthers(mine: PayRequest, found: Finding[]): Promise<boolean> {
    for (const { payment, paid } of found) {
      if (!paid || !request.isWaiting(mine)) continue
      const wasThis = await ask('已有一笔付款', `${told(mine, payment)}已经支付成功。它就是现在这一笔吗？`, '就是这笔', '重新支付')
      if (wasThis) request.finish(mine, paid)
      if (wasThis !== false) return false
      request.forget([payment])
    }
    return request.isWaiting(mine)
  }

  /** Whether a new order may be charged. `except` is the payment that is only taken up again. */
  async function review(mine: PayRequest, except?: string): Promise<Verdict> {
    patient = undefined
    const look = () => $busy(() => lookAtAll(mine, except))
    const found = await look()
    if (!(await areOthers(mine, found))) return 'stop'
    const unknown = found.find(({ isUnknown }) => isUnknown)
    if (!unknown) return 'pay'
    const text = `${told(mine, unknown.payment)}还无法确认是否成功。现在再次支付，可能重复付款。`
    if (!(await ask('付款结果未知', text, '仍要支付', '先不支付'))) {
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
