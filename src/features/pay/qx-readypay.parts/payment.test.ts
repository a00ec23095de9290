/*
 * Drives the payment sheet against a scripted server and a scripted user. `openSheet` mounts
 * `usePayment` on the top page, `begin` starts a request, and `readyPay` stands for a tap on a way
 * to pay. A call takes its reply from `answers` and is noted in `calls`; a question takes its
 * button from `taps` and is noted in `questions`. Tests change `answers` midway, as money arrives
 * or replies get lost, and then compare orders, charges, questions and the result. Sheets of one
 * test share the device's storage, so a second sheet can play another page or tab.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { proxyPayment, type ReadyOrder } from '@/features/confirm/order-request'
import { installPages, navigateBack, navigateTo, PAGE, reLaunch, topPage } from '@/runtime/pages'
import { askQuietly, callAny } from '@/services/api/api'
import { $msg, $query, $showModal } from '@/services/dialogs/dialogs'
import { $decodeData } from '@/services/format/encode'
import { UNPAID } from '@/services/sheets/pay'
import { useUserStore } from '@/store/user'
import type { PayForm } from '@/types/pay/pay'
import type { PayType } from '@/types/pay/pay.api'
import type { CardDialogs } from './pay-order'
import { usePayment } from './payment'

vi.mock('@/services/dialogs/dialogs', async (load) => ({
  ...(await load<object>()),
  $toast: vi.fn(),
  $query: vi.fn(),
  $msg: vi.fn(),
  $showModal: vi.fn(),
}))
vi.mock('vant', () => ({ showToast: vi.fn(), closeToast: vi.fn() }))
vi.mock('@/services/monitor', () => ({ $monitor: vi.fn() }))
// `callAny` and `$callapi` are one mock, so that calls made through either are answered by one
// implementation and logged in one order.
vi.mock('@/services/api/api', async (load) => {
  const call = vi.fn()
  return { ...(await load<object>()), callAny: call, $callapi: call, askQuietly: vi.fn() }
})

/** the answer of who has not paid yet */
const GO_ON = '继续支付'

type Reply = { code?: number; data?: any } | null
/**
 * A function is run anew at each call, so a reply can count, hang, or depend on what has happened
 * in the test by then.
 */
type Answer = Reply | (() => Reply | Promise<Reply>)

const balance = { id: 0, key: 'balance', name: '余额' }
const transfer = { id: 5, key: 'transfer', name: '转账' }
const paid = (serial: number) => ({ data: { paidtime: 1, serial } })

let answers: Record<string, Answer>
let calls: [string, any][]
const called = (api: string) => calls.filter(([name]) => name === api).map(([, fields]) => fields)
/** the buttons that the user taps in the next questions; after those he steps back */
let taps: string[]
let questions: string[]

beforeEach(async () => {
  taps = []
  questions = []
  // A tap is matched by the label of the button. A text in `taps` that is on neither button calls
  // nothing, just like stepping back.
  vi.mocked($showModal).mockImplementation(async (_by, { title = '', confirmText, cancelText, onConfirm, onCancel }) => {
    questions.push(title)
    const tap = taps.shift()
    if (tap === confirmText) onConfirm?.()
    if (tap === cancelText) onCancel?.()
  })
  // Orders are numbered from 1 in each test, so a `poid` of 2 in a later call means the second
  // order that was made.
  let orders = 0
  calls = []
  // Payments are kept on the device, so one left by the test before would be looked at here and
  // raise a question.
  localStorage.clear()
  setActivePinia(createPinia())
  answers = {
    'pay/getMoneyPayTypes': { data: { types: [balance, transfer], money: 30, balance: true } },
    'pay/payRequest': () => ({ data: { id: ++orders } }),
    'pay/readyPay': paid(0),
    'pay/readyPayFast': { data: { ready: { invoketype: 'offline' } } },
    'pay/checkPayResult': { data: {} },
  }
  vi.mocked(callAny).mockImplementation(async (_by, api, fields) => {
    // Logged before the reply is worked out, so that an answer can read its own call as the last
    // entry. The copy is needed because the fields may be changed after the call, as `kwargs` is;
    // it also drops fields that are undefined.
    calls.push([api, JSON.parse(JSON.stringify(fields ?? null))])
    const answer = answers[api]
    return (typeof answer === 'function' ? answer() : answer) as any
  })
  // Goes through `callAny`, so that quiet calls are in the log too, and turns a refusal into null:
  // a reply of `{ code: 1 }` looks the same as none.
  vi.mocked(askQuietly).mockImplementation(async (by, api, fields) => {
    const reply = await callAny(by, api, fields)
    return reply && !reply.code ? reply : null
  })
  installPages({ 'pages/a': { title: '' }, 'pages/b': { title: '' } }, {}, () => {})
  await reLaunch('/pages/a')
})

function openSheet(fast = false, cards?: object) {
  let sheet!: ReturnType<typeof usePayment>
  const showLink = vi.fn()
  const setup = () => {
    sheet = usePayment({ cards: () => cards as CardDialogs, showLink, closeAll: vi.fn() }, () => fast)
    return () => h('i')
  }
  // The sheet belongs to the page that is on top at this moment; tests that navigate afterwards
  // use that to cover it and to come back to it.
  const app = createApp({ setup }).provide(PAGE, topPage.value!)
  app.mount(document.createElement('div'))
  let isLeft = false
  // A test may leave by itself to play a closed page, and the hook leaves once more at the end;
  // the flag keeps the second call from unmounting again.
  function leave(): void {
    if (!isLeft) app.unmount()
    isLeft = true
  }
  // its polling must not go on in the next test
  onTestFinished(leave)
  return { ...sheet, ...sheet.methods, showLink, leave }
}

/** can be bought again just so */
const order: PayForm = { payfor: 'prestoreproduct', money: 20, data: { ptid: 1 } }

/** Asks for a payment and waits until the sheet can be tapped. */
async function begin(sheet: ReturnType<typeof openSheet>, form = order) {
  const result = sheet.startPay(form)
  await vi.waitFor(() => expect(sheet.state.open).toBe(true))
  // Wrapped in an object on purpose: an async function that returned the promise itself would wait
  // for the payment to end before the test could tap anything.
  return { result }
}

// The wallet holds 30. Used first, it leaves 0 of 20 and 10.10 of 40.1 for others to bring;
// otherwise the whole sum is asked for. Numbers get two decimals, while the text '8' stays as it
// is.
test.each<[PayForm['money'], boolean, unknown, string]>([
  [12.5, false, '12.50', '12.50'],
  ['8', false, '8', '8'],
  [20, true, 0, '20.00'],
  [40.1, true, '10.10', '40.10'],
])('%s yuan with the wallet first: %s asks others for %s', async (money, wallet, rest, shown) => {
  const sheet = openSheet()
  const { result } = await begin(sheet, { ...order, money, balance: wallet })
  expect(sheet.state.fields.money).toBe(shown)
  await sheet.readyPay(balance)
  expect(called('pay/payRequest')).toEqual([{ payfor: 'prestoreproduct', money: rest, datajson: '{"ptid":1}', balance: wallet }])
  expect(await result).toEqual(paid(0).data)
})

test('a payment left behind finishes the next request of its kind after a question, and none of another', async () => {
  const sheet = openSheet()
  const first = await begin(sheet)
  await sheet.readyPay(transfer)
  sheet.showPayClose()
  expect(await first.result).toBeNull()

  answers['pay/checkPayResult'] = paid(1)
  const other = await begin(sheet, { ...order, payfor: 'hoursorder' })
  answers['pay/readyPay'] = { code: 1 }
  expect(await sheet.readyPay(balance)).toBe(false)
  expect(called('pay/checkPayResult')).toEqual([])
  sheet.showPayClose()
  expect(await other.result).toBeNull()

  // Order 1 is the transfer and order 2 the refused one of the other kind. This request ends with
  // the money of order 1, so there is no third order, and the refused order 2 is not looked at.
  const again = await begin(sheet)
  taps = ['就是这笔']
  await sheet.readyPay(transfer)
  expect(await again.result).toEqual(paid(1).data)
  expect(called('pay/checkPayResult')).toEqual([{ poid: 1 }])
  expect(called('pay/payRequest')).toHaveLength(2)
})

test('a payment is reported once, however many late answers tell of it', async () => {
  const sheet = openSheet()
  const first = await begin(sheet)
  await sheet.readyPay(transfer)
  const late: ((reply: Reply) => void)[] = []
  answers['pay/checkPayResult'] = () => new Promise((resolve) => late.push(resolve))
  // Two looks at the same payment hang at once. The first answer finishes the first request; the
  // second arrives when another request stands open, and must not finish that one with the same
  // money.
  const checks = [sheet.checkResult(), sheet.checkResult()]
  late[0]!(paid(1))
  expect(await first.result).toEqual(paid(1).data)

  const second = await begin(sheet)
  late[1]!(paid(1))
  await Promise.all(checks)
  expect(sheet.state.open).toBe(true)
  sheet.leave()
  expect(await second.result).toBeNull()
})

test('a late look finds the payment that has been reported already, and finishes no other with it', async () => {
  const sheet = openSheet()
  const first = await begin(sheet)
  await sheet.readyPay(transfer)
  let answerLook!: (reply: Reply) => void
  // Begins a look just before the wallet answers, so that this look is still under way when the
  // request has been finished by the wallet. Its answer then tells of the same payment, with
  // serial 0, to the next request.
  answers['pay/readyPay'] = () => {
    answers['pay/checkPayResult'] = () => new Promise((resolve) => (answerLook = resolve))
    void sheet.checkResult()
    return paid(0)
  }
  taps = [GO_ON]
  await sheet.readyPay(balance)
  expect(await first.result).toEqual(paid(0).data)

  await begin(sheet)
  answerLook(paid(0))
  // Lets the promises that wait for the late answer run first; looked at earlier, the sheet would
  // be open in any case.
  await new Promise((resolve) => setTimeout(resolve))
  expect(sheet.state.open).toBe(true)
})

test('two taps make one order; a sheet closed meanwhile pays nothing', async () => {
  const sheet = openSheet()
  const { result } = await begin(sheet)
  let answerOrder!: (reply: Reply) => void
  answers['pay/payRequest'] = () => new Promise((resolve) => (answerOrder = resolve))
  // The second tap comes before the first has got its order, and makes none of its own. As the
  // sheet is closed before that order arrives, it is not sent to the wallet either: one order, no
  // charge.
  const both = [sheet.readyPay(balance), sheet.readyPay(balance)]
  await vi.waitFor(() => expect(called('pay/payRequest')).toHaveLength(1))
  sheet.showPayClose()
  answerOrder({ data: { id: 1 } })
  await Promise.all(both)
  expect(await result).toBeNull()
  expect([called('pay/payRequest').length, called('pay/readyPay').length]).toEqual([1, 0])
})

test('a lost answer is looked up; without any answer no second order is made', async () => {
  const sheet = openSheet()
  const first = await begin(sheet)
  Object.assign(answers, { 'pay/readyPay': null, 'pay/checkPayResult': null })
  await sheet.readyPay(balance)
  await sheet.readyPay(balance)
  expect(called('pay/payRequest')).toHaveLength(1)
  expect(sheet.state.progress).toBe('unknown')
  answers['pay/checkPayResult'] = paid(1)
  // Another way is tapped, but the earlier order is looked at before a new one is made. It turns
  // out to be paid, so the tap ends the request with order 1 and no transfer is begun.
  await sheet.readyPay(transfer)
  expect(await first.result).toEqual(paid(1).data)
  expect(called('pay/payRequest')).toHaveLength(1)
})

// With nothing to pay there is no way to choose, so the sheet stays closed and the result is true
// or null instead of the payment's data. An order accepted for later counts only if a look finds
// it paid.
test.each<[string, Record<string, Answer>, unknown]>([
  ['taken', {}, true],
  ['accepted for later', { 'pay/readyPay': { data: { ready: { invoketype: 'offline' } } } }, null],
  ['accepted and found paid', { 'pay/readyPay': { data: { ready: { invoketype: 'offline' } } }, 'pay/checkPayResult': paid(1) }, true],
  ['without an order', { 'pay/payRequest': { code: 1 } }, null],
  ['refused', { 'pay/readyPay': { code: 1 } }, null],
])('points without money, %s', async (_case, replies, result) => {
  Object.assign(answers, replies)
  const sheet = openSheet()
  expect(await sheet.startPay({ payfor: 'scoreorder', money: 0 })).toBe(result)
  expect(sheet.state.open).toBe(false)
})

test('without an answer about the ways to pay none of an earlier request is offered', async () => {
  const sheet = openSheet()
  await begin(sheet)
  // The first two are failed calls, about which the user has heard already. The last two are
  // answers without a usable list, and there the sheet itself has to say that nothing can be paid.
  // The types of the request before must be gone in each case.
  const replies: [Reply, told: boolean][] = [
    [null, false],
    [{ code: 1, data: null }, false],
    [{ data: null }, true],
    [{ data: { types: 'none' } }, true],
  ]
  for (const [reply, told] of replies) {
    vi.mocked($msg).mockClear()
    answers['pay/getMoneyPayTypes'] = reply
    expect(await sheet.startPay(order)).toBe(UNPAID.noWay)
    expect(sheet.state.types).toEqual([])
    // why a load failed has been said by then
    expect(vi.mocked($msg).mock.calls).toEqual(told ? [['当前环境不支持支付']] : [])
  }
})

// Two addresses, because the request is handed over as a parameter, and has to arrive both where
// the address has a query already and where it has none.
test.each(['/pages/b', '/pages/b?from=pay'])('a page that takes the payment over gets the request: %s', async (goto) => {
  const sheet = openSheet()
  const { result } = await begin(sheet)
  await sheet.readyPay({ id: 3, key: 'page', name: '', goto })
  expect(await result).toBeNull()
  await vi.waitFor(() => expect(topPage.value!.route).toBe('pages/b'))
  expect($decodeData(topPage.value!.options.endata!)).toMatchObject({ payfor: 'prestoreproduct', money: '20.00' })
  expect(called('pay/payRequest')).toEqual([])
})

test('a way that cannot be used says why, and is asked about again after it was mended', async () => {
  const tips = '余额不足'
  answers['pay/getMoneyPayTypes'] = { data: { types: [{ ...balance, tips, url: '/pages/b' }], money: 1 } }
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay({ ...transfer, tips })
  expect($msg).toHaveBeenCalledWith(tips)
  vi.mocked($query).mockResolvedValue(true)
  // This type has a `url`, so the user is asked and then led there, while the one above had just a
  // message. Coming back loads the types again: the wallet goes from 1 to 50 and the tip is gone.
  // Neither tap has made an order.
  await sheet.readyPay(sheet.state.types[0]!)
  await vi.waitFor(() => expect(topPage.value!.route).toBe('pages/b'))
  answers['pay/getMoneyPayTypes'] = { data: { types: [balance], money: 50 } }
  navigateBack()
  await vi.waitFor(() => expect(sheet.state.offer?.money).toBe(50))
  expect([sheet.state.types[0]!.tips, called('pay/payRequest')]).toEqual([undefined, []])
})

test('a cashier pays in the only way at once, and sees the sheet only when that fails', async () => {
  answers['pay/getMoneyPayTypes'] = { data: { types: [transfer] } }
  const sheet = openSheet(true)
  // Not through `begin`, which waits for an open sheet: this request goes on while the sheet is
  // closed.
  void sheet.startPay(order)
  await vi.waitFor(() => expect(sheet.state.progress).toBe('waiting'))
  expect(sheet.state.open).toBe(false)
  answers['pay/readyPayFast'] = { code: 1 }
  await begin(sheet)
})

test('a prepared order ends its request when it fails; its own call gets the result', async () => {
  const sheet = openSheet()
  const { result } = await begin(sheet)
  const payment = { payorder: { id: 9 }, paytype: balance, paykey: 'k' }
  // The prepared order takes the place of the request that stood open, so the caller of that one
  // gets null while this call gets the payment.
  expect(await sheet.directPay(payment, true)).toEqual(paid(0).data)
  expect(await result).toBeNull()
  answers['pay/readyPay'] = { code: 1 }
  // With a `paykey` there is nothing else to choose after a refusal, so the call ends with null
  // rather than leaving the sheet waiting for another tap.
  expect(await sheet.directPay(payment)).toBeNull()
  expect(called('pay/readyPay')[0]).toEqual({ poid: 9, ptid: 0, paykey: 'k', kwargs: {} })
})

test('the result is looked for more and more rarely, one look at a time, while the page is on top; a tap begins anew', async () => {
  const sheet = openSheet()
  const { result } = await begin(sheet)
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  await sheet.readyPay(transfer)
  // Moves the clock on and gives the number of looks so far. The seconds add up over the calls: 5,
  // 10 and 20 end at 5, 15 and 35 seconds, which shows the pauses growing. With 0 it merely reads
  // the count.
  const looks = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return called('pay/checkPayResult').length
  }
  expect([await looks(5), await looks(10), await looks(20), await looks(3600)]).toEqual([1, 2, 3, expect.toSatisfy((all) => all < 30)])
  const before = await looks(0)
  document.body.click()
  document.body.click()
  // Two taps in a row bring a single look at once, and the next one follows after the short first
  // pause again.
  expect([await looks(1), await looks(5)]).toEqual([before + 1, before + 2])
  await navigateTo('/pages/b')
  expect(await looks(60)).toBe(before + 2)

  let answer!: (reply: Reply) => void
  answers['pay/checkPayResult'] = () => new Promise((resolve) => (answer = resolve))
  navigateBack()
  // Seven seconds are more than the first pause, yet there is one look: while its answer is out no
  // other is sent. Once the payment is found, looking ends, as the last count shows.
  expect(await looks(7)).toBe(before + 3)
  answer(paid(1))
  expect(await result).toEqual(paid(1).data)
  expect(await looks(60)).toBe(before + 3)
})

test('a refused check means "unknown": no second order is made, and the sheet goes on looking', async () => {
  const sheet = openSheet()
  const { result } = await begin(sheet)
  vi.useFakeTimers()
  // A check that is refused says nothing about the money. Read as "unpaid", it would let the
  // second tap make another order for something the wallet may have paid already.
  Object.assign(answers, { 'pay/readyPay': null, 'pay/checkPayResult': { code: 1 } })
  await sheet.readyPay(balance)
  await sheet.readyPay(balance)
  expect(called('pay/payRequest')).toHaveLength(1)
  answers['pay/checkPayResult'] = paid(1)
  await vi.advanceTimersByTimeAsync(5000)
  expect(await result).toEqual(paid(1).data)
  vi.useRealTimers()
})

test("every begun payment is checked before a new charge, also by another sheet, but not another user's", async () => {
  useUserStore().SET_USER({ id: 6 })
  const before = openSheet()
  await begin(before)
  await before.readyPay(transfer)
  // The first button belongs to the next tap, which makes order 2 although order 1 has no result.
  // The second is kept for the end, when the same user is back and order 1 is found paid.
  taps = [GO_ON, '就是这笔']
  await before.readyPay({ ...transfer, id: 3 })
  before.leave()
  // `calls.at(-1)` is the very call being answered, so order 1 is paid and others are not. User 7
  // is asked nothing and pays with order 3; user 6 then gets the money of order 1, which leaves
  // three orders in all.
  answers['pay/checkPayResult'] = () => (calls.at(-1)![1].poid === 1 ? paid(1) : { data: {} })

  useUserStore().SET_USER({ id: 7 })
  const sheet = openSheet()
  const stranger = await begin(sheet)
  await sheet.readyPay(balance)
  expect(await stranger.result).toEqual(paid(0).data)

  useUserStore().SET_USER({ id: 6 })
  const { result } = await begin(sheet)
  await sheet.readyPay(balance)
  expect(await result).toEqual(paid(1).data)
  expect(called('pay/payRequest')).toHaveLength(3)
})

test('the sheet stays while it is being found out whether the bank has paid', async () => {
  const cards = { readyFastPay: async () => ({ id: 1 }), inputVerifyCode: async () => '123456', close() {} }
  let answerLook!: (reply: Reply) => void
  Object.assign(answers, {
    'pay/readyPayFast': { data: { ready: { invoketype: 'code' } } },
    'pay/fastPayConfirm': { data: { success: true } },
    'pay/checkPayResult': () => new Promise((resolve) => (answerLook = resolve)),
  })
  const sheet = openSheet(false, cards)
  const { result } = await begin(sheet)
  void sheet.readyPay({ id: 4, key: 'card', name: '', type: 'fastpay' })
  await vi.waitFor(() => expect(called('pay/checkPayResult')).toHaveLength(1))
  // Closing has no effect while the look runs: the request would otherwise end with null although
  // the bank has just confirmed the code.
  sheet.showPayClose()
  answerLook(paid(1))
  expect(await result).toEqual(paid(1).data)
})

const PAID = '已有一笔付款'
const UNKNOWN = '上一笔付款还没有结果'

// After the reply to the check come the questions expected, the buttons tapped, the orders made
// and the outcome. The orders include the one from hours ago, so 2 means that a new one was paid,
// and 1 that nothing was made.
test.each<[string, Reply, string[], string[], number, unknown]>([
  ['paid, and this purchase', paid(1), [PAID], ['就是这笔'], 1, paid(1).data],
  ['paid, and another purchase', paid(1), [PAID], ['另付一笔'], 2, paid(0).data],
  ['paid, and the question left', paid(1), [PAID], [], 1, null],
  ['on its way', { data: {} }, [UNKNOWN], ['已付款，等结果'], 1, null],
  ['not to be checked', { code: 1 }, [UNKNOWN], [], 1, null],
  ['not to be checked, and paid again knowingly', null, [UNKNOWN], [GO_ON], 2, paid(0).data],
])('a transfer begun on another page hours ago: %s', async (_case, check, asked, tapped, orders, outcome) => {
  const before = openSheet()
  await begin(before)
  await before.readyPay(transfer)
  before.leave()
  // Moves the date alone; timers go on as usual, so `begin` can still wait for the sheet.
  vi.setSystemTime(Date.now() + 5 * 3_600_000)
  onTestFinished(() => void vi.useRealTimers())
  answers['pay/checkPayResult'] = check
  taps = [...tapped]

  const sheet = openSheet()
  const { result } = await begin(sheet)
  await sheet.readyPay(balance)
  // Ends the request where it still stands open, so that `await result` comes back with null in
  // those cases. One that is finished already keeps its payment.
  sheet.showPayClose()
  expect([questions, called('pay/payRequest').length, await result]).toEqual([asked, orders, outcome])
})

const byOther = { id: 6, key: 'expay', name: '代付' }
const otherGoods = { data: { ptid: 2 } }

test.each<[string, PayType, Partial<PayForm>, Reply, string[]]>([
  ['a bank page', transfer, {}, { data: {} }, [UNKNOWN]],
  ['a bank page, other goods', transfer, otherGoods, { data: {} }, []],
  ['a paid bank page', transfer, {}, paid(1), [PAID]],
  ['a paid bank page, other goods', transfer, otherGoods, paid(1), []],
  ['a paid bank page, another price', transfer, { money: 7 }, paid(1), []],
  ['a link', byOther, {}, { data: {} }, [UNKNOWN]],
  ['a link, other goods', byOther, otherGoods, { data: {} }, []],
])('money may come from outside, and of the next two tries one asks at most: %s', async (_case, type, change, check, asked) => {
  Object.assign(answers, {
    'pay/readyPayFast': { data: { ready: { invoketype: 'url', url: 'bank://pay' } } },
    'pay/createExPay': { data: { key: 'k' } },
    'pay/readyPay': { code: 1 },
  })
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay(type)
  sheet.showPayClose()
  // Orders after the first are unpaid, and a link has no `poid`, so the comparison is false for it
  // and it gets the reply of its row.
  answers['pay/checkPayResult'] = answers['pay/checkExPay'] = () => (calls.at(-1)![1].poid > 1 ? { data: {} } : check)
  // One button for the one question allowed, chosen to fit it. A second question would find no
  // button and stop the charge, so the two calls of 'pay/readyPay' below prove that both taps got
  // through to the wallet.
  taps = [check && 'data' in check && check.data.paidtime ? '另付一笔' : GO_ON]
  await begin(sheet, { ...order, ...change })
  await sheet.readyPay(balance)
  await sheet.readyPay(balance)
  expect([questions, called('pay/readyPay').length, sheet.state.open]).toEqual([asked, 2, true])
})

test('a link that has run out, and a way that could not begin, hold nothing up', async () => {
  answers['pay/createExPay'] = { data: { key: 'k', expiry: Date.now() / 1000 + 1800 } }
  answers['pay/checkExPay'] = { data: {} }
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay(byOther)
  // One millisecond past the 1800 seconds that the link was good for, so nobody can pay with it
  // any more.
  vi.setSystemTime(Date.now() + 1_800_001)
  onTestFinished(() => void vi.useRealTimers())
  // A `wxa` reply without a `path` cannot be opened. The order is taken back, and the wallet is
  // charged next without a question about it.
  answers['pay/readyPayFast'] = { data: { ready: { invoketype: 'wxa' } } }
  await sheet.readyPay(transfer)
  await sheet.readyPay(balance)
  expect([questions, called('pay/readyPay').length]).toEqual([[], 1])
})

test('money that comes while the question stands is not paid again, whatever the answer', async () => {
  const sheet = openSheet()
  const { result } = await begin(sheet)
  await sheet.readyPay(transfer)
  taps = [GO_ON]
  // Unpaid until the question is shown, and paid from then on. The user says to go on, but the
  // payments are looked at once more before the charge, which therefore never reaches the wallet.
  answers['pay/checkPayResult'] = () => (questions.length ? paid(1) : { data: {} })
  await sheet.readyPay(balance)
  expect([await result, called('pay/readyPay')]).toEqual([paid(1).data, []])
})

test('the note of a transfer is shown again for the same purchase, and is made anew for the next one', async () => {
  const sheet = openSheet()
  answers['pay/readyPayFast'] = { data: { ready: { invoketype: 'offline', data: '备注 1' } } }
  await begin(sheet)
  const orders = async () => {
    await sheet.readyPay(transfer)
    return [called('pay/payRequest').length, questions.length, sheet.state.progress, sheet.state.note]
  }
  expect(await orders()).toEqual([1, 0, 'waiting', '备注 1'])
  expect(await orders()).toEqual([1, 0, 'waiting', '备注 1'])
  sheet.showPayClose()
  // One button for each of the next two requests. "This one" shows the note of order 1 again and
  // makes nothing; "another one" makes order 2, though the note reads the same.
  taps = ['就是这笔', '另付一笔']
  await begin(sheet)
  expect(await orders()).toEqual([1, 1, 'waiting', '备注 1'])
  await begin(sheet)
  expect(await orders()).toEqual([2, 2, 'waiting', '备注 1'])
})

test("an order whose answer from the wallet was lost is sent again, but not where it may be an earlier purchase's", async () => {
  const sheet = openSheet()
  const first = await begin(sheet)
  answers['pay/readyPay'] = null
  await sheet.readyPay(balance)
  expect(sheet.state.note).toContain('不会重复扣款')
  answers['pay/readyPay'] = paid(1)
  await sheet.readyPay(balance)
  expect(await first.result).toEqual(paid(1).data)
  // The same `poid` twice: the second tap has sent order 1 again instead of making another, and
  // without a question, since the order is this request's own.
  expect([questions, called('pay/readyPay').map(({ poid }) => poid)]).toEqual([[], [1, 1]])

  answers['pay/readyPay'] = null
  await begin(sheet)
  await sheet.readyPay(balance)
  sheet.showPayClose()
  answers['pay/checkPayResult'] = { code: 1 }
  await begin(sheet)
  await sheet.readyPay(balance)
  // Three calls are two for order 1 and one for order 2. The last tap sent nothing: order 2 comes
  // from a request that was closed, and whether it counts for this purchase is for the user to
  // say.
  expect([questions, called('pay/readyPay')]).toEqual([[UNKNOWN], expect.objectContaining({ length: 3 })])
  // with his word that it was not paid, that very order is sent: the wallet may have paid it all the same
  taps = [GO_ON]
  await sheet.readyPay(balance)
  expect(called('pay/readyPay').map(({ poid }) => poid)).toEqual([1, 1, 2, 2])
})

test('money that comes from the bank although the wallet has paid meanwhile is told on the next visit', async () => {
  useUserStore().SET_USER({ id: 6 })
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay({ ...transfer, name: '网银支付' })
  taps = [GO_ON]
  await sheet.readyPay(balance)
  answers['pay/checkPayResult'] = paid(1)
  taps = ['知道了']
  // Mounting a sheet stands for the next visit; no request is begun. The kept transfer is looked
  // at and reported, and the sheet opened after it has nothing more to tell. The order that the
  // wallet paid is settled and not looked at.
  openSheet()
  await vi.waitFor(() => expect(questions).toEqual([UNKNOWN, '支付成功']))
  openSheet()
  expect(called('pay/checkPayResult').filter(({ poid }) => poid !== 1)).toEqual([])
})

test('staff send a link for each customer without a question; a changed order has one of its own, after the one question', async () => {
  answers['pay/getMoneyPayTypes'] = { data: { types: [byOther], money: 30 } }
  // The call is logged before it is answered, so the first link has key 1, the second key 2, and a
  // link that is shown again keeps its number.
  answers['pay/createExPay'] = () => ({ data: { key: called('pay/createExPay').length } })
  answers['pay/checkExPay'] = { data: {} }
  taps = [GO_ON]
  const shown = []
  for (const [at, cartids] of ['1', '2', '2'].entries()) {
    const sheet = openSheet()
    const order = { data: { cartids, sumprice: 20 }, address: {}, rule: {}, chosen: {} } as ReadyOrder
    await begin(sheet, proxyPayment(order, `key ${at}`))
    for (let tap = 0; tap < 2; tap++) {
      await sheet.readyPay(byOther)
      shown.push(sheet.showLink.mock.lastCall![0].key)
    }
  }
  // Each sheet shows its link twice for two taps, without making a new one. Carts '1' and '2'
  // differ, so the second sheet asks nothing; the third has cart '2' again, and gets link 3 after
  // the question.
  expect([shown, questions]).toEqual([[1, 1, 2, 2, 3, 3], [UNKNOWN]])
})

test('a note stands for the amount that others had to bring: with the wallet first another order is made', async () => {
  const sheet = openSheet()
  answers['pay/readyPayFast'] = { data: { ready: { invoketype: 'offline', data: '备注' } } }
  await begin(sheet, { ...order, money: 50 })
  await sheet.readyPay(transfer)
  // The wallet now brings 30 of the 50, so others have to bring 20 and the note for 50 no longer
  // fits. It is cleared during the assignment itself, hence no waiting before the comparison.
  sheet.state.fields.balance = true
  expect([sheet.state.progress, sheet.state.note]).toEqual(['waiting', ''])
  taps = [GO_ON]
  await sheet.readyPay(transfer)
  await sheet.readyPay(transfer)
  expect(called('pay/payRequest').map(({ money }) => money)).toEqual(['50.00', '20.00'])
})

test('who comes back from his bank after he has closed the sheet is told once that the money is there', async () => {
  useUserStore().SET_USER({ id: 6 })
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay(transfer)
  sheet.showPayClose()
  await navigateTo('/pages/b')
  answers['pay/checkPayResult'] = paid(1)
  // The first return finds the money and tells of it; the second has to leave the list of
  // questions as it is.
  for (const _visit of [1, 2]) {
    navigateBack()
    // a step back leaves the message, which has been read
    await vi.waitFor(() => expect(questions).toEqual(['支付成功']))
    await navigateTo('/pages/b')
  }
})

test('a phone whose clock is fast shows a link all the same, and knows that it may be paid', async () => {
  const sheet = openSheet()
  // By the phone's clock this link ran out a minute before it was made. The time is dropped, which
  // is why `showLink` gets `undefined`, and the link still counts as one that may be paid.
  answers['pay/createExPay'] = { data: { key: 'k', expiry: Date.now() / 1000 - 60 } }
  answers['pay/checkExPay'] = { data: {} }
  await begin(sheet)
  await sheet.readyPay(byOther)
  expect(sheet.showLink).toHaveBeenCalledWith({ key: 'k', expiry: undefined })
  await sheet.readyPay(balance)
  expect([questions, called('pay/readyPay').length]).toEqual([[UNKNOWN], 0])
})

const WAITS = ['已付款，等结果', '就是这笔']

// The buttons are the same for both. The changed goods need a second question, because the app
// cannot tell whether the money was meant for them; the link expects just the first, and leaves
// the other button unused.
test.each<[string, string[], (sheet: ReturnType<typeof openSheet>, visit: number) => Promise<unknown>]>([
  [
    'goods whose remark was changed',
    [UNKNOWN, PAID],
    async (sheet, visit) => {
      const { result } = await begin(sheet, { ...order, data: { ptid: 1, visit } })
      void sheet.readyPay(transfer)
      return result
    },
  ],
  [
    'a link that brings a new order',
    [UNKNOWN],
    (sheet, visit) => sheet.directPay({ payorder: { id: visit }, paytype: transfer, paykey: 'k' }, true),
  ],
])('who says that he has paid already has his purchase when the money is there: %s', async (_case, asked, pay) => {
  answers['pay/readyPayFast'] = { data: { ready: { invoketype: 'url', url: 'bank://pay' } } }
  const sheet = openSheet()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const first = pay(sheet, 1)
  await vi.waitFor(() => expect(called('pay/readyPayFast')).toHaveLength(1))
  sheet.showPayClose()
  expect(await first).toBeNull()
  taps = [...WAITS]
  const second = pay(sheet, 2)
  await vi.waitFor(() => expect(questions).toEqual([UNKNOWN]))
  answers['pay/checkPayResult'] = paid(1)
  // Each try moves the clock on by five seconds, so that the waiting sheet looks again until the
  // expected questions have been asked.
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(5000)
    expect(questions).toEqual(asked)
  })
  // The second visit ends with the money of order 1, and 'pay/readyPayFast' was called once: it
  // has begun no payment of its own.
  expect([await second, called('pay/readyPayFast').length]).toEqual([paid(1).data, 1])
})

test.each<[string, PayType, number]>([
  ['a note', transfer, 1],
  ['a link', byOther, 0],
  ['an order of the wallet whose answer is lost again', balance, 1],
])('what is shown or sent again is open again, whatever was said of it before: %s', async (_case, type, orders) => {
  Object.assign(answers, { 'pay/createExPay': { data: { key: 'k' } }, 'pay/checkExPay': { data: {} }, 'pay/readyPay': null })
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay(type)
  answers['pay/readyPayFast'] = { code: 1 }
  taps = [GO_ON]
  // Going on puts the first payment aside, and this way is then refused. The next tap shows or
  // sends the first one again, so it has to count as open once more, and the new request asks
  // about it a second time.
  await sheet.readyPay({ ...transfer, id: 3 })
  await sheet.readyPay(type)
  // A link is made without 'pay/payRequest', hence 0 for it. The one that is added is the order of
  // the refused way.
  expect([sheet.state.progress === 'failed', called('pay/payRequest').length]).toEqual([false, orders + 1])
  sheet.showPayClose()
  await begin(sheet)
  await sheet.readyPay({ ...transfer, id: 3 })
  expect([questions, called('pay/payRequest').length]).toEqual([[UNKNOWN, UNKNOWN], orders + 1])
})

test('what the wallet refuses is not on its way, though the answer before was lost', async () => {
  const sheet = openSheet()
  await begin(sheet)
  answers['pay/readyPay'] = null
  await sheet.readyPay(balance)
  // The refusal alone proves nothing, as the lost call may have paid. The check finds no payment,
  // and with that the order is marked as bringing no money, so the transfer afterwards raises no
  // question.
  answers['pay/readyPay'] = { code: 1 }
  await sheet.readyPay(balance)
  expect(sheet.state.progress).toBe('failed')
  await sheet.readyPay(transfer)
  expect([questions, sheet.state.progress]).toEqual([[], 'waiting'])
})

test('money that comes after the sheet was closed is told while the page stays in sight, and not asked about again', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  useUserStore().SET_USER({ id: 6 })
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay(transfer)
  sheet.showPayClose()
  answers['pay/checkPayResult'] = paid(1)
  taps = ['知道了']
  // The sheet is closed, but its page still looks after the payment. As the user has been told,
  // the next purchase neither asks about this money nor takes it for its own, and a second order
  // is made.
  await vi.advanceTimersByTimeAsync(5000)
  await begin(sheet)
  await sheet.readyPay(balance)
  expect([questions, called('pay/payRequest').length]).toEqual([['支付成功'], 2])
})

test('who waits for a payment that another tab has settled meanwhile hears of it, and pays nothing', async () => {
  const other = openSheet()
  await begin(other)
  await other.readyPay(transfer)
  const sheet = openSheet()
  const { result } = await begin(sheet)
  taps = [...WAITS]
  await sheet.readyPay(balance)
  answers['pay/checkPayResult'] = paid(1)
  // The other tab uses the payment for its own request. The one that waits here must still find it
  // and ask about it, or the next tap would charge the wallet for something that is paid.
  await other.checkResult()
  await sheet.readyPay(balance)
  expect([await result, questions, called('pay/payRequest').length]).toEqual([paid(1).data, [UNKNOWN, PAID], 1])
})

test('a sheet that still stands in one tab asks before it pays what another tab has paid meanwhile', async () => {
  const [old, other] = [openSheet(), openSheet()]
  const { result } = await begin(old)
  // Sets the times of the two tabs apart. What was spent elsewhere raises a question if its time
  // is later than the start of this request, and within one millisecond the two could be equal.
  await new Promise((resolve) => setTimeout(resolve, 2))
  await begin(other)
  await other.readyPay(balance)
  answers['pay/checkPayResult'] = paid(1)
  taps = ['就是这笔']
  await old.readyPay(balance)
  expect([await result, questions, called('pay/readyPay').length]).toEqual([paid(1).data, [PAID], 1])
  // A request begun after that payment was used is a new purchase: no further question, and a
  // second charge.
  await begin(old)
  await old.readyPay(balance)
  expect([questions.length, called('pay/readyPay').length]).toEqual([1, 2])
})

describe('a step of a payment is slow, and meanwhile', () => {
  /** Taps a way to pay whose call hangs; answers what lets its reply come, and ends with the tap. */
  async function tapSlow(sheet: ReturnType<typeof openSheet>, way: PayType, api: string) {
    const answer = answers[api]!
    let arrive!: () => void
    // The reply is worked out when it is let go, not when the call is made.
    answers[api] = () => new Promise<Reply>((resolve) => (arrive = () => resolve(typeof answer === 'function' ? answer() : answer)))
    const tapped = sheet.readyPay(way)
    await vi.waitFor(() => expect(called(api)).toHaveLength(1))
    // Put back while the call still hangs, so that another sheet gets its replies at once.
    answers[api] = answer
    // A function rather than the promise of the tap, which this async function would otherwise
    // wait for before the test could let the reply come.
    return () => (arrive(), tapped)
  }

  test.each<[string, PayType, PayForm]>([
    ['pay/payRequest', balance, order],
    ['pay/readyPayFast', transfer, order],
    ['pay/createExPay', byOther, order],
  ])('another tab pays: %s', async (api, way, form) => {
    Object.assign(answers, {
      'pay/createExPay': { data: { key: 'k' } },
      'pay/readyPayFast': { data: { ready: { invoketype: 'offline', data: '请转账' } } },
    })
    const [slow, quick] = [openSheet(), openSheet()]
    await begin(slow)
    await begin(quick, form)
    const arrives = await tapSlow(slow, way, api)
    // asked only while the other's money may be on its way
    taps = [GO_ON]
    await quick.readyPay(balance)
    // The quick tab has paid while the slow step was out. When its reply arrives, the slow tab
    // looks again before it goes on and stops at the question: one charge in all, no note and no
    // link.
    answers['pay/checkPayResult'] = paid(1)
    await arrives()
    expect([questions.at(-1), called('pay/readyPay').length, slow.state.note]).toEqual([PAID, 1, ''])
    expect(slow.showLink).not.toHaveBeenCalled()
  })

  test('another page comes over it: nothing is paid behind that, and the sheet waits for another tap', async () => {
    const sheet = openSheet()
    await begin(sheet)
    const arrives = await tapSlow(sheet, balance, 'pay/payRequest')
    await navigateTo('/pages/b')
    await arrives()
    // The order has been made, but the charge is held back because the user no longer sees the
    // page. The request stays open, and the tap after coming back pays once.
    expect([called('pay/readyPay').length, sheet.state.progress, sheet.state.open]).toEqual([0, 'choosing', true])
    navigateBack()
    await sheet.readyPay(balance)
    expect(called('pay/readyPay')).toHaveLength(1)
  })
})

test('nothing is awaited any more when the earlier payment was for something else; a transfer without a note says what is', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const sheet = openSheet()
  await begin(sheet)
  await sheet.readyPay(transfer)
  await sheet.readyPay(transfer)
  expect([called('pay/payRequest').length, sheet.state.progress, sheet.state.note]).toEqual([1, 'waiting', ''])
  sheet.showPayClose()
  await begin(sheet)
  // The first button leaves the sheet waiting for the earlier transfer, so its progress is
  // "unknown". The second answers the question that comes when the money is found.
  taps = ['已付款，等结果', '另付一笔']
  await sheet.readyPay(balance)
  expect(sheet.state.progress).toBe('unknown')
  answers['pay/checkPayResult'] = paid(1)
  await vi.advanceTimersByTimeAsync(5000)
  // The money was for another purchase, so this request has nothing left to wait for and goes back
  // to the choice of a way to pay.
  expect(sheet.state.progress).toBe('choosing')
})
