/*
 * Holds the row of tabs above the goods and the one that is chosen. The row starts with
 * placeholders until `takeTabs` puts the server's tabs in their place; `topTabbarAction` scrolls
 * up, records the choice and reports it. The chosen tab is kept apart from the row as a whole
 * object, so a new row leaves the choice alone, even when it no longer has that tag.
 */
import { computed, ref, shallowRef, type ComputedRef, type Ref, type ShallowRef } from 'vue'
import { PLACEHOLDERS, type TopTab } from '@/features/home/top-tab'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'
import type { IndexData } from '@/types/home/home'

export const CLASSIFY: TopTab = { tag: 'classify', title: '分类', subTitle: '按类采购' }
export const PROMOTE: TopTab = { tag: 'promote', title: '特惠', subTitle: '特价超值' }

interface TopTabs {
  topTabbarArr: ShallowRef<TopTab[]>
  topTabbarSelect: ComputedRef<string | undefined>
  chosen: Ref<TopTab>
  topTabbarAction: (tab: TopTab) => void
  takeTabs: (tabs: IndexData['toptabbar']) => void
}

/** The tabs above the goods. The selected one stays when the server's arrive. */
export function useTopTabs(): TopTabs {
  const { $toTop } = usePageActions()
  const topTabbarArr = shallowRef(PLACEHOLDERS)
  const chosen = ref(CLASSIFY)
  const topTabbarSelect = computed(() => chosen.value.tag)

  function topTabbarAction(tab: TopTab): void {
    $toTop()
    chosen.value = tab
    void $monitor({ content: `首页分类tabbar ${tab.title}` })
  }

  function takeTabs(tabs: IndexData['toptabbar']): void {
    // Without an array the present row stays. CLASSIFY is always put in front, since `chosen`
    // starts with it.
    if (Array.isArray(tabs)) topTabbarArr.value = [CLASSIFY, ...asList(tabs).filter(({ tag }) => tag !== 'seckill')]
  }

  return { topTabbarArr, topTabbarSelect, chosen, topTabbarAction, takeTabs }
}
