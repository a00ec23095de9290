import { computed, reactive, ref } from 'vue'
import { asList } from '@/services/format/list'
import { addMoney } from '@/services/format/money'
import type { InvoiceableBigOrder, InvoicedFee } from '@/types/invoices/invoice.api'

export const FEES: { id: InvoicedFee; title: string }[] = [
  { id: 'techfee', title: '交易服务费' },
  { id: 'alltransportfee', title: '物流费' },
]

type Entry = { id: number | string; fee?: number }

/** What gets an invoice, in the order in which it was ticked. `offered` is the order as its first tab lists it. */
export function useSelection(offered: () => InvoiceableBigOrder | null) {
  const entries = ref<Entry[]>([])
  const selectAll = ref(false)
  const has = (id: Entry['id']) => entries.value.some((each) => String(each.id) === String(id))

  const orders = () => asList(offered()?.orders).map(({ id, allfee }) => ({ id, fee: allfee }))
  const fees = () => FEES.filter(({ id }) => offered()?.[`can_invoice_${id}`]).map(({ id }) => ({ id, fee: offered()?.[id] }))

  function toggle(id: Entry['id'], fee?: number): void {
    entries.value = has(id) ? entries.value.filter((each) => String(each.id) !== String(id)) : [...entries.value, { id, fee }]
    selectAll.value = has(id) && (selectAll.value || [...orders(), ...fees()].every((each) => has(each.id)))
  }

  function toggleAll(): void {
    const all = [...orders(), ...fees().filter(({ fee }) => Number(fee))]
    entries.value = selectAll.value ? [] : [...entries.value, ...all.filter(({ id }) => !has(id))]
    selectAll.value = !selectAll.value
  }

  return reactive({ entries, selectAll, has, toggle, toggleAll, allfee: computed(() => addMoney(...entries.value.map(({ fee }) => fee))) })
}
