import { getStorage, setStorage } from '@/runtime/storage'

export type OrderId = number | string

/** A line as it was sent. */
export interface SentLine {
  /** shared by what the user would send in its place */
  key: string
  /** see `contentsOf` */
  contents: string
  /** of a line that was there before */
  id?: OrderId | null
}

/** Saves that had no answer, and may have been done. */
export interface Unanswered {
  /** ms; when the first of them was sent */
  since: number
  /** the order's day */
  day: string
  lines: SentLine[]
}

/** What the device keeps of the pages that work on one order. */
interface StoredDraft {
  draft: string
  orderId?: OrderId
  /** the contents of its lines, as they were last shown or saved with an answer */
  known?: string[]
  unanswered?: Unanswered
}

const STORED_AS = 'demand_drafts'
const MOST_STORED = 20

function storedDrafts(): StoredDraft[] {
  const stored: unknown = getStorage(STORED_AS)
  return Array.isArray(stored) ? stored.filter((each) => each?.draft) : []
}

export const storedDraft = (draft: string): StoredDraft | undefined => storedDrafts().find((each) => each.draft === draft)

export function storeDraft(draft: string, changes: Partial<StoredDraft>): void {
  const others = storedDrafts().filter((each) => each.draft !== draft)
  setStorage(STORED_AS, [{ ...storedDraft(draft), ...changes, draft }, ...others].slice(0, MOST_STORED))
}

/** Whether other pages of this device have opened that order. */
export const isOfOtherDraft = (draft: string, id: OrderId): boolean =>
  storedDrafts().some((each) => each.draft !== draft && String(each.orderId) === String(id))
