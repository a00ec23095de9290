import { appActions, usePageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $encodeData } from '@/services/format/encode'
import { formatMoney } from '@/services/format/money'
import { $monitor } from '@/services/monitor'
import { UNPAID } from '@/services/sheets/pay'
import type { PayForm } from '@/types/pay/pay'
import type { PayByOther, PayFields, PayType } from '@/types/pay/pay.api'
import { mayStillCome, paymentId } from '../begun'
import { useEarlierPayments } from './earlier'
import { usePayOffer, type Progress } from './offer'
import { useOrderPayment, type CardDialogs, type OrderPayment } from './pay-order'
import { usePolling } from './polling'
import { isFree, payFields, purposeOf } from './request'
import { usePayRequest, type Asked, type PayRequest, type PayResult } from './waiting'

interface Dialogs {
  cards: () => CardDialogs
  /** shows another person how to pay */
  showLink: (link: PayByOther) => void
  closeAll: () => void
}

/** The payments of one sheet. `fast` starts the only way to pay by itself. */
export function usePayment(dialogs: Dialogs, fast: () => boolean) {
  const { $send } = usePageActions()
  const { state, rest, reset, load, explain } = usePayOffer()
  const request = usePayRequest(() => {
    state.open = false
    polling.stop()
    dialogs.closeAll()
  })
  const earlier = useEarlierPayments(request)
  const polling = usePolling(earlier.watch)
  const { payOrder, isSending } = useOrderPayment(request, dialogs.cards, (note) => {
    state.note = note
    polling.start()
  })
  /** an attempt runs for this one: further taps start none beside it */
  let attempting: PayRequest | undefined

  function begin(fields: PayFields, asked: Asked): PayRequest {
    const mine = request.begin(asked)
    reset(fields)
    return mine
  }

  async function startPay(form: PayForm): Promise<PayResult> {
    const fields = payFields(form)
    const mine = begin(fields, { purpose: purposeOf(fields), purchase: form.purchase, isFaceless: !fields.datajson && !form.purchase })
    // the page that watched over its purchase leaves that to the sheet now
    if (form.purchase) polling.start()
    const answered = await load(() => request.isWaiting(mine), form.typekey)
    if (!request.isWaiting(mine)) return mine.answer
    const { types } = state
    const [first] = types
    if (!first) {
      // nothing may cover the reason of a failed load
      if (answered) await $msg('当前环境不支持支付')
      request.finish(mine, UNPAID.noWay)
    } else if (isFree(fields)) {
      if (await readyPay(first)) await request.check()
      request.finish(mine, null)
      return (await mine.answer) ? true : null
    } else if (fast() && types.length === 1 && first.key !== 'balance') {
      void readyPay(first).then((begun) => request.isWaiting(mine) && (state.open = !begun))
    } else state.open = true
    return mine.answer
  }

  /** Pays in the way that the user tapped. Tells whether that has begun. */
  async function readyPay(type: PayType): Promise<boolean> {
    const mine = request.current()
    if (!mine || attempting === mine) return false
    void $monitor({ content: '支付点击', name: 'qx-readypay', id: type.id, payment: type.name })
    if (type.tips) {
      await explain(type)
      return false
    }
    attempting = mine
    Object.assign(state, { chosen: type, progress: 'starting', note: '' })
    let progress: Progress = 'failed'
    try {
      progress = await (type.key === 'expay' ? askAnother(mine) : attempt(mine, type))
    } finally {
      if (attempting === mine) attempting = undefined
      if (request.isWaiting(mine)) state.progress = progress
    }
    if (progress === 'unknown' && request.isWaiting(mine)) polling.start()
    return progress === 'waiting'
  }

  /** Where the sheet stands when earlier payments keep a new one from being made; nothing when they do not. */
  async function hindrance(mine: PayRequest, except?: string): Promise<Progress | undefined> {
    const verdict = await earlier.review(mine, except)
    if (!request.isWaiting(mine) || verdict === 'stop') return 'choosing'
    return verdict === 'pay' ? undefined : 'unknown'
  }

  async function attempt(mine: PayRequest, type: PayType): Promise<Progress> {
    const hindered = await hindrance(mine)
    if (hindered) return hindered
    const fields = { ...state.fields, money: rest.value }
    if (type.goto) {
      const address = `${type.goto}${type.goto.includes('?') ? '&' : '?'}endata=${$encodeData(fields)}`
      request.end(null)
      // over whatever the asking page does at that answer; it may leave
      setTimeout(appActions.openPage, 0, address)
      return 'choosing'
    }
    const payorder = (await $send('pay/payRequest', fields))?.data
    if (payorder && request.isWaiting(mine) && (await payOrder(mine, { payorder, paytype: type }))) return 'waiting'
    return request.ownOf(mine).some(mayStillCome) ? 'unknown' : 'failed'
  }

  /** Pays an order that exists already. `own`: the result comes to this call, and not to the one who waits already. */
  async function directPay(payment: OrderPayment, own = false): Promise<PayResult> {
    const { payorder, paytype, paykey } = payment ?? {}
    if (!payorder || !paytype) return null
    const waiting = own ? undefined : request.current()
    const fields = payFields({ title: payorder.title, money: payorder.paymoney ?? 0, payfor: '' })
    // one link may bring a new order each time it is asked
    const mine = waiting ?? begin(fields, { purpose: JSON.stringify(['prepared', paykey ?? payorder.id, formatMoney(fields.money)]) })
    const begun = !(await hindrance(mine, paymentId({ poid: payorder.id }))) && (await payOrder(mine, payment))
    // there is no sheet on which to try again
    if (!begun && !state.open) request.finish(mine, null)
    return mine.answer
  }

  async function askAnother(mine: PayRequest): Promise<Progress> {
    if (state.fields.balance) {
      void $toast('找人代付时不能使用余额!')
      return 'failed'
    }
    const hindered = await hindrance(mine)
    if (hindered) return hindered
    const link = (await $send('pay/createExPay', state.fields))?.data
    if (!link || !request.isWaiting(mine)) return 'failed'
    request.hold(mine, { kind: 'byOther', api: 'pay/checkExPay', fields: { key: link.key }, underWay: true, expiry: link.expiry })
    polling.stop()
    polling.start()
    dialogs.showLink(link)
    return 'waiting'
  }

  async function startExPay(): Promise<boolean> {
    const mine = request.current()
    return !!mine && (await askAnother(mine)) === 'waiting'
  }

  /** Closes the sheet; the request gets null. */
  function showPayClose(): void {
    if (!isSending()) request.end(null)
  }

  const methods = {
    startPay,
    directPay,
    readyPay,
    startExPay,
    showPayClose,
    checkResult: () => request.check('order'),
    checkExPay: () => request.check('byOther'),
    onPayFinish: (result: PayResult) => request.end(result ?? null),
  }
  return { state, rest, methods }
}
