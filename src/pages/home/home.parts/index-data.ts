import { ref, shallowReactive, type Ref } from 'vue'
import { mayPromptAgain } from '@/features/home/certification'
import { onShow, topPage, usePage } from '@/runtime/pages'
import { useFirstActions } from '@/services/actions/first-actions'
import { $Loader } from '@/services/loaders'
import type { IndexData } from '@/types/home/home'
import { indexRequest } from './requests'

/** What the page shows of the index data. A later reply takes the place of what it holds, and leaves the rest. */
export function useIndexData(): {
  index: IndexData
  known: Ref<boolean>
  load: () => Promise<void>
  /** takes away what belongs to the zone */
  forgetPrices: () => void
} {
  const { $goto } = useFirstActions()
  const page = usePage()
  const index = shallowReactive<IndexData>({})
  const known = ref(false)
  /** it has had no answer */
  let isMissing = false
  const loader = $Loader({
    apiname: 'mall/getIndexData',
    param: indexRequest,
    showLoadding: false,
    // the zone is among the fields: the page itself asks anew
    stays: true,
  })

  function apply(data: IndexData): void {
    const present = Object.entries(data).filter(([, value]) => value !== undefined && value !== null)
    Object.assign(index, Object.fromEntries(present), {
      trade: data.trade,
      tradetips: data.tradetips || index.tradetips,
      launch: { ...index.launch, ...data.launch },
      needgrey: index.needgrey || data.needgrey,
      needrealname: !!data.needrealname && mayPromptAgain(),
    })
    // one who has gone on meanwhile is not called away
    if (data.lockwhid && topPage.value === page) void $goto('/pages/mall/index?expand=true')
  }

  async function load(): Promise<void> {
    const reply = await loader.load()
    isMissing = !reply && !loader.inited
    if (reply?.data) apply(reply.data)
    // another load may have taken this one's place
    known.value ||= !loader.loading
  }

  // what has never come is not refreshed by itself
  onShow(() => isMissing && load())

  return { index, known, load, forgetPrices: () => (index.secres = undefined) }
}
