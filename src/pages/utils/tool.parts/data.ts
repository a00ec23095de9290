import { $base64 } from '@/services/format/encode'
import { recordIn } from '@/services/format/value'

/** The Base64 of a record's URI-encoded JSON; null for anything else. */
export function readActionData(text: string | undefined): Record<string, any> | null {
  try {
    return recordIn(decodeURIComponent($base64.decode(text ?? '')))
  } catch {
    return null
  }
}
