import { $toast } from '@/services/dialogs/dialogs'
import type { RukuItem, StockInEntry } from '@/types/orders/stock-in.api'

/** Where the chosen lines wait for their confirmation. */
export const STORED_ENTRIES = 'ruku-items'

/** What is sent for the lines; nothing, after a word to the user, when one of them is not filled in. */
export function entriesOf(lines: RukuItem[]): StockInEntry[] | undefined {
  const unfilled = lines.find(({ stockPrice, stockQuantity }) => !stockPrice || !stockQuantity)
  if (unfilled) return void $toast(`${unfilled.name}入库价和入库数量未填`)
  return lines.map(({ id, link, stockPrice, stockQuantity }) => ({
    quantity: stockQuantity!,
    price: stockPrice!,
    itemid: id,
    pid: link?.id ?? '',
  }))
}
