import { asList } from '@/services/format/list'
import { noteOnRow } from '@/services/loaders'
import type { BigOrder } from '@/types/orders/order'

/** What is folded and unfolded is noted on the records, so that it lasts as long as they do. */
export function flip<M extends string>(record: { [mark in M]?: boolean }, mark: M): void {
  noteOnRow(record, { [mark]: !record[mark] } as { [mark in M]?: boolean })
}

/** Folds or unfolds the sub-orders all together. */
export function flipSellers(big: BigOrder): void {
  flip(big, 'showorders')
  for (const order of asList(big.orders)) noteOnRow(order, { showorder: big.showorders })
}
