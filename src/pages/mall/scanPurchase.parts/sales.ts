import { onScopeDispose } from 'vue'
import { begunPayments, forgetPayments, KEPT_FOR, mayStillCome } from '@/features/pay/begun'
import { onLoad, topPage } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { usePageActions } from '@/services/actions/page-actions'
import { callQuietly } from '@/services/api/api'
import { DESK_KEY } from '@/services/config/records'
import { $toast } from '@/services/dialogs/dialogs'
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
}

type Terms = Pick<Sale, 'lines' | 'items' | 'money'>

const KEY = 'cashierSales'
const PERIOD = 5000

const stored = () => asList(getStorage<Sale[]>(KEY) || []).filter(({ at }) => Date.now() - at < KEPT_FOR)
const unpaid = () => stored().filter(({ receipts }) => !receipts)
const paymentsOf = (sale: Sale) => begunPayments().filter(({ purchase }) => purchase === sale.id)
const isOver = (sale: Sale) => sale.receipts && !paymentsOf(sale).length
const keep = (sale: Sale) => setStorage(KEY, [...stored().filter((each) => each.id !== sale.id && !isOver(each)), sale])
const termsText = ({ lines, items, money }: Terms) => JSON.stringify([lines, items, formatMoney(money)])
const shareGoods = (one: Terms, other: Terms) => one.lines.some(({ line }) => other.lines.some((each) => each.line === line))

/** Takes the money of sales, and watches over every payment begun for one while the desk is open. `onPaid` hears of each once. */
export function useSales(onPaid: (sale: Sale, payres: NonNullable<PaidData['payres']>, isRepeat: boolean) => void) {
  const { page, $busy, $query, $startPay } = usePageActions()
  /** the sale that the pay sheet looks after, as long as the desk is on top */
  let onSheet: Sale | undefined

  /** Does nothing for a payment that was heard of before, here or in another tab. */
  function settle({ id }: Sale, { payres }: PaidData): void {
    const sale = stored().find((each) => each.id === id)
    const [receipt, before] = [String(payres?.order_ids), sale?.receipts ?? []]
    if (!payres || !sale || before.includes(receipt)) return
    keep({ ...sale, receipts: [...before, receipt] })
    onPaid(sale, payres, before.length > 0)
  }

  /** Quietly: an order that the server has let go of must not hold up the desk with a message every few seconds. */
  async function look(sale: Sale): Promise<'paid' | 'unpaid' | 'unknown'> {
    const payments = paymentsOf(sale)
    const answers = await Promise.all(payments.map(({ api, fields }) => callQuietly<PaidData>(api, fields)))
    const paid = answers.filter((answer): answer is PaidData => !!answer?.paidtime)
    if (!paid.length) return answers.includes(null) || payments.some(mayStillCome) ? 'unknown' : 'unpaid'
    forgetPayments(payments.filter((_, at) => answers[at]?.paidtime))
    for (const answer of paid) settle(sale, answer)
    return 'paid'
  }

  const lookAfter = oneAtATime(look, ({ id }) => id)
  function lookAtAll(): void {
    for (const sale of stored()) if (sale.id !== onSheet?.id || topPage.value !== page) void lookAfter(sale)
  }

  /** Whether these goods may be charged, although some of them may have been asked for as another sale before. */
  async function mayCharge(terms: Terms): Promise<boolean> {
    const earlier = unpaid().filter((sale) => shareGoods(sale, terms) && termsText(sale) !== termsText(terms))
    const found = await $busy(() => Promise.all(earlier.map(look)))
    if (found.includes('paid')) {
      void $toast('此前结算的商品已付款，请核对剩余商品')
      return false
    }
    return (
      !found.includes('unknown') || $query('这些商品此前的一笔付款还无法确认是否成功，再次收款可能重复付款。仍要收款吗？', '付款结果未知')
    )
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
    if (paid) settle(sale, paid)
  }

  // also under the picker, or the next customer's payment page
  const timer = setInterval(lookAtAll, PERIOD)
  onScopeDispose(() => clearInterval(timer))
  onLoad(lookAtAll)
  return { mayCharge, charge }
}
