/*
 * Loads a paged log for the selected date and keeps the figures that come with its first page.
 * Opening the page, pulling it down and changing the date start again at the first page; reaching
 * the bottom asks for more.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { onLoad, onPullDownRefresh, onReachBottom } from '@/runtime/pages'
import { formatDate } from '@/services/format/time'
import { $Pager } from '@/services/loaders'
import type { ApiData, ApiRequest } from '@/types/contract'

/** A log that is read month by month, with the month's figures. */
export function useMonthLog<N extends 'user/getMoneylogList' | 'rbt/getRbtMoneyLog'>(apiname: N) {
  const selectDate = ref(formatDate(new Date(), 'yyyy-MM-dd'))
  const figures = shallowRef<ApiData<N>>()
  /** the month for which they came */
  const figuresMonth = ref('')
  // During a change of month `figures` still holds the former ones; here they are withheld until
  // those of the new month have come.
  const monthFigures = computed(() => (figuresMonth.value === selectDate.value ? figures.value : undefined))

  const pager = $Pager({
    apiname,
    param: () => ({ selectdate: selectDate.value }) as object as Partial<ApiRequest<N>>,
    // A `start` of 0 or none at all marks a first page.
    loaded(reply) {
      // further pages may lack them
      if (!reply?.data || Number((reply.data as { start?: number }).start)) return
      figures.value = reply.data
      figuresMonth.value = selectDate.value
    },
  })

  const loadData = () => void pager.first()

  onLoad(loadData)
  watch(selectDate, loadData)
  onPullDownRefresh(() => pager.first())
  onReachBottom(() => pager.more())
  return { selectDate, figures, monthFigures, pager }
}
