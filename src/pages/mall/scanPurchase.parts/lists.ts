import { onScopeDispose, ref, watch } from 'vue'
import { priceAt } from '@/features/product/tiers'
import { emitEvent, onEvent } from '@/runtime/events'
import { onShow } from '@/runtime/pages'
import { getStorage, onStorageChange, setStorage } from '@/runtime/storage'
import { asList } from '@/services/format/list'
import { formatMoney } from '@/services/format/money'
import { inBounds, type DeskRow, type ParkedList } from './rows'

const ROWS = 'scanPurchase'
const PARKED = 'cashiersHideProducts'
/** for a second desk page of the same tab */
const CHANGED = 'desk-lists-changed'

export const rowsIn = (stored: DeskRow[] | ''): DeskRow[] =>
  asList(stored || []).map((row) => ({ ...row, quantity: inBounds(row, row.quantity) }))

const withPrices = (rows: DeskRow[]) => rows.map((row) => ({ ...row, finalPrice: formatMoney(priceAt(row, 'price', row.quantity)) }))

/** The desk's lists as the device keeps them. A device has one desk: all its pages and browser tabs show the same. */
export function useStoredLists() {
  const rows = ref<DeskRow[]>([])
  const parked = ref<ParkedList[]>([])
  /** the rows as they were last read or written: writing those again could undo what another tab has done since */
  let known = '[]'

  function keepRows(): void {
    if (JSON.stringify(rows.value) === known) return
    known = JSON.stringify(rows.value)
    setStorage(ROWS, withPrices(rows.value))
  }

  function read(): void {
    keepRows()
    rows.value = rowsIn(getStorage(ROWS))
    known = JSON.stringify(rows.value)
    parked.value = asList<ParkedList>(getStorage(PARKED) || [])
  }

  /** Changes the lists as they are stored at this moment. It works after the page has gone, too. */
  function change(work: () => void): void {
    read()
    work()
    setStorage(PARKED, parked.value)
    keepRows()
    emitEvent(CHANGED)
  }

  read()
  watch(rows, keepRows, { deep: true })
  onScopeDispose(onStorageChange([ROWS, PARKED], read))
  onEvent(CHANGED, read)
  onShow(read)
  return { rows, parked, change }
}
