/*
 * Loads the orders of the chosen day and counts scanned labels against them. Each change of date
 * resets the loader and runs `initData`, which takes the day's codes from the device before it
 * asks the server. Orders and codes meet in a `Tally`, which is built anew whenever the list
 * changes. A counted scan is written back to the device, so an interrupted check can go on.
 */
import { reactive, ref, shallowRef, watch } from 'vue'
import { attributeLine } from '@/features/product/attributes'
import { announce } from '@/features/scan-check/codes'
import { isListed } from '@/features/scan-check/listed'
import { Tally } from '@/features/scan-check/tally'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import type { Attributes, SiteScanOrder } from '@/types/sites/desk.api'
import { keepScans, pruneScans, scansOf } from './scan-cache'

/**
 * Colour 红 with the line A级 gives 红|A级; an empty line adds no bar.
 */
function attributeText(attribute: Attributes | undefined): string {
  const others = attributeLine({ attribute }, ['level', 'norm', 'length', 'maturity'], '|')
  return `${attribute?.color?.value ?? ''}${others && `|${others}`}`
}

const labelled = (big: SiteScanOrder) => ({
  ...big,
  items: asList(big.items).map((line) => ({
    ...line,
    attribute: attributeText(line.attribute),
    barcodes: asList(line.barcodes).map(({ code }) => code),
  })),
})
type Labelled = ReturnType<typeof labelled>

/** The bundles of one day at the site, ticked off by their labels. */
export function useSiteCheck(firstDate = '') {
  const { $callapi, $query } = usePageActions()
  const date = ref(firstDate)
  const scanned = shallowRef<string[]>([])
  const bigorders = shallowRef<Labelled[]>([])
  const tally = shallowRef(new Tally<Labelled>())
  /** only the lines whose count is wrong are listed, and matched */
  const isChecking = ref(false)

  // Set `scanned` before calling this, as the new tally starts from those codes.
  function list(all: Labelled[]): void {
    bigorders.value = all
    tally.value = new Tally(all, scanned.value)
    isChecking.value = false
  }

  const orders = $Loader({
    apiname: 'pickup/getOrders',
    param: () => ({ date: date.value }),
    loaded: (reply) => reply?.data?.items && list(asList(reply.data.items).map(labelled)),
  })

  async function initData(): Promise<void> {
    pruneScans()
    // The list already held is shown with the stored codes first, so it is usable before the reply
    // comes, or without one.
    scanned.value = asList(scansOf(date.value))
    list(bigorders.value)
    if (date.value) await orders.load()
  }

  watch(
    date,
    () => {
      // another day's labels must not be counted for this one
      bigorders.value = []
      // Must come before `initData`, which loads again for the new date.
      orders.reset()
      void initData()
    },
    { immediate: true },
  )

  async function doOrder(code: string): Promise<void> {
    // Reported without waiting, and before it is known whether the label is listed; the count here
    // does not depend on the reply.
    void $callapi('pickup/updateOrderScan', { code })
    if (!(await isListed(orders, initData))) return
    const before = tally.value.scanned
    const outcome = tally.value.tick(code)
    announce(outcome)
    if (outcome !== 'counted') return
    // One tick may raise the count by more than one: from 3 to 5 the code is stored twice, so a
    // rebuilt tally gets it as often.
    scanned.value = [...scanned.value, ...Array<string>(tally.value.scanned - before).fill(code)]
    keepScans(date.value, scanned.value)
  }

  function complete(): void {
    // A second call leaves the check: `initData` lists `bigorders` again, which the check has left
    // whole.
    if (isChecking.value) return void initData()
    // Too many is as wrong as too few: with a quantity of 5, both 4 and 6 stay listed. Orders
    // without such a line are dropped below.
    const wrong = tally.value.bigorders.map((big) => ({
      ...big,
      items: big.items.filter(({ scannum, quantity }) => scannum !== Number(quantity)),
    }))
    tally.value = new Tally(wrong.filter(({ items }) => items.length) as Labelled[], scanned.value)
    isChecking.value = true
  }

  async function clear(): Promise<void> {
    if (!(await $query('是否清空缓存？'))) return
    // With nothing stored for the day there is nothing to empty, so the list is just loaded again.
    if (!scansOf(date.value)) return initData()
    keepScans(date.value)
    // Emptied before `list`, or the new tally would start from the old codes.
    scanned.value = []
    list([])
    await $toast('清空成功，请下拉刷新')
  }

  return reactive({
    date,
    scanned,
    bigorders,
    isChecking,
    orders,
    shown: () => tally.value.shown(isChecking.value),
    initData,
    doOrder,
    complete,
    clear,
  })
}
