import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $Pager, type Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import type { TraderColumn } from '@/types/columns/column.api'
import type { FilterGroup, SortValue } from '@/types/kit/filter'

export interface Column {
  recid: Ref<number>
  recInfo: ShallowRef<TraderColumn | undefined>
  classifyData: ShallowRef<{ id: number; name: string }[]>
  selectedcid: Ref<number>
  /** value of the sort bar */
  param: ShallowRef<SortValue | undefined>
  products: Pager<'mall/getRecColumnProducts'>
  /** the column and its goods are being asked for */
  loading: Ref<boolean>
  /** the last question for the column went unanswered */
  failed: Ref<boolean>
  load: () => Promise<void>
  reloadProducts: () => Promise<void>
  loadFilters: () => Promise<FilterGroup[] | undefined>
}

const FILTERS = [
  ['等级', 'level'],
  ['成熟度', 'maturity'],
  ['枝长', 'length'],
  ['规格', 'norm'],
  ['颜色', 'color'],
] as const

/** A trader's column, and its goods as they are narrowed down: the one with that id, else the one for the user's area. */
export function useColumn(named?: number): Column {
  const { $busy, $callapi } = usePageActions()
  const store = useUserStore()
  const isNamed = named !== undefined
  const recid = ref(named ?? 0)
  const recInfo = shallowRef<TraderColumn>()
  const classifyData = shallowRef<{ id: number; name: string }[]>([])
  const selectedcid = ref(0)
  const param = shallowRef<SortValue>()
  const loading = ref(false)
  const failed = ref(false)
  /** the column as it stood when the last load began */
  let otherParam = { recid: 0 }
  let loads = 0

  const products = $Pager({
    apiname: 'mall/getRecColumnProducts',
    param: () => ({
      q__product__name__icontains: param.value?.searchValue,
      ...param.value,
      ...(isNamed ? { recid: recid.value } : otherParam),
      cid: selectedcid.value,
      recId: recid.value,
    }),
    showLoadding: false,
    onSignedIn: loadColumn,
    // what is bought counts for the trader, from the sheet as from its row
    loaded: (reply) => asList(reply?.data?.items).forEach((product) => (product.productsource = `reccolumn:${recid.value}`)),
    onLoaded: (reply) => {
      if (reply?.data)
        void $monitor({
          event: 'LookRecColumnProducts',
          content: '获取导购商品详情',
          name: 'reccolumndetails',
          action_name: '获取导购商品详情',
        })
    },
  })

  const load = () => (recInfo.value ? $busy(loadColumn) : loadColumn())

  async function loadColumn(): Promise<void> {
    const turn = ++loads
    loading.value = true
    otherParam = { recid: recid.value }
    const reply = isNamed
      ? await $callapi('mall/getRecColumnInfo', { recId: recid.value })
      : await $callapi('mall/getHomeRecColumnInfo', { uareaid: store.user.area?.id, uflag: store.user.flag })
    // a later tap asks for another category
    if (turn !== loads) return
    const data = reply?.data
    failed.value = !reply || !!reply.code
    if (data?.id) recInfo.value = data
    // a question that went unanswered says nothing against the column that stands
    if (data?.id || !(failed.value || isNamed)) recid.value = data?.id || 0
    if (recInfo.value && recid.value) {
      const page = await products.first()
      if (turn !== loads) return
      if (page?.data) classifyData.value = asList(page.data.classfiy)
    }
    loading.value = false
  }

  async function reloadProducts(): Promise<void> {
    await $busy(() => products.first())
  }

  async function loadFilters(): Promise<FilterGroup[] | undefined> {
    if (!recid.value) return
    const types = 'color,level,norm,length,maturity,flaw,feature'
    const data = (await $callapi('mall/getRecColumnDataDic', { recId: recid.value, types }))?.data
    if (!data) return
    const groups = FILTERS.map(([title, type]) => ({ title, key: `q__product__attribute__${type}__in`, range: asList(data[type]) }))
    return isNamed ? [...groups, { type: 'productState', datas: asList(data.productState) }] : groups
  }

  return { recid, recInfo, classifyData, selectedcid, param, products, loading, failed, load, reloadProducts, loadFilters }
}
