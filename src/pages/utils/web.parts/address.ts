import { usePage } from '@/runtime/pages'
import { $base64 } from '@/services/encode'
import { $wrapUrl } from '@/services/url'

/** The address that the page was opened with; nothing where it cannot be read. */
export function useWebAddress(): string {
  try {
    return $wrapUrl($base64.decode(usePage().options.urlb64 ?? '').trim())
  } catch {
    return ''
  }
}
