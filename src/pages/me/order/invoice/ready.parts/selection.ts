/*
 * Keeps the ids ticked for an invoice and derives the entries and their total from them. Orders
 * and permitted fees are read afresh from `offered`, so a tick shows up as an entry only while its
 * id is on offer. Ids are compared as text, which lets 2 and '2' stand for the same order.
 */
import { computed, reactive, ref } from 'vue'
import { asList } from '@/services/format/list'
import { addMoney } from '@/services/format/money'
import type { InvoiceableBigOrder, InvoicedFee } from '@/types/invoices/invoice.api'

export const FEES: { id: InvoicedFee; title: string }[] = [
  { id: 'techfee', title: '交易服务费' },
  { id: 'alltransportfee', title: '物流费' },
]

type Id = number | string

/** What gets an invoice, in the order in which it was ticked. `offered` is the order as its first tab lists it. */
export function useSelection(offered: () => InvoiceableBigOrder | null) {
  const ticked = ref<Id[]>([])
  const selectAll = ref(false)
  const has = (id: Id) => ticked.value.some((each) => String(each) === String(id))

  const orders = () => asList(offered()?.orders).map(({ id, allfee }) => ({ id, fee: allfee }))
  const fees = () => FEES.filter(({ id }) => offered()?.[`can_invoice_${id}`]).map(({ id }) => ({ id, fee: offered()?.[id] }))
  /** what has got its invoice meanwhile gets no second one */
  const entries = computed(() => {
    const all = [...orders(), ...fees()]
    // Walking the ticks rather than the offer keeps the ticking order; an id no longer on offer
    // yields an empty list and vanishes.
    return ticked.value.flatMap((id) => all.find((each) => String(each.id) === String(id)) ?? [])
  })

  function toggle(id: Id): void {
    ticked.value = has(id) ? ticked.value.filter((each) => String(each) !== String(id)) : [...ticked.value, id]
    // Reads the ticks as just changed: unticking always ends "all", while adding a fee of 0 after
    // ticking all keeps it.
    selectAll.value = has(id) && (selectAll.value || [...orders(), ...fees()].every((each) => has(each.id)))
  }

  function toggleAll(): void {
    const all = [...orders(), ...fees().filter(({ fee }) => Number(fee))].map(({ id }) => id)
    // Earlier ticks stay in front and are not doubled: ['2'] becomes ['2', 1, 'alltransportfee'].
    ticked.value = selectAll.value ? [] : [...ticked.value, ...all.filter((id) => !has(id))]
    selectAll.value = !selectAll.value
  }

  return reactive({ entries, selectAll, has, toggle, toggleAll, allfee: computed(() => addMoney(...entries.value.map(({ fee }) => fee))) })
}
