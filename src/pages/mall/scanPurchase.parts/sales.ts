import { begunPayments, forgetPayments, hasRunOut, isOpen, KEPT_FOR, markPayments, type BegunPayment } from '@/features/pay/begun'
import { beginLooks, SELDOM, useLooks } from '@/features/pay/looks'
import { isGone, onLoad, topPage } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { DESK_KEY } from '@/services/config/records'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { formatMoney } from '@/services/format/money'
import { $uuidv4 } from '@/services/format/value'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { DeskItem } from '@/types/cashier/cashier.api'
import type { PaidData } from '@/types/pay/pay.api'
import type { SoldLine } from './rows'

/** What one customer was asked to pay. Equal goods of another customer are other lines, and so another sale. */
interface Sale {
  id: string
  lines: SoldLine[]
  items: DeskItem[]
  money: number | string
  at: number
  /** the orders that each payment of it has made; a customer who was asked twice may pay twice */
  receipts?: string[]
  /** of its goods, those that were paid as part of another sale after this one had been asked for */
  paidElsewhere?: SoldLine[]
  /** sums that came although the goods were paid, and of which nobody at the desk has read yet */
  repeated?: string[]
}

type Terms = Pick<Sale, 'lines' | 'items' | 'money'>

/** How money came: under the eyes of who waited at the pay sheet, by itself, or for what was paid before. */
export type Arrival = 'awaited' | 'late' | 'repeated'

const KEY = 'cashierSales'

const stored = () => asList(getStorage<Sale[]>(KEY) || []).filter(({ at }) => Date.now() - at < KEPT_FOR)
const unpaid = () => stored().filter(({ receipts }) => !receipts)
const paymentsOf = (sale: Sale) => begunPayments().filter(({ purchase }) => purchase === sale.id)
const isOver = (sale: Sale) => sale.receipts && !sale.repeated?.length && !paymentsOf(sale).length
const keep = (sale: Sale) => setStorage(KEY, [...stored().filter((each) => each.id !== sale.id && !isOver(each)), sale])
const termsText = ({ lines, items, money }: Terms) => JSON.stringify([lines, items, formatMoney(money)])
const shareGoods = (one: Terms, other: Terms) => one.lines.some(({ line }) => other.lines.some((each) => each.line === line))

/** The goods that are still on a list when the sale is paid. */
const unpaidLines = ({ lines, paidElsewhere = [] }: Sale): SoldLine[] =>
  lines
    .map(({ line, quantity }) => ({
      line,
      quantity: paidElsewhere.reduce((rest, paid) => rest - (paid.line === line ? paid.quantity : 0), quantity),
    }))
    .filter(({ quantity }) => quantity > 0)

/** Takes the money of sales, and watches over every payment begun for one while the desk is open. `onPaid` hears of each once. */
export function useSales(onPaid: (sale: Sale, payres: NonNullable<PaidData['payres']>, how: Arrival) => void) {
  const actions = usePageActions()
  const { page, $busy, $query, $startPay } = actions
  /** the sale that the pay sheet looks after, as long as the desk is on top */
  let onSheet: Sale | undefined

  /** Does nothing for a payment that was heard of before, here or in another tab. */
  function settle({ id }: Sale, { payres }: PaidData, how: Arrival = 'late'): void {
    const sale = stored().find((each) => each.id === id)
    const [receipt, before] = [String(payres?.order_ids), sale?.receipts ?? []]
    if (!payres || !sale || before.includes(receipt)) return
    const isRepeated = before.length > 0 || !!sale.paidElsewhere
    const repeated = [...(sale.repeated ?? []), ...(isRepeated ? [formatMoney(payres.finalprice ?? sale.money)] : [])]
    keep({ ...sale, receipts: [...before, receipt], repeated })
    const lines = before.length ? [] : unpaidLines(sale)
    for (const other of unpaid()) {
      if (shareGoods(other, sale)) keep({ ...other, paidElsewhere: [...(other.paidElsewhere ?? []), ...lines] })
    }
    onPaid({ ...sale, lines }, payres, isRepeated ? 'repeated' : how)
    void tellOfRepeated()
    // where one has paid, the next may follow
    beginLooks()
  }

  /** What came twice is told until somebody has closed the message, whoever stands at the desk by then. */
  const tellOfRepeated = oneAtATime(async () => {
    const next = () => stored().find(({ repeated }) => repeated?.length)
    for (let sale = next(); sale && !isGone(actions); sale = next()) {
      await $msg(`已付款的一单又收到 ￥${sale.repeated![0]}，顾客可能重复付款，请核对。`)
      const { id } = sale
      const told = stored().find((each) => each.id === id)
      if (told && !isGone(actions)) keep({ ...told, repeated: told.repeated?.slice(1) })
    }
  })

  /** Quietly: an order that the server has let go of must not hold up the desk with a message every few seconds. */
  async function look(sale: Sale): Promise<'paid' | 'unpaid' | 'unknown'> {
    const payments = paymentsOf(sale)
    const answers = await Promise.all(payments.map(({ api, fields }) => askQuietly(actions, api, fields)))
    const paid = answers.flatMap((answer): PaidData[] => (answer?.data?.paidtime ? [answer.data] : []))
    const isUnknown = (payment: BegunPayment, at: number) => isOpen(payment) && (!answers[at] || !hasRunOut(payment))
    if (!paid.length) return payments.some(isUnknown) ? 'unknown' : 'unpaid'
    forgetPayments(payments.filter((_, at) => answers[at]?.data?.paidtime))
    for (const answer of paid) settle(sale, answer)
    return 'paid'
  }

  /** when each sale was last looked after */
  const looks = new Map<string, number>()

  /** The last customer is still at the desk. Of the others, who has been asked longer ago is looked after more rarely. */
  function isDue({ id, at }: Sale): boolean {
    const last = looks.get(id) ?? at
    return id === unpaid().at(-1)?.id || Date.now() - last >= Math.min(last - at, SELDOM)
  }

  const lookAfter = oneAtATime(look, ({ id }) => id)
  function lookAtAll(): void {
    void tellOfRepeated()
    for (const sale of stored().filter(isDue)) {
      if (sale.id === onSheet?.id && topPage.value === page) continue
      looks.set(sale.id, Date.now())
      void lookAfter(sale)
    }
  }

  /** Whether these goods may be charged, although some of them may have been asked for as another sale before. */
  async function mayCharge(terms: Terms): Promise<boolean> {
    const earlier = unpaid().filter((sale) => shareGoods(sale, terms) && termsText(sale) !== termsText(terms))
    const found = await $busy(() => Promise.all(earlier.map(look)))
    if (found.includes('paid')) {
      void $toast('此前结算的商品已付款，请核对剩余商品')
      return false
    }
    if (!found.includes('unknown')) return true
    const goesOn = await $query('这些商品此前收过一次款，还没有结果。若顾客已付款，请稍等；没有付款可以继续收款。', '上一笔付款还没有结果')
    if (goesOn) markPayments(earlier.flatMap(paymentsOf), 'aside')
    return goesOn
  }

  /** Ends when the sheet does; the sale may be paid long after that. */
  async function charge(terms: Terms): Promise<void> {
    const again = unpaid().find((sale) => termsText(sale) === termsText(terms))
    const sale = (onSheet = { ...terms, id: again?.id ?? $uuidv4(), at: Date.now() })
    keep(sale)
    const paid = await $startPay({
      title: '收银台下单',
      extitle: '请扫码付款',
      payfor: 'fastorder',
      money: sale.money,
      data: { items: sale.items, devkey: DESK_KEY },
      purchase: sale.id,
    })
    if (onSheet === sale) onSheet = undefined
    if (paid) settle(sale, paid, 'awaited')
  }

  // also under the picker, or the next customer's payment page
  useLooks(lookAtAll)
  onLoad(lookAtAll)
  return { mayCharge, charge }
}
