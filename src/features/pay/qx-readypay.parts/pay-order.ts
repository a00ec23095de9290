import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import type { FastPayCard } from '@/types/pay/fastpay.api'
import type { PayOrder, PayType, ReadyRequest } from '@/types/pay/pay.api'
import { paymentId, type BegunPayment, type Money } from '../begun'
import { confirmByCode } from './card-codes'
import { invoke, offlineNote } from './channels'
import type { PayRequest, PayRequests } from './waiting'

/** An order that exists already, and how to pay it. `paykey` comes with one that the server has prepared. */
export interface OrderPayment {
  payorder: PayOrder
  paytype: PayType
  paykey?: string
}

/** The wallet is paid inside the server, which takes the money for an order once, however often it is asked to. */
export const isWallet = ({ id }: Pick<PayType, 'id'>): boolean => String(id) === '0'
const UNANSWERED = '没有收到扣款结果，请再点一次余额支付，不会重复扣款'

/** ms for which the user waits for a look at his payment */
export const LOOK_AT_MOST = 8000

/** What is kept of a way to pay. */
export const wayOf = ({ id, name }: PayType): BegunPayment['way'] => ({ id, name })

/** Picks a bank card, and asks for the codes that confirm a payment with it. */
export interface CardDialogs {
  readyFastPay(payment: ReadyRequest): Promise<FastPayCard | null>
  inputVerifyCode(): Promise<string | null>
  close(): void
}

interface Listeners {
  /** a payment may go on outside, with what the user has to know */
  onBegun: (note: string) => void
  /** the server has refused to pay */
  onRefused: () => void
}

/** Pays orders for the request that waits. */
export function useOrderPayment(request: PayRequests, cards: () => CardDialogs, { onBegun, onRefused }: Listeners) {
  const actions = usePageActions()
  const { $busy, $callapi } = actions
  let sending: PayRequest | undefined

  async function holdSheet<R>(mine: PayRequest, work: () => Promise<R>): Promise<R> {
    sending = mine
    const result = await work()
    if (sending === mine) sending = undefined
    return result
  }

  /** Tells whether the payment has begun; by then it may be done. `mayGoOn` is asked before each step that the user has waited for. */
  async function payOrder(
    mine: PayRequest,
    { payorder, paytype, paykey }: OrderPayment,
    mayGoOn: () => Promise<boolean>,
  ): Promise<boolean> {
    const isOver = () => !request.isWaiting(mine)
    const check = () => $busy(() => Promise.race([request.check('order'), $sleep(LOOK_AT_MOST)]))
    const isUnpaid = async () => (await check()) === false && !request.isBlind.value
    const look = () => holdSheet(mine, check)
    const fields = { poid: payorder.id }
    let checkApi = 'pay/checkPayResult'
    const keep = (money: Money, note?: string) =>
      request.hold(mine, { kind: 'order', api: checkApi, fields, way: wayOf(paytype), note }, money)
    const held = () => request.own().filter(({ id }) => id === paymentId(fields))
    const moneyNow = () => held()[0]?.money ?? 'none'
    const before = moneyNow()
    const byCard = paytype.type === 'fastpay'
    /** the other ways show a page or a note first: without an answer to that nobody has paid */
    const paysAtOnce = isWallet(paytype) || byCard || !Number(mine.rest())

    /** Makes a call with which the server pays. An answer that got lost may still end in "paid". */
    const send = <R extends { code?: number }>(call: () => Promise<R | null>): Promise<R | null> =>
      holdSheet(mine, async () => {
        const moneyBefore = moneyNow()
        // a code whose answer was lost may have paid: before the next one the server has to be asked
        if (byCard && moneyBefore === 'open' && !(await isUnpaid())) {
          if (!isOver()) await $toast('暂时查不到付款结果，请稍后再试')
          return null
        }
        // noted first: the page may be loaded anew before the answer comes
        keep(paysAtOnce ? 'open' : moneyBefore)
        const sent = held()
        const reply = await $busy(call)
        // what was granted to a page that has gone is told where it was begun
        if (reply && (reply.code || !isOver())) request.mark(sent, moneyBefore)
        if (reply?.code) onRefused()
        const isDoubtful = !reply || (!!reply.code && moneyBefore !== 'none')
        if (isOver() || !isDoubtful) return reply
        // the wallet pays at once or never, while a bank also refuses a code that it has taken already
        if ((await isUnpaid()) && reply && isWallet(paytype)) request.mark(sent, 'none')
        if (!reply && !isOver()) onBegun(isWallet(paytype) ? UNANSWERED : '')
        return reply
      })

    const payment: ReadyRequest = { poid: payorder.id, ptid: paytype.id, paykey, kwargs: {} }
    if (byCard) {
      const card = await cards().readyFastPay(payment)
      if (!card || !(await mayGoOn())) return false
      Object.assign(payment.kwargs, { fastpay: card.id, step: 0 })
    }

    const reply = await send(() => $callapi(isWallet(paytype) ? 'pay/readyPay' : 'pay/readyPayFast', payment))
    if (isOver()) return true
    const answer = reply?.data
    if (!answer?.ready) {
      if (answer && !mine.purchase) request.spend(held())
      if (answer || paykey) request.end(answer ?? null)
      return !!answer
    }

    const { ready } = answer
    if (!(await mayGoOn())) return false
    if (ready.checkurl && typeof ready.checkurl === 'string') checkApi = ready.checkurl
    // from here on the user may pay outside, and the server hear of it late
    const takeBack = () => isOver() || keep(before)
    function giveUp(): void {
      takeBack()
      request.finish(mine, null)
    }
    const note = offlineNote(ready)
    keep('open', note)
    let begun = await invoke(ready, { actions, paytype, paykey, look, giveUp })
    if (!begun) takeBack()
    if (byCard && !isOver()) {
      Object.assign(payment.kwargs, ready.kwargs)
      const askCode = async () => {
        const code = await cards().inputVerifyCode()
        return code && (await mayGoOn()) ? code : null
      }
      begun = ready.invoketype !== 'code' || (await confirmByCode(actions, payment, { askCode, pay: send, isOver }))
      if (isOver()) return true
      if (begun) {
        keep('open')
        await look()
      } else {
        void $toast('取消支付')
        request.end(null)
      }
    }
    if (isOver()) return true
    if (begun) onBegun(note ?? '')
    else void $toast(`无法处理支付方式:${ready.invoketype}`)
    return begun
  }

  return {
    payOrder,
    /** the server is paying, or being asked about it, right now, so that "unpaid" would be a guess */
    isSending: () => !!sending && request.isWaiting(sending),
  }
}
