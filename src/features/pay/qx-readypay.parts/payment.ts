import { usePageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $encodeData } from '@/services/format/encode'
import { $monitor } from '@/services/monitor'
import { UNPAID } from '@/services/sheets/pay'
import type { PayForm } from '@/types/pay/pay'
import type { PayByOther, PayFields, PayType } from '@/types/pay/pay.api'
import { busy } from './busy'
import { usePayOffer } from './offer'
import { useOrderPayment, type CardDialogs, type OrderPayment } from './pay-order'
import { usePolling } from './polling'
import { isFree, payFields, purposeOf } from './request'
import { usePayRequest, type PayRequest, type PayResult } from './waiting'

interface Dialogs {
  cards: () => CardDialogs
  /** shows another person how to pay */
  showLink: (link: PayByOther) => void
  closeAll: () => void
}

/** The payments of one sheet. `fast` starts the only way to pay by itself. */
export function usePayment(dialogs: Dialogs, fast: () => boolean) {
  const actions = usePageActions()
  const { $callapi, openPage } = actions
  const { state, rest, reset, load, explain } = usePayOffer()
  const request = usePayRequest(() => {
    state.open = false
    polling.stop()
    dialogs.closeAll()
  })
  const polling = usePolling(() => request.check())
  const { payOrder, isSending } = useOrderPayment(request, dialogs.cards, (note) => {
    state.note = note
    polling.start()
  })
  /** an attempt runs for this one: further taps start none beside it */
  let attempting: PayRequest | undefined

  function begin(fields: PayFields, purpose: string): PayRequest {
    const mine = request.begin(purpose)
    reset(fields)
    return mine
  }

  async function startPay(form: PayForm): Promise<PayResult> {
    const fields = payFields(form)
    const mine = begin(fields, purposeOf(fields))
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
      void readyPay(first).then((begun) => (state.open = !begun && request.isWaiting(mine)))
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
    let begun = false
    try {
      begun = await (type.key === 'expay' ? startExPay() : attempt(mine, type))
    } finally {
      if (attempting === mine) attempting = undefined
      if (request.isWaiting(mine)) state.progress = begun ? 'waiting' : 'failed'
    }
    return begun
  }

  async function attempt(mine: PayRequest, type: PayType): Promise<boolean> {
    const paid = await busy(actions, () => request.check())
    if (paid === null) polling.start()
    // as long as nobody knows whether an earlier one is paid, there must be no second one
    if (paid !== false || !request.isWaiting(mine)) return !!paid
    const fields = { ...state.fields, money: rest.value }
    if (type.goto) {
      const address = `${type.goto}${type.goto.includes('?') ? '&' : '?'}endata=${$encodeData(fields)}`
      request.end(null)
      setTimeout(openPage, 0, address)
      return false
    }
    const payorder = (await busy(actions, () => $callapi('pay/payRequest', fields)))?.data
    return !!payorder && request.isWaiting(mine) && payOrder(mine, { payorder, paytype: type })
  }

  /** Pays an order that exists already. `own`: the result comes to this call, and not to the one who waits already. */
  async function directPay(payment: OrderPayment, own = false): Promise<PayResult> {
    const { payorder, paytype } = payment ?? {}
    if (!payorder || !paytype) return null
    const waiting = own ? undefined : request.current()
    const mine = waiting ?? begin(payFields({ title: payorder.title, money: payorder.paymoney ?? 0, payfor: '' }), `order ${payorder.id}`)
    void payOrder(mine, payment).then((begun) => {
      // there is no sheet on which to try again
      if (!begun && !state.open) request.finish(mine, null)
    })
    return mine.answer
  }

  async function startExPay(): Promise<boolean> {
    const mine = request.current()
    if (!mine) return false
    if (state.fields.balance) {
      void $toast('找人代付时不能使用余额!')
      return false
    }
    const paid = await busy(actions, () => request.check())
    if (paid !== false || !request.isWaiting(mine)) return !!paid
    const link = (await busy(actions, () => $callapi('pay/createExPay', state.fields)))?.data
    if (!link || !request.isWaiting(mine)) return false
    request.hold(mine, 'byOther', 'pay/checkExPay', { key: link.key })
    polling.stop()
    polling.start()
    dialogs.showLink(link)
    return true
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
    checkResult: async () => (await request.check('order')) === true,
    checkExPay: async () => (await request.check('byOther')) === true,
    onPayFinish: (result: PayResult) => request.end(result ?? null),
  }
  return { state, rest, methods }
}
