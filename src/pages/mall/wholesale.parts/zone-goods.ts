/*
 * Keeps the choices on a station's goods page and loads its three dependent lists in order:
 * categories, then varieties with their colours, then products. A choice high up restarts the
 * chain from its level, while one that only narrows the products reloads just those. The request
 * parameters are computed from the refs when a request is made, so a choice must be stored before
 * its load starts. While the upper lists are loading, product loads are held back, and the chain
 * makes that load itself at its end.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import type { GradeGroup } from '@/features/hall/grades'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $Loader, $Pager } from '@/services/loaders'
import type { FilterRecord } from '@/types/kit/filter'
import type { Attribute } from '@/types/product/product'
import type { StationQuery } from '@/types/wholesale/wholesale.api'

const zrid = 'collects'
const RECOMMENDED = 'rec'

/** The station's goods, from the wide to the narrow: a category has colours and varieties, a variety has products. */
export function useZoneGoods() {
  const { $toTop } = usePageActions()
  const keyword = ref('')
  const curClassifyId = ref<number | string | null>(null)
  const curColorId = ref<number | null>(null)
  const curPPId = ref<number | string>('')
  const colors = shallowRef<Attribute[]>([])
  const ewmlink = ref('')
  const ppbrand = ref(false)
  const curLevel = shallowRef<GradeGroup>()
  const curFilter = shallowRef<FilterRecord>({})
  /** the lists that the products depend on are still being loaded */
  const preparing = ref(true)

  const isRec = computed(() => curClassifyId.value === RECOMMENDED)
  // Brand, filter and level apply only to the recommended category; elsewhere they are kept but
  // not sent. Level ids go as one joined text in an array: 3 and 5 become ['3,5'].
  const productParam = computed((): StationQuery => ({
    zrid,
    cid: curClassifyId.value,
    pproductid: curPPId.value,
    ...(keyword.value && { keyword: keyword.value }),
    ...(curColorId.value && { attribute__color_id__in: curColorId.value }),
    ...(isRec.value && { ppbrand: ppbrand.value, ...curFilter.value }),
    ...(isRec.value && !!curLevel.value?.ids.length && { attribute__level_id__in: [curLevel.value.ids.join(',')] }),
  }))

  const kinds = $Loader({ apiname: 'pfm/getClassifies', param: () => ({ zrid, keyword: keyword.value }) as const, showLoadding: false })
  const classifies = computed(() => asList(kinds.data?.classifies))
  const ppPager = $Pager({
    apiname: 'pfm/getPProducts',
    // Signing in starts again from the categories, because the varieties depend on them.
    onSignedIn: () => loadFrom('classifies'),
    size: 20,
    showLoadding: false,
    param: () => ({ zrid, cid: curClassifyId.value, attribute__color_id__in: curColorId.value, keyword: keyword.value }) as const,
  })
  const productPager = $Pager({ apiname: 'pfm/getPFMProducts', showLoadding: false, param: () => productParam.value })

  // Number of the latest run of loadFrom; a run that finds another number here after waiting has
  // been overtaken.
  let newest = 0

  /** Loads one list after the other; a later choice ends what an earlier one has begun. */
  async function loadFrom(level: 'classifies' | 'varieties'): Promise<void> {
    const turn = ++newest
    preparing.value = true
    productPager.reset()
    if (level === 'classifies') {
      await kinds.load()
      // An overtaken run leaves without clearing `preparing`, since the newer run still needs it
      // and clears it at its own end.
      if (turn !== newest) return
      // Only an empty choice is filled, so a category picked before survives a reload; search
      // empties it to get the first match.
      curClassifyId.value ??= classifies.value[0]?.id ?? null
    }
    const data = (await ppPager.first())?.data
    if (turn !== newest) return
    // A reply without colours, or a failed one, leaves the former colours in place.
    if (data?.colors) colors.value = asList(data.colors)
    ewmlink.value = data?.ewmlink || ewmlink.value
    // The first variety is preselected. Without one, the recommended category still asks for
    // products under its own key, and others send an empty id.
    curPPId.value = ppPager.items[0]?.id ?? (isRec.value ? RECOMMENDED : '')
    preparing.value = false
    await loadProducts()
  }

  async function loadProducts(): Promise<void> {
    // A choice made meanwhile is not lost: loadFrom calls this again once the lists are there,
    // with the parameters of that moment.
    if (preparing.value) return
    $toTop()
    await productPager.first()
  }

  function search(text: string): void {
    keyword.value = text
    curClassifyId.value = null
    void loadFrom('classifies')
  }

  function setClassify(id: number | string): void {
    curClassifyId.value = id
    // Colours belong to the category, so the old choice must not narrow the new one.
    curColorId.value = null
    void loadFrom('varieties')
  }

  function setColor(id: number): void {
    // Choosing the current colour again removes it. Varieties are filtered by colour too, so the
    // chain restarts there, not at the products.
    curColorId.value = id === curColorId.value ? null : id
    void loadFrom('varieties')
  }

  // Wraps a setter so that the products load after the change; the categories and varieties stay
  // as they are.
  const thenLoad =
    <A extends unknown[]>(change: (...args: A) => unknown) =>
    (...args: A) => {
      change(...args)
      void loadProducts()
    }

  return reactive({
    keyword,
    curClassifyId,
    curColorId,
    curPPId,
    colors,
    ewmlink,
    ppbrand,
    curLevel,
    curFilter,
    preparing,
    isRec,
    productParam,
    kinds,
    classifies,
    ppPager,
    productPager,
    loadFrom,
    search,
    setClassify,
    setColor,
    setPProduct: thenLoad((id: number) => (curPPId.value = id)),
    switchBrand: thenLoad(() => (ppbrand.value = !ppbrand.value)),
    setLevel: thenLoad((grade: GradeGroup) => (curLevel.value = grade.value === curLevel.value?.value ? undefined : grade)),
    setFilter: thenLoad((filter: FilterRecord) => (curFilter.value = filter)),
  })
}

export type ZoneGoods = ReturnType<typeof useZoneGoods>
