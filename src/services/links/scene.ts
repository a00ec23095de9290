import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { $goto } from './goto'

/** Opens the page that a scanned picture stands for. */
export async function openScene(scene: string): Promise<void> {
  $doing()
  const reply = await $callapi('getWXAScenePage', { scene })
  $done()
  if (reply?.data?.page) void $goto(reply.data.page)
}
