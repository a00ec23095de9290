import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'

/** Takes an account off this device: the one signed in, unless another is named. False where the server did not confirm it. */
export async function logout(uid?: number): Promise<boolean> {
  $doing()
  const reply = await $callapi('user/logout', { uid })
  $done()
  return !!reply && !reply.code
}
