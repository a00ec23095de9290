import { ref } from 'vue'
import { asList } from '@/services/format/list'
import { $Pager } from '@/services/loaders'
import { useSelection } from './selection'

/** Products by supplier, page by page; only the first page tells how many products there are. */
export function useGroups(apiname: 'user/getUserCollectionproduct' | 'user/getHideSupplierPProduct', size: number) {
  const count = ref(0)
  const groups = $Pager({
    apiname,
    size,
    loaded: (reply) => reply?.data && !Number(reply.data.start) && (count.value = reply.data.count ?? 0),
  })
  return { groups, count, selection: useSelection(() => groups.items.flatMap(({ product }) => asList(product))) }
}
