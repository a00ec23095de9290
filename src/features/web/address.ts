import { usePage } from '@/runtime/pages'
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
