import { computed, onScopeDispose, watch } from 'vue'
import { asList } from '@/services/format/list'
import { $Loader, useRowEdits } from '@/services/loaders'
import type { Product } from '@/types/product/product'
import type { ItemForm } from '@/types/sourcing/demand.api'

const QUIET = 500

/** What sellers have of the flower that the form describes; asked once the attributes have come to rest. */
export function useStockList(form: ItemForm, date: string | null) {
  const picks = useRowEdits<Product>('quantity')
  const loader = $Loader<'trans/getProducts', Product[]>({
    apiname: 'trans/getProducts',
    param: () => ({ pid: form.pproduct_id, attr: form.attribute, date }),
    // a count that comes with a product is no pick
    loaded: (reply) => picks.take(asList(reply?.data).map((product) => Object.assign(product, { quantity: '' }))),
  })
  const pitems = computed(() => (loader.error ? [] : asList(loader.data)))

  let timer: ReturnType<typeof setTimeout> | undefined
  watch(
    () => JSON.stringify([form.pproduct_id, form.attribute]),
    () => {
      // what was picked is another flower
      for (const product of pitems.value) product.quantity = ''
      picks.forget()
      picks.take(pitems.value)
      clearTimeout(timer)
      if (form.pproduct_id) timer = setTimeout(() => loader.load(), QUIET)
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))
  return pitems
}
