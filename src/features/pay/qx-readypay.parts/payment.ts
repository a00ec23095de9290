import { onShow, topPage } from '@/runtime/pages'
import { appActions, usePageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $encodeData } from '@/services/format/encode'
import { $monitor } from '@/services/monitor'
import { UNPAID } from '@/services/sheets/pay'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { PayForm } from '@/types/pay/pay'
import type { PayByOther, PayFields, PayOrder, PayType } from '@/types/pay/pay.api'
import { hasRunOut, isOpen, paymentId, type BegunPayment } from '../begun'
import { beginLooks, useLooks } from '../looks'
import { purposeOf } from '../purchase'
import { useArrivals } from './arrivals'
import { showNote } from './channels'
import { useEarlierPayments } from './earlier'
import { usePayOffer, type Progress } from './offer'
import { useOrderPayment, wayOf, type CardDialogs, type OrderPayment } from './pay-order'
import { useQuestions } from './questions'
import { isFree, payFields } from './request'
import { usePayRequest, type Asked, type PayRequest, type PayResult } from './waiting'

interface Dialogs {
  cards: () => CardDialogs
  /** shows another person how to pay */
  showLink: (link: PayByOther) => void
  closeAll: () => void
}

/** The payments of one sheet. `fast` starts the only way to pay by itself. */
export function usePayment(dialogs: Dialogs, fast: () => boolean) {
  const { $send, page } = usePageActions()
  const { state, rest, reset, load, loadAgain, explain } = usePayOffer()
  const request = usePayRequest(() => {
    state.open = false
    dialogs.closeAll()
  })
  const questions = useQuestions()
  const earlier = useEarlierPayments(request, questions)
  const lookForArrivals = useArrivals(request, questions, earlier.areOthers)
  const { payOrder, isSending } = useOrderPayment(request, dialogs.cards, {
    onBegun(note) {
      state.note = note
      beginLooks()
    },
    // the wallet may hold less by now than the sheet says
    onRefused: () => void (state.open && loadAgain()),
  })
  /** an attempt runs for this one: further taps start none beside it */
  let attempting: PayRequest | undefined

  /** the user is not asked anything, and what he has tapped is done */
  const isAtRest = () => !questions.isAsking() && !(attempting && request.isWaiting(attempting))

  const look = oneAtATime(async (isAnew: boolean) => {
    // an attempt looks by itself after each step, but not while a bank card's dialogs wait for the user
    if (!page!.shown || (isAnew ? !isAtRest() : questions.isAsking())) return
    const mine = request.current()
    if (!mine) return lookForArrivals(isAnew, isAtRest)
    await earlier.watch(mine, isAnew, isAtRest)
    const isAwaited = state.progress === 'waiting' || state.progress === 'unknown'
    if (isAwaited && request.isWaiting(mine) && isAtRest() && !earlier.isExpecting(mine)) state.progress = 'choosing'
  })
  useLooks(look)
  onShow(() => {
    beginLooks()
    void look(true)
  })

  function begin(fields: PayFields, asked: Omit<Asked, 'rest'>): PayRequest {
    const mine = request.begin({ ...asked, rest: () => rest.value })
    reset(fields)
    return mine
  }

  async function startPay(form: PayForm): Promise<PayResult> {
    const fields = payFields(form)
    const { purchase, result, once } = form
    const mine = begin(fields, { purpose: purposeOf(fields, form.goods), purchase, result, once })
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

  async function asOneAttempt(mine: PayRequest, work: () => Promise<Progress>): Promise<Progress> {
    attempting = mine
    try {
      return await work()
    } finally {
      if (attempting === mine) attempting = undefined
    }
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
    Object.assign(state, { chosen: type, progress: 'starting', note: '' })
    let progress: Progress = 'failed'
    try {
      progress = await asOneAttempt(mine, () => (type.key === 'expay' ? askAnother(mine, type) : attempt(mine, type)))
    } finally {
      if (request.isWaiting(mine)) state.progress = progress
    }
    if (progress === 'unknown') beginLooks()
    return progress === 'waiting'
  }

  /**
   * Looks at the earlier payments before a new one is made. Answers where the sheet stands when they keep it from being
   * made, or when one of them goes on in its place; nothing when they do not.
   */
  async function hindrance(mine: PayRequest, type: PayType, prepared?: OrderPayment, isNew?: boolean): Promise<Progress | undefined> {
    const verdict = await earlier.review(mine, type, prepared && paymentId({ poid: prepared.payorder.id }), isNew)
    if (!request.isWaiting(mine) || verdict === 'stop') return 'choosing'
    if (verdict === 'pay') return undefined
    return verdict === 'wait' ? 'unknown' : goOn(mine, verdict, { ...prepared, paytype: type })
  }

  /**
   * The same between two steps of a payment, for those that other pages and tabs have begun meanwhile. Nothing goes on
   * behind a page that has come over this one: the user may have paid there.
   */
  async function newHindrance(mine: PayRequest, type: PayType, prepared?: OrderPayment): Promise<Progress | undefined> {
    if (!request.isWaiting(mine) || topPage.value !== page) return 'choosing'
    return earlier.isInDoubt(mine) ? hindrance(mine, type, prepared, false) : undefined
  }

  async function goOn(mine: PayRequest, payment: BegunPayment, way: Omit<OrderPayment, 'payorder'>): Promise<Progress> {
    const { fields, link, note } = payment
    if (!link && note === undefined) {
      request.adopt(payment)
      return pay(mine, { ...way, payorder: { id: fields.poid as PayOrder['id'] } })
    }
    request.hold(mine, payment)
    beginLooks()
    if (link) dialogs.showLink(link)
    else showNote((state.note = note!))
    return 'waiting'
  }

  async function pay(mine: PayRequest, payment: OrderPayment): Promise<Progress> {
    let hindered: Progress | undefined
    const mayGoOn = async () => !(hindered = await newHindrance(mine, payment.paytype, payment))
    if ((await mayGoOn()) && (await payOrder(mine, payment, mayGoOn))) return 'waiting'
    return hindered ?? (request.own().some(isOpen) ? 'unknown' : 'failed')
  }

  async function attempt(mine: PayRequest, type: PayType): Promise<Progress> {
    const hindered = await hindrance(mine, type)
    if (hindered) return hindered
    const fields = { ...state.fields, money: rest.value }
    if (type.goto) {
      const address = `${type.goto}${type.goto.includes('?') ? '&' : '?'}endata=${$encodeData(fields)}`
      request.end(null)
      // over whatever the asking page does at that answer; it may leave
      setTimeout(appActions.openPage, 0, address)
      return 'choosing'
    }
    const payorder = (await $send('pay/payRequest', fields, { onRefused: loadAgain }))?.data
    if (!payorder) return 'failed'
    return pay(mine, { payorder, paytype: type })
  }

  /** Pays an order that exists already. `own`: the result comes to this call, and not to the one who waits already. */
  async function directPay(payment: OrderPayment, own = false): Promise<PayResult> {
    const { payorder, paytype, paykey } = payment ?? {}
    if (!payorder || !paytype) return null
    const waiting = own ? undefined : request.current()
    const fields = payFields({ title: payorder.title, money: payorder.paymoney ?? 0, payfor: '' })
    // one link may bring a new order each time it is asked
    const mine = waiting ?? begin(fields, { purpose: purposeOf(fields, { code: paykey ?? payorder.id }) })
    const progress = await asOneAttempt(mine, async () => (await hindrance(mine, paytype, payment)) ?? pay(mine, payment))
    if (progress === 'unknown') beginLooks()
    // there is no sheet on which to try again
    else if (progress !== 'waiting' && !state.open) request.finish(mine, null)
    return mine.answer
  }

  async function askAnother(mine: PayRequest, type: PayType): Promise<Progress> {
    if (state.fields.balance) {
      void $toast('找人代付时不能使用余额!')
      return 'failed'
    }
    const hindered = await hindrance(mine, type)
    if (hindered) return hindered
    const made = (await $send('pay/createExPay', state.fields))?.data
    if (!made) return 'failed'
    const overtaken = await newHindrance(mine, type)
    if (overtaken) return overtaken
    // where the phone's clock is wrong, nothing tells when it runs out
    const link = hasRunOut(made) ? { ...made, expiry: undefined } : made
    const { key, expiry } = link
    request.hold(mine, { kind: 'byOther', api: 'pay/checkExPay', fields: { key }, way: wayOf(type), expiry, link })
    beginLooks()
    dialogs.showLink(link)
    return 'waiting'
  }

  async function startExPay(): Promise<boolean> {
    const mine = request.current()
    const type = state.types.find(({ key }) => key === 'expay')
    return !!mine && !!type && (await askAnother(mine, type)) === 'waiting'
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
  return { state, rest, isBlind: request.isBlind, methods }
}
