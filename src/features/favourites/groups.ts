import { computed } from 'vue'
import { asList } from '@/services/format/list'
import { $Pager } from '@/services/loaders'
import { useSelection } from './selection'

/** Products by supplier, page by page; only the first page tells how many products there are. */
export function useGroups(apiname: 'user/getUserCollectionproduct' | 'user/getHideSupplierPProduct', size: number) {
  const groups = $Pager({ apiname, size })
  const count = computed(() => groups.firstData && (groups.firstData.count ?? 0))
  return { groups, count, selection: useSelection(() => groups.items.flatMap(({ product }) => asList(product))) }
}
