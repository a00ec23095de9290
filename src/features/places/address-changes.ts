import { createUnderWay } from '@/runtime/under-way'
import type { PageActions } from '@/services/actions/page-actions'

interface AddressChange {
  id: number
  deleted?: boolean
}

/** What has happened in the address book since the app started, for the pages below it that hold one of its addresses. */
const changes: AddressChange[] = []
const underWay = createUnderWay()

/** Notes a change that is being sent; nothing comes of it where the server refuses. */
export const noteAddressChange = (sent: Promise<AddressChange | null>): Promise<AddressChange | null> =>
  underWay.note(
    sent.then((change) => {
      if (change) changes.push(change)
      return change
    }),
  )

/** Begins to follow the address book. The answer holds all changes since, also those that were left while they were sent. */
export function followAddresses({ $busy }: PageActions): () => Promise<AddressChange[]> {
  const known = changes.length
  return async () => {
    if (underWay.isAny()) await $busy(underWay.done)
    return changes.slice(known)
  }
}
