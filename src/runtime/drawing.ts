/** Runs something once what has just changed is on the screen. */
export const afterDrawing = (run: () => void): unknown => requestAnimationFrame(() => setTimeout(run))

/** Runs something in the next pause, or after `atMost` ms without one. */
export function whenIdle(run: () => void, atMost?: number): void {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: atMost })
  else setTimeout(run, 200)
}

/**
 * The same, once what has just changed stands on the screen: a browser begins a second picture when it is done with the
 * first. For what would hold that up, such as further files.
 */
export const whenShown = (run: () => void, atMost?: number): unknown => afterDrawing(() => afterDrawing(() => whenIdle(run, atMost)))
