import type { User } from '@/types/user'

let lastUserId = 0

/** Runs once for every change of the signed-in user. */
export async function handleUserChange(user: User): Promise<void> {
  if (user.id === lastUserId) return
  lastUserId = user.id
}
