import { openOutside } from '@/runtime/outside'
import { $callapi } from './api'
import { $doing, $done, $toast } from './dialogs'
import { $getCurrentFullPath } from './navigation'

/** Dials a number. One that the server keeps encrypted is decrypted for this call and shown nowhere. */
export async function $call(phone: string, reason?: string): Promise<void> {
  if (!phone) return void $toast('电话为空')
  const number = phone.startsWith('$') ? await decrypt(phone, reason) : phone
  if (number) openOutside(`tel:${number}`)
}

async function decrypt(ep: string, reason?: string): Promise<string | undefined> {
  $doing()
  const reply = await $callapi('main/decryptPhone', { ep, path: $getCurrentFullPath(), reason })
  $done()
  return reply?.data?.phone
}
