/*
 * Turns the summary rows of a big order into display lines and adds a closing sum. The total comes
 * from the rows' own sumprice, not from price times quantity.
 */
import { attributeLine } from '@/features/product/attributes'
import type { Goods } from '@/features/sites/goods-sheet.vue'
import { addMoney, exact, formatMoney } from '@/services/format/money'
import type { SummaryRow } from '@/types/sites/desk.api'

/** The lines of a big order with their sums and the average price of a bundle. */
export function goodsOf(rows: SummaryRow[]): Goods {
  // A missing or unreadable quantity counts as 0, which keeps NaN out of the sum.
  const lines = rows.map(({ item, supplier, quantity }) => ({
    name: `${item?.name ?? ''} ${attributeLine(item, ['color', 'level', 'norm'])}`,
    seller: supplier?.name,
    price: item?.price,
    quantity: Number(quantity) || 0,
    sumprice: item?.sumprice,
  }))
  const quantity = lines.reduce((sum, line) => sum + line.quantity, 0)
  const total = addMoney(...lines.map(({ sumprice }) => sumprice))
  // The average weighs by quantity: sums of 10 and 20 for 4 and 6 bundles give 30 / 10 = 3.
  // Without bundles it is 0, which avoids a division by zero.
  return {
    lines,
    sum: { quantity, sumprice: formatMoney(total), price: quantity ? formatMoney(exact(total).div(quantity).toString()) : 0 },
  }
}
