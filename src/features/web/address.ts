import { usePage } from '@/runtime/pages'
import { urlOf } from '@/runtime/web/frame'
import { $version, isOwnServer } from '@/services/config/config'
import { $wrapUrl } from '@/services/config/url'
import { $base64 } from '@/services/format/encode'

/** The address that the page was opened with; nothing where it cannot be read. */
export function useWebAddress(): string {
  try {
    return $wrapUrl($base64.decode(usePage().options.urlb64 ?? '').trim())
  } catch {
    return ''
  }
}

/** The host of an address that is not the marketplace's own. */
export function foreignHostOf(address: string): string | undefined {
  const url = urlOf(address)
  return isOwnServer(address) || url?.origin === location.origin ? undefined : url?.host
}

let marker: string | undefined

/** What web pages find at the end of their user agent, from the first full-screen page on. */
export const agentMarker = (full: boolean): string | undefined => (marker ??= full ? `VANDR/${$version}` : undefined)
