/*
 * Drives a two-level view of stock: tab, keyword and colour decide the entries at the side, and
 * the entry in focus decides the goods. `loadData` fetches the side together with the tab's
 * colours, then settles the focus; `focus` empties both lists of goods and loads the one that
 * belongs to the tab. A new tab or colour reloads through the watcher, which does not run on
 * creation, while a new keyword starts nothing until `search` or `loadData` is called.
 */
import { computed, reactive, ref, watch } from 'vue'
import { searchVarieties, type VarietyTab } from '@/features/sourcing/variety-search'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $Loader, $Pager } from '@/services/loaders'
import type { Attribute } from '@/types/product/product'
import { FREQUENT_TAB, RECOMMENDED_TAB } from '@/types/sourcing/catalogue.api'
import type { CatalogueProduct, StockGroup } from '@/types/sourcing/demand'

/** The goods in stock on a day: varieties or recommended categories at the left, and what there is of the one in focus. */
export function useShelves(key: string | undefined, date: string) {
  const { $busy } = usePageActions()
  const classify = ref<VarietyTab>(FREQUENT_TAB)
  const keyword = ref('')
  const color = ref<Attribute>()
  // The id of an entry: a category's under the recommended tab, a variety's under the others, and
  // '' when nothing is in focus.
  const selectppid = ref<number | ''>('')
  const isRecommended = computed(() => classify.value === RECOMMENDED_TAB)

  const inStock = () => ({ key, showstock: true, onlystock: true, date, colorid: color.value?.id ?? ('' as const) })
  const searched = () => ({ ...inStock(), q__name__icontains__or__keyword__icontains: keyword.value })

  const varieties = $Pager({
    apiname: 'pre/getPProductList',
    size: 26,
    noData: {},
    param: () => ({ ...searched(), q__classify_id: classify.value }),
  })
  const recclassifys = $Loader({ apiname: 'pre/getRecommendClassifys', param: searched, noData: [] })
  const colormap = $Loader({ apiname: 'trans/getClassifyColors', param: () => ({ cid: classify.value }), showLoadding: false })
  const stock = $Loader<'trans/getProducts', StockGroup[]>({
    apiname: 'trans/getProducts',
    param: () => ({ pid: selectppid.value, date, colorid: color.value?.id }),
    noData: [],
    showLoadding: false,
  })
  const recommended = $Pager({
    apiname: 'pre/getRecommendProductList',
    noData: {},
    param: () => ({
      ...inStock(),
      q__product__name__icontains__or__product__pproduct__keyword__icontains: keyword.value,
      q__product__pproduct__classify_id: selectppid.value,
    }),
  })
  const side = computed(() => (isRecommended.value ? recclassifys : varieties))
  const entries = computed<Pick<CatalogueProduct, 'id' | 'name' | 'localstock'>[]>(() =>
    isRecommended.value ? asList(recclassifys.data) : varieties.items,
  )

  function focus(id: number | ''): void {
    // Set before the loads below, whose parameters read it.
    selectppid.value = id
    stock.reset()
    recommended.reset()
    if (id) void (isRecommended.value ? recommended.first() : stock.load())
  }

  // Numbers the calls of `loadData`, so that one can tell whether it is still the newest.
  let loads = 0
  async function loadData(): Promise<void> {
    const mine = ++loads
    await $busy(() => Promise.all([isRecommended.value ? recclassifys.load() : varieties.first(), colormap.load()]))
    // With calls 1 and 2 under way `loads` is 2, so call 1 stops here and cannot move the focus by
    // entries that call 2 is replacing.
    if (mine !== loads) return
    // A focus that is still among the entries stays; otherwise the first entry takes it, or ''
    // when there are none.
    if (!entries.value.some(({ id }) => id === selectppid.value)) focus(entries.value[0]?.id ?? '')
  }

  watch([classify, color], ([tab], [tabBefore]) => {
    // the colour's change comes back here, and loads
    if (tab !== tabBefore && color.value) return void (color.value = undefined)
    // Ids of categories and varieties may coincide, so the old focus must go before the load, or
    // `loadData` could take it for an entry of the new tab.
    focus('')
    void loadData()
  })

  const search = () => searchVarieties(keyword.value, classify, loadData)

  return reactive({
    classify,
    keyword,
    color,
    selectppid,
    isRecommended,
    varieties,
    side,
    entries,
    colormap,
    stock,
    recommended,
    focus,
    loadData,
    search,
  })
}
