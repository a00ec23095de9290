import type { PageActions } from '@/services/actions/page-actions'

/** Takes an account off this device: the one signed in, unless another is named. False where the server did not confirm it. */
export async function logout({ $send }: PageActions, uid?: number): Promise<boolean> {
  return !!(await $send('user/logout', { uid }))
}
