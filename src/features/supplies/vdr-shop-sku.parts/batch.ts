import { computed, reactive, ref } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { addMoney, multiplyMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { ShopSkuData, SkuRow } from '@/types/supplies/shop-product'
import { leastOf, lessOfRow, limitText, moreOfRow, mostAt, priceAt, typedForRow } from './quantity'

export interface BatchRow {
  sku: SkuRow
  quantity: number
  price: number
  /** what stands in the field while it is typed in */
  typed?: string
}

/** Every variant in a quantity of its own. */
export function useBatch({ product, sku }: ShopSkuData) {
  const rows = reactive(asList(sku).map((each): BatchRow => ({ sku: each, quantity: 0, price: each.price })))
  const focused = ref<number>()
  const selection = computed(() => rows.filter(({ quantity }) => quantity > 0))
  const total = computed(() => addMoney(...selection.value.map(({ price, quantity }) => multiplyMoney(price, quantity))))

  function set(row: BatchRow, quantity: number, why?: string): void {
    row.typed = undefined
    row.quantity = quantity
    row.price = priceAt(product, row.sku.price, quantity)
    if (why) void $toast(why)
  }

  /** Gives every variant the same quantity, as far as the stock goes; tells whether that can be. */
  function setAll(text: string): boolean {
    const quantity = $parseInt(text)
    const most = $parseInt(product.maxquantity)
    const why = !text.trim()
      ? '请输入数量'
      : quantity < leastOf(product)
        ? `起购量为${leastOf(product)}件`
        : most > 0 && quantity > most
          ? limitText(product)
          : ''
    if (why) void $toast(why)
    else rows.forEach((row) => set(row, Math.min(quantity, $parseInt(row.sku.stock))))
    return !why
  }

  function type(row: BatchRow, text: string): void {
    set(row, Math.max(0, $parseInt(text)))
    row.typed = text
  }

  /** Brings a typed quantity into its bounds; tells whether it lay in them. */
  function leave(row: BatchRow): boolean {
    const wanted = row.quantity
    const bounded = row.typed === undefined ? wanted : typedForRow(product, wanted, row.sku)
    const why = bounded < wanted ? mostAt(product, row.sku.stock)[1] : bounded > wanted ? `起购量为${leastOf(product)}件` : ''
    set(row, bounded, why)
    return !why
  }

  return {
    rows,
    focused,
    selection,
    total,
    setAll,
    type,
    leave,
    check: () => rows.map(leave).every(Boolean),
    // a tap on a button need not end the typing
    less: (row: BatchRow) => leave(row) && set(row, lessOfRow(product, row.quantity)),
    more: (row: BatchRow) => leave(row) && set(row, ...moreOfRow(product, row.quantity, row.sku)),
    focus: (at: number) => (focused.value = focused.value === at ? undefined : at),
  }
}
