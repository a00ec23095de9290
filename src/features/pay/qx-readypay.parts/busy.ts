import type { PageActions } from '@/services/actions/page-actions'

/** Waits under the busy overlay. */
export async function busy<T>({ $doing, $done }: PageActions, work: () => Promise<T>): Promise<T> {
  $doing()
  const result = await work()
  $done()
  return result
}
