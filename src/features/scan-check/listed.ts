import { watch } from 'vue'
import { $ttsSound } from '@/services/device/sounds'

interface Listing {
  loading: boolean
  data: unknown
  error: string | null
}

const atRest = (listing: Listing) =>
  new Promise<void>((resolve) => {
    watch(
      () => listing.loading,
      () => resolve(),
      { once: true, flush: 'sync' },
    )
  })

/**
 * A label may be read before the list stands that it is matched against: it waits for the list, and asks again for one
 * that could not be had. False, with the sound of an error, when that fails too.
 */
export async function isListed(listing: Listing, load: () => unknown): Promise<boolean> {
  const hasFailed = () => !listing.loading && !listing.data && !!listing.error
  if (hasFailed()) void load()
  while (listing.loading && !listing.data) await atRest(listing)
  if (hasFailed()) void $ttsSound('错误')
  return !hasFailed()
}
