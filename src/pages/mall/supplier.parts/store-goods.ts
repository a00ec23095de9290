/*
 * Holds the state of a store's product list: category, sorting or search, the filter a link
 * brought, and the ticked products. A change of category or of the chosen terms reloads the list
 * from its first page through a watcher, so the setters don't load anything themselves. Filter
 * groups are fetched only when the filter panel opens, and are kept until they are doubted.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $lazy } from '@/services/api/lazy'
import { asList } from '@/services/format/list'
import { $Loader, $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { FilterGroup, FilterOption, SortValue } from '@/types/kit/filter'
import type { Product } from '@/types/product/product'

const FILTERS = { level: '等级', maturity: '成熟度', length: '枝长', norm: '规格', color: '颜色' }

/** A link may bring anything: what is no JSON filters nothing. */
function filterIn(text = ''): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** The products of a store, what narrows them, and which of them are ticked for another page. */
export function useStoreGoods(supid: number, linkedFilter: string | undefined) {
  const { $callapi } = usePageActions()
  // Not reactive: the pager reads it at each request, so changing it alone reloads nothing.
  let attr = filterIn(linkedFilter)
  const selectedcid = ref(0)
  const param = ref<SortValue>()
  const filters = shallowRef<FilterGroup[]>([])
  let areFiltersKnown = false
  const showFilter = ref(false)
  /** by product, in the order in which they were first ticked */
  const selecteditems = reactive(new Map<number, Product>())
  // Unticked products stay in the map, so the flag decides, not membership.
  const ticked = computed(() => [...selecteditems.values()].filter(({ _checked }) => _checked))

  const classifies = $Loader({ apiname: 'mall/getSupplierClassifies', param: { supid }, showLoadding: false })
  const products = $Pager({
    apiname: 'mall/getSupplierProducts',
    size: 7,
    showLoadding: false,
    // The fixed fields come after the spread, so a chosen filter cannot replace the store, the
    // linked filter or the category.
    param: () => ({ q__name__icontains: param.value?.searchValue ?? null, ...param.value, supid, attr, cid: selectedcid.value }),
    // Loaded products are new objects, so each takes its tick over from the one remembered under
    // the same id.
    loaded: (reply) => asList(reply?.data?.items).forEach((product) => (product._checked = !!selecteditems.get(product.id)?._checked)),
  })
  watch([param, selectedcid], () => products.first())

  function open(): void {
    void classifies.load()
    void products.first()
  }

  function chooseCategory(id: number): void {
    attr = undefined
    // Choosing the current category again goes back to 0, no category. Either way the value
    // changes, which sets off the reload.
    selectedcid.value = id === selectedcid.value ? 0 : id
    void $monitor({ content: '分类选择', id: selectedcid.value })
  }

  async function onShowFilter(isOpen: boolean): Promise<void> {
    showFilter.value = isOpen
    if (!isOpen || areFiltersKnown) return
    const types = 'color,level,norm,length,maturity,flaw,feature'
    // Without a store id the general dictionary supplies the options.
    const source = supid ? (await $callapi('mall/getSupplierDataDic', { supid, types }))?.data : await $lazy('datadic')
    // The flag is still false here, so after a failed load the next opening tries again.
    if (!source) return
    areFiltersKnown = true
    const groups = Object.entries(FILTERS).map(([kind, title]) => ({
      key: `q__attribute__${kind}__in`,
      title,
      range: asList((source as Record<string, FilterOption[]>)[kind]),
    }))
    // new groups begin without a choice
    if (JSON.stringify(groups) !== JSON.stringify(filters.value)) filters.value = groups
  }

  // Makes the next opening fetch again; the present groups stay if the answer is the same.
  const doubtFilters = () => void (areFiltersKnown = false)
  const narrow = (chosen: SortValue) => void (param.value = chosen)
  // Setting a known id swaps in the newer object but keeps its place in the order.
  const tick = (product: Product) => void selecteditems.set(product.id, product)

  return reactive({
    classifies,
    products,
    selectedcid,
    filters,
    showFilter,
    ticked,
    open,
    chooseCategory,
    onShowFilter,
    doubtFilters,
    narrow,
    tick,
  })
}

export type StoreGoods = ReturnType<typeof useStoreGoods>
