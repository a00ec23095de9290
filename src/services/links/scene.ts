import { setQuery, type Actor } from '@/runtime/pages'
import { $send } from '@/services/api/send'
import { $goto } from './goto'

/** Opens the page that a scanned picture stands for. */
export async function openScene(by: Actor, scene: string): Promise<void> {
  setQuery(by, { scene: undefined })
  const reply = await $send(by, 'getWXAScenePage', { scene })
  if (reply?.data?.page) void $goto(by, reply.data.page)
}
