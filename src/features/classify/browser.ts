/*
 * Holds the state of a category browser and fetches what the open category contains. `initDate`
 * loads the categories and opens the one handed over by another page, or else the first. Opening a
 * category, picking a colour, changing the station or tapping a sort alters the key built by
 * `asked`, and its watcher then empties `listing` and asks for the first page again. The supplies
 * entry bypasses that path and uses a loader of its own. Sections, sorted goods and the link
 * standpoint are computed from this state.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getStorage, removeStorage } from '@/runtime/storage'
import { usePageActions } from '@/services/actions/page-actions'
import { MAIN_STATION } from '@/services/config/records'
import { asList } from '@/services/format/list'
import { $Loader, $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import type { CategoryEntry } from '@/types/classify/classify.api'
import type { Warehouse } from '@/types/product/product'
import { grouped, nextState, sorted, type FilterState } from './arrange'
import { isSame, SUPPLIES, type Standpoint } from './links'

const PAGE_AFTER_SORTING = 12
/**
 * Sorting happens here, on the items already loaded, so a sort asks for everything at once;
 * otherwise only the loaded pages would be put in order.
 */
const WHOLE_LIST = -1
const HANDED_OVER = 'm_vandr_slect_classify_key_v_citem'

/** A category that another page wants to be shown, as JSON text. */
function handedOver(): CategoryEntry | undefined {
  const text = getStorage(HANDED_OVER)
  if (!text) return
  // Removed before parsing, so a hand-over works once and a broken text is not tried again on the
  // next visit.
  removeStorage(HANDED_OVER)
  try {
    const entry = JSON.parse(text)
    return entry?.id ? entry : undefined
  } catch {
    return undefined
  }
}

/** The catalogue by category: which one is open, how it is narrowed down and sorted, and what it holds. */
export function useBrowser(whid: () => number | string | undefined) {
  const { $callapi } = usePageActions()
  const store = useUserStore()
  const classifies = shallowRef<CategoryEntry[]>([])
  const warehouses = shallowRef<Warehouse[]>()
  const asking = ref(false)
  const curClassify = shallowRef<CategoryEntry>()
  const filterState = shallowRef<FilterState>({ sales: 0, stock: 0 })
  const color = shallowRef<{ id: number; value: string }>()

  /** the sub-stations at which the user may buy */
  function uwhids(): number[] | undefined {
    const { id, whids, lockwhid } = store.user
    if (!id || !asList(whids).length) return
    // A user locked to station 3 gets [3, MAIN_STATION], whatever `whids` lists.
    return lockwhid?.id ? [lockwhid.id, MAIN_STATION] : whids
  }

  const listing = $Pager({
    apiname: 'mall/getMallClassify',
    size: 18,
    showLoadding: false,
    param: () => ({
      q__classify_id: String(curClassify.value?.id),
      whid: whid() || null,
      colorid: color.value?.id,
      uwhids: uwhids(),
      sorted: '',
    }),
  })
  const supplies = $Loader({ apiname: 'shop/getTopShopClassify', param: { needtop: true }, showLoadding: false })

  const isSorted = computed(() => filterState.value.sales > 0 || filterState.value.stock > 0)
  const varieties = computed(() => sorted(asList(listing.items), filterState.value))
  /** sections, unless a sort or a colour makes one list of all */
  const groups = computed(() => (isSorted.value || color.value ? undefined : grouped(varieties.value)))
  const standpoint = computed((): Standpoint => ({
    classify: curClassify.value,
    url: listing.data?.url,
    whid: whid(),
    colorid: color.value?.id,
  }))

  // one change for the watcher, whatever form the ids come in
  const asked = () => JSON.stringify([String(curClassify.value?.id), color.value?.id, String(whid() ?? ''), filterState.value])
  watch(asked, () => {
    if (!curClassify.value || isSame(curClassify.value, SUPPLIES)) return
    // what another category holds is no answer
    listing.reset()
    // `standpoint.url` reads this and `classifyLink` prefers it, so an old reply would keep
    // linking to the former category.
    listing.data = null
    void listing.first()
  })

  function open(classify: CategoryEntry): void {
    // Must compare before the next line overwrites `curClassify`; reopening the same category
    // keeps its colour.
    if (!isSame(classify, curClassify.value)) color.value = undefined
    curClassify.value = classify
    if (isSame(classify, SUPPLIES)) void supplies.load()
  }

  function classifyAction(classify: CategoryEntry): void {
    void $monitor({ content: `分类 分类选择 ${classify.name}`, id: classify.id })
    open(classify)
  }

  async function initDate(): Promise<void> {
    asking.value = true
    const data = (await $callapi('mall/getClassifyData', { needotherclassify: true }))?.data
    asking.value = false
    if (Array.isArray(data?.warehouses)) warehouses.value = asList(data.warehouses)
    const list = asList(data?.classifies)
    // Returning before `handedOver` leaves the stored category in place for a later call.
    if (!list.length) return
    classifies.value = list
    const wanted = handedOver()
    // A hand-over replaces even an open category; without one, a repeated call leaves the open
    // category alone.
    if (wanted) classifyAction(wanted)
    else if (!curClassify.value) open(list[0]!)
  }

  function filterStateChange(action: keyof FilterState | 'reset'): void {
    if (action === 'reset') color.value = undefined
    // With no sort active, clearing the colour is enough to make the watcher ask again.
    if (action === 'reset' && !isSorted.value) return
    filterState.value = nextState(filterState.value, action)
    // Vue runs the watcher after this function has finished, so the new size is set before `first`
    // asks. The initial 18 does not come back: once a sort has ended, pages hold 12.
    listing.size = isSorted.value ? WHOLE_LIST : PAGE_AFTER_SORTING
  }

  const more = () => !isSame(curClassify.value, SUPPLIES) && listing.more()

  // `reactive` unwraps the refs, so callers read them without `.value`; destructuring the result
  // would lose the updates.
  return reactive({
    classifies,
    warehouses,
    asking,
    curClassify,
    filterState,
    color,
    listing,
    supplies,
    varieties,
    groups,
    standpoint,
    open,
    classifyAction,
    initDate,
    filterStateChange,
    more,
  })
}
