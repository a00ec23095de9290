/*
 * Holds the pick of one variant by its attributes together with one quantity, and derives stock
 * and price from the two. A tap replaces the dimensions, from which the matching row and its
 * figures follow; until exactly one row matches, the product's own stock and price stand in. Each
 * new quantity goes through `take`, which also stops the pending check of a typed number.
 */
import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import type { ShopSkuData } from '@/types/supplies/shop-product'
import { dimensionsOf, matchingRows, tapValue } from './attribute-choice'
import { leastOf, less, more, mostAt, priceAt } from './quantity'

const CHECKED_AFTER = 900

/** One variant, picked by its attributes, in one quantity. */
export function useSingle({ product, sku, attr }: ShopSkuData) {
  const rows = asList(sku)
  const dimensions = shallowRef(dimensionsOf({ product, sku, attr }))
  const quantity = ref(leastOf(product) || 1)
  /** what stands in the field while it is typed in */
  const typed = ref<string>()
  let timer: ReturnType<typeof setTimeout> | undefined

  const chosen = computed(() => {
    const matching = matchingRows(rows, dimensions.value)
    // Two or more matches count as no choice yet, so no row is taken by its position.
    return matching.length === 1 ? matching[0] : undefined
  })
  const stock = computed(() => $parseInt((chosen.value ?? product).stock))
  const listPrice = computed(() => (chosen.value ?? product).price)
  const price = computed(() => priceAt(product, listPrice.value, quantity.value))

  function take([next, why]: [number, string?]): void {
    clearTimeout(timer)
    typed.value = undefined
    quantity.value = next
    if (why) void $toast(why)
  }

  function takeTier(tier: number): void {
    const [most, why] = mostAt(product, stock.value)
    take($parseInt(tier) > most ? [quantity.value, why] : [$parseInt(tier)])
  }

  /** Tells whether the quantity could stay as it is. One below the least is left for the buyer to go on typing. */
  function check(): boolean {
    const wanted = quantity.value
    const [most, why] = mostAt(product, stock.value)
    if (wanted < leastOf(product) || wanted <= most) return true
    take([most, why])
    return false
  }

  function type(text: string): void {
    // `take` empties the field's text and stops the timer, so the raw text is put back after it
    // and the wait of 900 ms starts anew.
    take([Math.max(0, $parseInt(text))])
    typed.value = text
    timer = setTimeout(check, CHECKED_AFTER)
  }
  onScopeDispose(() => clearTimeout(timer))

  return {
    dimensions,
    quantity,
    typed,
    chosen,
    stock,
    listPrice,
    price,
    type,
    check,
    takeTier,
    leave: () => (typed.value = undefined),
    // A quantity above the bound is corrected first and the step is then left out: 40 under a
    // limit of 15 becomes 15, not 14.
    less: () => check() && take(less(product, quantity.value)),
    more: () => check() && take(more(product, quantity.value, stock.value)),
    tap: (key: string, value: string) => (dimensions.value = tapValue(dimensions.value, rows, key, value)),
  }
}
