import { ref } from 'vue'
import { addToList, checkRows } from '@/features/purchase-list/add-and-check'
import { pageLink } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { TEST_PRINT_ORDER } from '@/services/config/records'
import { $ttsSound } from '@/services/device/sounds'
import { $doPrint } from '@/services/device/usb'
import { $showToast, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { formatMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { useUserStore } from '@/store/user'
import type { DeskItem } from '@/types/cashier/cashier.api'
import type { Desk } from './desk'
import { itemsOf } from './rows'
import { useSales } from './sales'

const SHORTEST_CODE = 6
/** ms within which the same code is one reading */
const SAME_READING = 100

/**
 * How goods come onto the desk and leave it. No code is lost between the two: a sale waits for the codes that are
 * still being looked up, and those read during a sale wait for its end.
 */
export function useCounter(desk: Desk) {
  const actions = usePageActions()
  const { $callapi, $goto, $handleQRCode, $scanCode, $selectData, $send } = actions
  const store = useUserStore()
  const arriving = new Set<Promise<unknown>>()
  let sale: Promise<unknown> = Promise.resolve()
  /** a sale or an order is under way */
  const isBusy = ref(false)
  let lastScan = { text: '', time: 0 }
  let lastPaid: number[] = []
  let stopWaiting = () => {}

  const sales = useSales(({ lines, money }, { order_ids, finalprice }, how) => {
    // whose money it is has to be said: the customer who stands at the desk may owe the same amount
    const [list, amount] = [desk.parkedWith(lines), formatMoney(finalprice ?? money)]
    if (list && how !== 'repeated') $showToast(`挂起的单“${list.msg}”已付款 ￥${amount}`, 'none', 5000, false)
    else if (how === 'late') $showToast(`已收款 ￥${amount}`, 'none', 5000, false)
    desk.takeOff(lines)
    lastPaid = asList(order_ids)
    void $ttsSound(`收款${finalprice ?? money}元`)
    if (lastPaid.length) void print(lastPaid)
  })

  function bring(work: () => Promise<unknown>): void {
    const done = sale.then(work).finally(() => arriving.delete(done))
    arriving.add(done)
  }

  function scan(read: string): void {
    const [text, time] = [read.trim(), performance.now()]
    if (text.length < SHORTEST_CODE || (text === lastScan.text && time - lastScan.time < SAME_READING)) return
    lastScan = { text, time }
    bring(async () => {
      const pid = await $handleQRCode(text, 'product', 'returnid')
      if (pid) await desk.add(pid as number | string)
    })
  }

  async function scanByCamera(): Promise<void> {
    void $monitor({ content: '扫码' })
    await $scanCode().then(
      ({ result }) => scan(result),
      (error) => console.info('nothing was scanned', error),
    )
  }

  async function choose(): Promise<void> {
    void $monitor({ content: '选择商品' })
    const whid = store.user.id && store.user.supplier?.id ? 'supply' : (desk.whid ?? '')
    const chosen = await $selectData<{ id: number; quantity: unknown }[]>(pageLink('/pages/mall/purchaseList', { whid }))
    for (const { id, quantity } of asList(chosen)) bring(() => desk.add(id, $parseInt(quantity) || 1))
  }

  const checkOut = oneAtATime(async (content: string, way: (items: DeskItem[]) => Promise<void>) => {
    void $monitor({ content })
    const work = Promise.allSettled(arriving).then(() => (desk.totals.bundles ? way(itemsOf(desk.rows)) : $toast('请扫商品条码添加商品')))
    sale = Promise.allSettled([work])
    isBusy.value = true
    await work.finally(() => (isBusy.value = false))
  })

  async function sell(items: DeskItem[]): Promise<void> {
    const lines = desk.linesToSell()
    const reply = await $send('mall/readyFastOrder', { itemsjson: JSON.stringify(items) })
    if (!reply?.data) return
    const terms = { lines, items, money: reply.data.money }
    // the customer may have paid at the first asking, just now
    const isUnchanged = () => JSON.stringify(desk.linesToSell()) === JSON.stringify(lines)
    if (!(await sales.mayCharge(terms)) || !isUnchanged()) return
    await Promise.race([sales.charge(terms), new Promise<void>((resolve) => (stopWaiting = resolve))])
  }

  async function order(items: DeskItem[]): Promise<void> {
    const { whid } = desk
    if (!(await sales.mayCharge({ lines: desk.linesToSell(), items, money: '' }))) return
    const rows = await addToList(actions, items)
    if (rows && (await checkRows(actions, rows, { prids: null, whid })))
      await $goto(`/pages/mall/confirmcart?whid=${whid ?? ''}&cids=${rows}`)
  }

  /** Without the busy overlay: the next customer does not wait for the printer. */
  const print = oneAtATime(
    async (oids: number[]) => {
      const reply = await $callapi('sup/getOrdersReceiptData', { oids })
      if (reply?.data) await $doPrint(reply.data)
    },
    (oids) => String(oids),
  )

  function printAgain(): void {
    void $monitor({ content: '补打小票' })
    void (lastPaid.length ? print(lastPaid) : $toast('没有订单'))
  }

  function printTest(): void {
    void $monitor({ content: '测试打印' })
    void $ttsSound('正在测试')
    void print([TEST_PRINT_ORDER])
  }

  return {
    isBusy,
    scan,
    scanByCamera,
    choose,
    printAgain,
    printTest,
    add: (pid: string) => bring(() => desk.add(pid)),
    /** A customer who takes his time, or never pays, does not hold up the desk. */
    goOn: () => stopWaiting(),
    sell: () => checkOut('结算', sell),
    order: () => checkOut('下单', order),
  }
}

export type Counter = ReturnType<typeof useCounter>
