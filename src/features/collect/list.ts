/*
 * Drives the list of collective-purchase goods with one pager whose parameters combine the
 * optional id, the keyword and the chosen category. `initData` loads the first page and also takes
 * categories, contact details and the notice from the same reply. A search repeats all of that,
 * while a category tap only renews the goods. Each reply passes through `givePictures` on its way
 * in.
 */
import { ref, shallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { HOTLINE } from '@/services/config/config'
import { asList } from '@/services/format/list'
import { $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { CollectListing, CollectRequest } from '@/types/collect/collect.api'
import { useNotice } from './notice'

/** The goods that buyers take together, and what the server says beside them. */
export function useCollectList(id?: string) {
  const { $busy } = usePageActions()
  const keyword = ref('')
  const selectedcid = ref<number>()
  const classifyData = shallowRef<{ id: number; name: string }[]>([])
  const service = shallowRef<{ mphone?: string; nkefuid?: number }>({ mphone: HOTLINE })
  const notice = useNotice()
  let mockusersicon: string[] = []
  /** absent until a category was chosen, null after it was given up */
  let classify: Pick<CollectRequest, 'q__pproduct__classify_id'> = {}

  const collectPager = $Pager({
    apiname: 'mall/getCollectProducts',
    size: 5,
    showLoadding: false,
    param: () => ({ ...(id && { q__id: id }), q__name__icontains: keyword.value, ...classify }),
    onSignedIn: initData,
    loaded: (reply) => reply?.data && givePictures(reply.data),
  })

  function givePictures(data: CollectListing): void {
    // A reply without pictures leaves the earlier ones in use, so later pages can still draw on
    // them.
    if (asList(data.mockusersicon).length) mockusersicon = asList(data.mockusersicon)
    const buyers = asList(data.items).flatMap(({ collectordersdetail }) => asList(collectordersdetail))
    // Only buyers without an icon get a random one; while the pool is empty the icon becomes
    // undefined.
    for (const buyer of buyers) buyer.icon ||= mockusersicon[Math.floor(Math.random() * mockusersicon.length)]
  }

  async function initData(): Promise<void> {
    const data = (await collectPager.first())?.data
    if (!data) return
    classifyData.value = asList(data.collectclassify)
    // Each value falls back to the one before, so `HOTLINE` stands until the server names a phone
    // number.
    service.value = { mphone: data.mphone || service.value.mphone, nkefuid: data.nkefuid || service.value.nkefuid }
    if (!data.notice) return
    notice.noticeText.value = data.notice
    notice.checkShowNotice()
  }

  function search(): void {
    void $monitor({ content: `搜索${keyword.value}` })
    void $busy(initData)
  }

  function classifyAction(chosen: number): void {
    // Tapping category 4 twice selects it and then clears it, which sends null as the filter.
    selectedcid.value = chosen === selectedcid.value ? undefined : chosen
    // Has to be set before `first` runs, because `param` spreads it into the request.
    classify = { q__pproduct__classify_id: selectedcid.value ?? null }
    void $monitor({ content: `集采分类 ${selectedcid.value ?? null}` })
    void $busy(() => collectPager.first())
  }

  return { keyword, selectedcid, classifyData, service, notice, collectPager, initData, search, classifyAction }
}
