import { $doing, $done } from '@/services/dialogs/dialogs'

/** Waits under the busy overlay. */
export async function busy<T>(work: () => Promise<T>): Promise<T> {
  $doing()
  const result = await work()
  $done()
  return result
}
