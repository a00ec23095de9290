import { encodePart } from '@/runtime/address-part'
import { onReady, onShow } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $wrapUrl } from '@/services/config/url'
import { $base64 } from '@/services/format/encode'
import { $sleep } from '@/services/timing/sleep'
import type { ShareData } from '@/types/app/share'

/** Opens the share page. After a web address has been shared, the calling page has done its work and closes. */
export function useShareAction(record: ShareData & { url?: string }): void {
  const { $back, $setQuery, $share } = usePageActions()
  const { url, ...rest } = record
  if (!url || record.path) return void onReady(() => $share(record))

  const link = $base64.encode(encodePart($wrapUrl(url)))
  let isDone = false
  onShow(() => isDone && $back())
  onReady(async () => {
    $setQuery({ shared: 1 })
    $share({ ...rest, path: `/pages/index/index?url=${link}&title=${encodePart(rest.title ?? '')}` })
    await $sleep(2000)
    isDone = true
  })
}
