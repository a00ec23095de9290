import { openOutside } from '@/runtime/outside'
import { $callapi } from '@/services/api/api'
import { $doing, $done, $toast } from '@/services/dialogs/dialogs'
import { $getCurrentFullPath } from '@/services/navigation/navigation'
import { $checkPermission } from './permission'

/** Dials a number. One that the server keeps encrypted is decrypted for this call and shown nowhere. */
export async function $call(phone: string | number | null | undefined, reason?: string): Promise<void> {
  const given = String(phone ?? '')
  if (!given) return void $toast('电话为空')
  if (!(await $checkPermission('call'))) return
  const number = given.startsWith('$') ? await decrypt(given, reason) : given
  if (number) dial(number)
}

/** Opens the phone's dialer. */
export const dial = (number: string): void => openOutside(`tel:${number}`)

async function decrypt(ep: string, reason?: string): Promise<string | undefined> {
  $doing()
  const reply = await $callapi('main/decryptPhone', { ep, path: $getCurrentFullPath(), reason })
  $done()
  return reply?.data?.phone
}
