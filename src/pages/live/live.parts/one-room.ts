import { stack, type Page } from '@/runtime/pages'
import type { PageActions } from '@/services/actions/page-actions'

interface RoomPage {
  page: Page
  actions: PageActions
  /** its engine and its chat are running */
  isRunning: () => boolean
  showProduct: (pid: string) => unknown
}

let standing: RoomPage | undefined

/**
 * A phone is in one room at a time: a microphone of a room below would be heard, and no button would tell. Another
 * room ends the one before. The same room is returned to, with the asking page closed; then the answer is false.
 */
export function claimRoom(asking: RoomPage): boolean {
  const before = standing
  if (before && before.page !== asking.page && !before.page.gone) {
    const { rid, pid } = asking.page.options
    if (rid === before.page.options.rid && before.isRunning()) {
      asking.actions.navigateBack(stack.length - 1 - stack.indexOf(before.page))
      if (pid) before.showProduct(pid)
      return false
    }
    before.actions.$back()
  }
  standing = asking
  return true
}

/** A page that has not gone holds that room, or is about to. */
export const isClaimed = (rid: string): boolean => !!standing && !standing.page.gone && standing.page.options.rid === rid
