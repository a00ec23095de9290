import { getStorage, setStorage } from '@/runtime/storage'
import { ownKey } from '@/services/api/account'

/** when the prompt was last closed, ms */
const CLOSED_AT = 'vandr_close_real_name'
/** 4 hours 48 minutes */
const REST = 17_280_000

export const noteClosedPrompt = (): void => setStorage(ownKey(CLOSED_AT), Date.now())

/** Whether the user has been left alone for long enough since he closed the prompt. */
export function mayPromptAgain(): boolean {
  const closedAt = Number(getStorage(ownKey(CLOSED_AT)))
  return !closedAt || Date.now() - closedAt >= REST
}
