import { reactive, ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import type { ShortageMark, SiteOrder, SiteOrderItem } from '@/types/sites/desk.api'

/** by order item */
export type PendingMarks = ReadonlyMap<number, ShortageMark>

/** Missing bundles are marked line by line and sent together. The marks stay, through reloads too, until the server has them. */
export function useShortages(onSubmitted: () => void) {
  const { $send } = usePageActions()
  const pending = reactive(new Map<number, ShortageMark>())
  /** the line whose dialog is open */
  const selected = ref<SiteOrderItem | null>(null)

  function mark(value: number): void {
    const { id: oid, quantity: maxnumber } = selected.value!
    pending.set(oid, { oid, items: [{ name: '缺货', key: 'qh', value }], maxnumber })
    selected.value = null
  }

  async function submitQH(): Promise<void> {
    const orders = [...pending.values()]
    const reply = await $send('pickup/doOrders', { orders })
    if (!reply?.data) return
    for (const { oid } of orders) pending.delete(oid)
    onSubmitted()
  }

  /** Without a reply they may have arrived all the same: then the order tells them by now. */
  function settle({ orderstat }: SiteOrder): void {
    for (const { item } of asList(orderstat?.items)) {
      const missing = item && pending.get(item.id)?.items[0]?.value
      if (missing && missing === Number(item.pickupsitereason?.qh)) pending.delete(item.id)
    }
  }

  return reactive({ pending, selected, mark, submitQH, settle })
}
