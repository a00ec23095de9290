import { $lazy } from '@/services/lazy'
import { $getQxTrack } from '@/services/monitor'
import type { User } from '@/types/user'
import { attachUser, followNoticeBus } from './notice-bus'
import { registerClient } from './push'
import { checkUserArea } from './zone'

let lastUserId = 0

/** Runs once for every change of the signed-in user. Where one follows another, only the newest is told further. */
export async function handleUserChange(user?: User | null): Promise<void> {
  const id = user?.id || 0
  if (id === lastUserId) return
  lastUserId = id
  void tellTracker()
  void registerClient()
  const setting = await $lazy('setting').catch(() => undefined)
  if (setting) followNoticeBus(setting.eventbus)
  if (id !== lastUserId) return
  await attachUser(id)
  if (setting) await checkUserArea()
}

async function tellTracker(): Promise<void> {
  const tracker = await $getQxTrack()
  if (lastUserId) tracker?.login(lastUserId)
  else tracker?.logout()
}
