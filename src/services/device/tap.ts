import { isTapSpent } from '@/runtime/gesture'
import { APP } from '@/runtime/pages'
import { $query } from '@/services/dialogs/dialogs'

/**
 * Runs what leads into another app. A browser drops that without a word when no tap came shortly before, as after a slow
 * reply: then the question brings a new one.
 */
export async function withTap(question: string, open: () => unknown): Promise<void> {
  if (!isTapSpent() || (await $query(APP, question))) await open()
}
