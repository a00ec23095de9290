import type { Page } from './page'

/**
 * In whose name something is done. Every service that opens, closes, asks or blocks is told, so that a page that has
 * gone steers nothing. A page's `usePageActions()` is its actor.
 */
export interface Actor {
  readonly page: Page | null
}

/** For work that belongs to no page, or has to go on when its page has gone. */
export const APP: Actor = { page: null }

export const isGone = ({ page }: Actor): boolean => !!page?.gone
