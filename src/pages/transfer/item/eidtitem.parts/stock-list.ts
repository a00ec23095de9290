import { computed, onScopeDispose, ref, watch } from 'vue'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import type { Product } from '@/types/product/product'
import type { ItemForm } from '@/types/sourcing/demand.api'

const QUIET = 500

/** What sellers have of the flower that the form describes; asked once the attributes have come to rest. */
export function useStockList(form: ItemForm, date: string | null) {
  const loader = $Loader<'trans/getProducts', Product[]>({
    apiname: 'trans/getProducts',
    param: () => ({ pid: form.pproduct_id, attr: form.attribute, date }),
    // a count that comes with a product is no pick
    loaded: (reply) => asList(reply?.data).forEach((product) => (product.quantity = '')),
  })
  const pitems = computed(() => (loader.error ? [] : asList(loader.data)))

  /** what is listed is still another flower, of which nothing can be picked */
  const isOutdated = ref(false)

  let timer: ReturnType<typeof setTimeout> | undefined
  watch(
    () => JSON.stringify([form.pproduct_id, form.attribute]),
    () => {
      for (const product of pitems.value) product.quantity = ''
      clearTimeout(timer)
      isOutdated.value = !!form.pproduct_id
      if (!form.pproduct_id) return
      const due = setTimeout(async () => {
        await loader.load()
        if (timer === due) isOutdated.value = false
      }, QUIET)
      timer = due
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))
  return { pitems, isOutdated }
}
