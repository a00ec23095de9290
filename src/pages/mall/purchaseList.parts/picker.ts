/*
 * Keeps the tab, the filters and the ticked or counted products of a picker, and loads the list
 * that fits them. The tab decides between two pagers, flowers and supplies; list points at the one
 * in use, and both read tab, keyword and category through param functions. open has to be called
 * to start the loading. After that, showTab changes the tab, while the filters go through reload,
 * which asks for the first page again.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $Loader, $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import type { Product } from '@/types/product/product'
import type { ShopProduct } from '@/types/supplies/shop-product'
import { isPersonal, isSupplies, tabsFor, type PickerTab } from './tabs'

/** The lists to choose from, and what is chosen: ticked, or counted where the opener wants quantities. */
export function usePicker(firstTab: string | undefined, ticks: boolean) {
  const { $selectData, $toTop } = usePageActions()
  const { user } = useUserStore()
  // The opener's tab wins, then the locked station, then the first of whids. An empty string means
  // that open takes the first station once index has answered.
  const tab = ref(String(firstTab || user.lockwhid?.id || user.whids?.[0] || ''))
  const keyword = ref('')
  const category = ref('')
  const rewarded = ref(false)
  /** by product, in the order of their choice */
  const chosen = reactive(new Map<number, (Product | ShopProduct) & { quantity?: number | string }>())

  const quiet = { showLoadding: false }
  const index = $Loader({ apiname: 'mall/getIndexData', param: () => ({ whid: tab.value }), ...quiet })
  const flowerKinds = $Loader({ apiname: 'mall/getClassifyData', ...quiet })
  const suppliesKinds = $Loader({ apiname: 'shop/getTopShopClassify', ...quiet })
  const flowers = $Pager({
    apiname: 'mall/getMallProducts',
    param: () => ({
      keyword: keyword.value,
      whid: tab.value,
      q__classify_id__in: category.value,
      needreward: true,
      zrid: 'purchase',
      ...(isPersonal(tab.value) && { uid: user.id }),
      ...(rewarded.value && { flag: 'suprewardrate' }),
    }),
    ...quiet,
  })
  const supplies = $Pager({
    apiname: 'shop/getMallShop',
    param: () => ({
      whid: tab.value,
      keyword: keyword.value,
      q__shopclassify_id: category.value,
      ...(tab.value === 'shopply' && { q__shopseller_id: user.shopseller?.id }),
      ...(rewarded.value && { flag: 'needreward' }),
    }),
    ...quiet,
  })

  const showsSupplies = computed(() => isSupplies(tab.value))
  const list = computed(() => (showsSupplies.value ? supplies : flowers))
  /** sub-stations that came by the more button */
  const further = shallowRef<PickerTab[]>([])
  // Keyed by id as a string, so 5 and '5' are one station. A station that comes twice keeps its
  // first place and takes the later entry.
  const stations = computed(() => [
    ...new Map([...asList(index.data?.warehouses), ...further.value].map((each) => [String(each.id), each])).values(),
  ])
  const tabs = computed(() => tabsFor(user, stations.value, ticks))
  const categories = computed((): { id: number | string; name?: string }[] =>
    showsSupplies.value ? asList(suppliesKinds.data) : asList(flowerKinds.data?.classifies).filter(({ id }) => typeof id === 'number'),
  )

  // when the server answers again, the tabs and categories that it has failed to give come too
  watch(
    () => list.value.data,
    () => [index, flowerKinds, suppliesKinds].forEach((loader) => loader.error && loader.load()),
  )

  async function open(): Promise<void> {
    void flowerKinds.load()
    if (tab.value) showTab(tab.value)
    await index.load()
    // The tab is looked at again after the wait, since the user may have picked one in the
    // meantime.
    if (!tab.value && stations.value[0]) showTab(stations.value[0].id)
  }

  function showTab(id: number | string): void {
    // This must come before tab changes, because showsSupplies follows tab. The two kinds have
    // separate category lists, so a choice is dropped when the kind changes and stays between tabs
    // of the same kind.
    if (isSupplies(String(id)) !== showsSupplies.value) category.value = ''
    tab.value = String(id)
    chosen.clear()
    if (showsSupplies.value) {
      rewarded.value = false
      void suppliesKinds.load()
    }
    // rows of another tab must not be chosen under this one
    list.value.reset()
    void list.value.first()
  }

  async function chooseStation(): Promise<void> {
    const station = await $selectData<PickerTab>('/pages/mall/warehouse')
    if (!station || String(station.id) === tab.value) return
    further.value = [...further.value, station]
    showTab(station.id)
  }

  function reload(): void {
    $toTop()
    // the first tab, which is still to come, brings what has been asked for until then
    if (tab.value || !index.loading) void list.value.first()
  }

  function chooseCategory(id: number | string): void {
    void $monitor({ content: '分类选择', id })
    category.value = String(id) === category.value ? '' : String(id)
    reload()
  }

  function search(): void {
    void $monitor({ content: '搜索', keyword: keyword.value })
    reload()
  }

  function switchRewarded(): void {
    rewarded.value = !rewarded.value
    chosen.clear()
    reload()
  }

  function tick(product: Product | ShopProduct): void {
    // Map.delete answers true when the product was there, so a second tick removes it and only a
    // missing one is added.
    if (!chosen.delete(product.id)) chosen.set(product.id, product)
  }

  function count(product: Product, quantity: number): void {
    // A new quantity for a product that is already in the Map keeps its place in the order; one
    // that went to 0 and comes back goes to the end.
    if (quantity > 0) chosen.set(product.id, { ...product, quantity })
    else chosen.delete(product.id)
  }

  const state = { tab, tabs, keyword, category, categories, rewarded, chosen, index, flowers, supplies, showsSupplies, list }
  return reactive({ ...state, open, showTab, chooseStation, chooseCategory, search, switchRewarded, tick, count })
}

export type Picker = ReturnType<typeof usePicker>
