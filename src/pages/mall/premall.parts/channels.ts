/*
 * Picks the pager that belongs to the chosen tab and loads it when the tab's tag changes. The
 * watch does not run at setup, so the list of the opening tab has to be started from outside,
 * through its pager. The returned more continues whichever list is current.
 */
import { computed, ref, watch } from 'vue'
import type { TopTab } from '@/features/home/top-tab'
import { $Pager } from '@/services/loaders'
import { NOT_STARTED, RUNNING } from '@/types/flash-sales/sale.api'

/** The lists below the tabs. Three are kept once they are loaded; all other tabs share the recommendations. */
export function useChannels() {
  const chosen = ref<TopTab>({ tag: 'promote' })
  const topTabbarSelect = computed(() => chosen.value.tag)

  const onsalePager = $Pager({ apiname: 'mall/getPromoteProducts', showLoadding: false })
  const roomPager = $Pager({ apiname: 'mall/getRoomList', showLoadding: false })
  const recPager = $Pager({ apiname: 'mall/getRecProducts', size: 5, showLoadding: false, param: () => ({ tag: topTabbarSelect.value }) })
  const seckillPager = $Pager({
    apiname: 'mall/getSecProducts',
    showLoadding: false,
    param: { producttype: 'mall', q__status__in: `${NOT_STARTED},${RUNNING}` },
  })
  const current = () => ({ promote: onsalePager, seckill: seckillPager, room: roomPager })[topTabbarSelect.value ?? ''] ?? recPager

  watch(topTabbarSelect, () => {
    const list = current()
    // The tabs that share this pager differ only by tag, so the former tab's items must go before
    // the emptiness check below, which would otherwise skip the load.
    if (list === recPager) list.reset()
    if (!list.items.length && !list.loading) void list.first()
  })

  return { chosen, topTabbarSelect, onsalePager, roomPager, recPager, seckillPager, more: () => current().more() }
}
