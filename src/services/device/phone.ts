/*
 * Turns a number into a call in a fixed order: an empty one is turned down, the permission is
 * checked, an encrypted one is decrypted, and the dialer opens. As the permission comes first, a
 * refusal sends no request to the server.
 */
import { openOutside } from '@/runtime/outside'
import { isGone, type Actor } from '@/runtime/pages'
import { $send } from '@/services/api/send'
import { $toast } from '@/services/dialogs/dialogs'
import { $getCurrentFullPath } from '@/services/navigation/navigation'
import { $checkPermission } from './permission'
import { withTap } from './tap'

/** Dials a number. One that the server keeps encrypted is decrypted for this call and shown nowhere. */
export async function $call(by: Actor, phone: string | number | null | undefined, reason?: string): Promise<void> {
  const given = String(phone ?? '')
  if (!given) return void $toast('电话为空')
  if (!(await $checkPermission(by, 'call'))) return
  const number = given.startsWith('$') ? await decrypt(by, given, reason) : given
  // The page may have gone during the awaits, and a failed decryption leaves no number; neither
  // opens the dialer.
  if (number && !isGone(by)) dial(number)
}

/** Opens the phone's dialer. */
export const dial = (number: string): void => void withTap('是否拨打电话？', () => openOutside(`tel:${number}`))

async function decrypt(by: Actor, ep: string, reason?: string): Promise<string | undefined> {
  const reply = await $send(by, 'main/decryptPhone', { ep, path: $getCurrentFullPath(), reason })
  return reply?.data?.phone
}
