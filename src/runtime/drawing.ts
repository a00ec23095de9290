/** Runs something once what has just changed is on the screen. */
export const afterDrawing = (run: () => void): unknown => requestAnimationFrame(() => setTimeout(run))

/** Runs something in the next pause, or after `atMost` ms without one. */
export function whenIdle(run: () => void, atMost?: number): void {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: atMost })
  else setTimeout(run, 200)
}
