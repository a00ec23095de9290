import { reactive, watch, type Ref } from 'vue'
import { $Pager, type Pager } from '@/services/loaders'

/** Raising `load` asks a list for everything anew, raising `loadmore` for its next page. */
export interface LoadCounter {
  load: number
  loadmore: number
}

interface Contents {
  promote: Pager<'mall/getPromoteProducts'>
  room: Pager<'mall/getRoomList'>
  shop: Pager<'mall/getSecShopProducts'>
  recommended: Pager<'mall/getRecProducts'>
  counters: Record<'classify' | 'rec' | 'collectpicklist', LoadCounter>
  /** loads what the selected tab shows */
  refresh: () => unknown
  more: () => unknown
}

const counter = (): LoadCounter => ({ load: 0, loadmore: 0 })

/**
 * What stands below the tabs. Three tabs have a list that is kept, three have a component that loads by itself, and
 * all others share the recommendations.
 */
export function useContents(selected: Ref<string | undefined>): Contents {
  const promote = $Pager({ apiname: 'mall/getPromoteProducts', delDuplicate: true, showLoadding: false })
  const room = $Pager({ apiname: 'mall/getRoomList', showLoadding: false })
  const shop = $Pager({ apiname: 'mall/getSecShopProducts', showLoadding: false })
  const recommended = $Pager({
    apiname: 'mall/getRecProducts',
    size: 5,
    delDuplicate: true,
    showLoadding: false,
    param: () => ({ tag: selected.value }),
  })
  const counters = reactive({ classify: counter(), rec: counter(), collectpicklist: counter() })

  const kept: Record<string, typeof promote | typeof room | typeof shop | undefined> = { promote, room, shop }
  const counterOf = (tag = '') => (counters as Record<string, LoadCounter | undefined>)[tag]
  const listOf = (tag = '') => kept[tag] ?? recommended

  function refresh(): unknown {
    const embedded = counterOf(selected.value)
    if (!embedded) return listOf(selected.value).first()
    embedded.load++
    embedded.loadmore = 0
  }

  function more(): unknown {
    const embedded = counterOf(selected.value)
    return embedded ? embedded.loadmore++ : listOf(selected.value).more()
  }

  watch(selected, (tag) => {
    if (counterOf(tag)) return refresh()
    const list = listOf(tag)
    // those of another tab are no answer to this one
    if (list === recommended) list.reset()
    if (!list.items.length && !list.loading) return refresh()
  })

  return { promote, room, shop, recommended, counters, refresh, more }
}
