/*
 * Loads the hall's products page by page and offers what comes along with them: categories, the
 * variety with its links and statistics, and norms. A changed query starts again from the first
 * page. `take` handles each answer with data and passes the first page on to `takeFirst`, which
 * renews the facts about the variety. That step may also choose a norm in the shared query, so an
 * answer can itself lead to another request.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { usePage } from '@/runtime/pages'
import { setStorage } from '@/runtime/storage'
import { useFirstActions } from '@/services/actions/first-actions'
import { asList } from '@/services/format/list'
import { $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { CategoryEntry } from '@/types/classify/classify.api'
import type { HallProducts, HallVariety, Norm, VarietyLink, VarietyStats } from '@/types/hall/hall.api'
import type { useHallQuery } from './hall-query'

/** The products that answer the query, with what the server tells about them; a changed query is asked at once. */
export function useHallProducts(query: ReturnType<typeof useHallQuery>, recid?: string) {
  const { $callapi, pageScrollTo } = useFirstActions()
  const page = usePage()
  const { param, keyword, selectedcid, selectedCnormId, selectedWHId } = query
  const classifies = shallowRef<CategoryEntry[]>([])
  const pproduct = shallowRef<HallVariety>()
  const pproducts = shallowRef<VarietyLink[]>([])
  const cnorms = shallowRef<Norm[]>([])
  const stats = shallowRef<VarietyStats>()

  /** the rows on the screen are about to be replaced */
  const outdated = ref(false)

  const products = $Pager({
    apiname: 'mall/getMallProducts',
    param: () => param.value,
    showLoadding: false,
    delDuplicate: true,
    onLoaded: () => (outdated.value = false),
    loaded: (reply) => reply?.data && take(reply.data),
  })

  // Compared as text, so parameters that are built anew with equal contents start no reload.
  const wanted = computed(() => JSON.stringify(param.value))
  let asked = ''

  function reload(): Promise<unknown> {
    // Noted before the watcher runs, so a query that the caller has just reloaded is not asked a
    // second time.
    asked = wanted.value
    outdated.value = true
    return products.first()
  }

  watch(wanted, (text) => {
    if (page.shown) pageScrollTo({ scrollTop: 0 })
    if (text !== asked) void reload()
  })

  function take(data: HallProducts): void {
    if (data.classfiy) classifies.value = asList(data.classfiy)
    // what is bought straight from its row counts for the trader, too
    if (recid) asList(data.items).forEach((product) => (product.productsource = `reccolumn:${recid}`))
    // A `start` that is 0, missing or unreadable marks the first page; later pages leave variety,
    // norms and statistics alone.
    if (!Number(data.start)) takeFirst(data)
    const total = Number(data.total) || 0
    void $monitor({
      event: 'Search',
      content: '搜索结果',
      name: 'index',
      search_keyword: keyword.value,
      search_result: total !== 0,
      search_totalcount: total,
    })
  }

  function takeFirst(data: HallProducts): void {
    // Compared before `pproduct` is overwritten below. Statistics of the same variety stay on show
    // while they are asked for again.
    if (data.pproduct?.id !== pproduct.value?.id) stats.value = undefined
    // an empty record is no variety either
    pproduct.value = data.pproduct?.id ? data.pproduct : undefined
    pproducts.value = asList(data.pproducts)
    // While a norm is chosen, the list of norms stays as it was.
    if (!selectedCnormId.value) cnorms.value = asList(data.cnorms)
    void loadStats()
    setStorage('vandrlockwhid', selectedWHId.value)
    const [norm] = cnorms.value
    // The first norm is preset only within a category or a variety, and does not replace one
    // already chosen.
    if (norm && !selectedCnormId.value && (selectedcid.value || pproduct.value)) selectedCnormId.value = norm.id
  }

  async function loadStats(): Promise<void> {
    const ppid = pproduct.value?.id
    if (!ppid) return
    const reply = await $callapi('mall/getMallPProductStats', { ppid, normid: '1' })
    // The variety may have changed during the wait, and statistics of the former one must not
    // appear under the new one.
    if (reply?.data && ppid === pproduct.value?.id) stats.value = reply.data
  }

  return { products, classifies, pproduct, pproducts, cnorms, stats, outdated, reload }
}
