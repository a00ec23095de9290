import { computed, ref, shallowRef, watch } from 'vue'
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

  const chosen = computed(() => {
    const matching = matchingRows(rows, dimensions.value)
    return matching.length === 1 ? matching[0] : undefined
  })
  const stock = computed(() => $parseInt((chosen.value ?? product).stock))
  const listPrice = computed(() => (chosen.value ?? product).price)
  const price = computed(() => priceAt(product, listPrice.value, quantity.value))

  function take([next, why]: [number, string?]): void {
    quantity.value = next
    if (why) void $toast(why)
  }

  /** Brings what was typed, or a tier that was tapped, down to what can be bought. */
  function fit(wanted: number, refused: number): void {
    const [most, why] = mostAt(product, stock.value)
    take(wanted > most ? [refused, why] : [wanted])
  }

  let timer: ReturnType<typeof setTimeout> | undefined
  function type(text: string): void {
    quantity.value = $parseInt(text)
    clearTimeout(timer)
    timer = setTimeout(() => quantity.value >= leastOf(product) && fit(quantity.value, mostAt(product, stock.value)[0]), CHECKED_AFTER)
  }
  watch(quantity, () => clearTimeout(timer), { flush: 'sync' })

  return {
    ...{ dimensions, quantity, chosen, stock, listPrice, price, type },
    less: () => take(less(product, quantity.value)),
    more: () => take(more(product, quantity.value, stock.value)),
    takeTier: (tier: number) => fit($parseInt(tier), quantity.value),
    tap: (key: string, value: string) => (dimensions.value = tapValue(dimensions.value, rows, key, value)),
  }
}
