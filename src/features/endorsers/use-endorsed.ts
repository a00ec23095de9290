/*
 * Loads the record once the page's options are there, keeps the page title in step with it, and
 * hands the loader to the page.
 */
import { onLoad, usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $parseInt } from '@/services/format/number'
import { $Loader } from '@/services/loaders'

/** The endorsed product that the page's query names. Without one the page closes. */
export function useEndorsed() {
  const { $back } = usePageActions()
  const page = usePage()
  const endorsed = $Loader({
    apiname: 'presell/getCollectionSpokeProductDetail',
    param: { cspid: $parseInt(page.options.id) },
    onDataChange() {
      page.title = endorsed.data?.title || page.title
    },
  })
  onLoad(async () => {
    await endorsed.load()
    // A load that is still running is not taken for a missing product.
    if (!endorsed.data && !endorsed.loading) $back()
  })
  return endorsed
}
