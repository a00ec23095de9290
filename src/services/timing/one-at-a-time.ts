/**
 * An action that is dropped while its last run is still under way: what a button that sends something calls. With
 * `keyOf`, runs for different things (two rows of a list) go on side by side.
 */
export function oneAtATime<A extends unknown[], R>(action: (...args: A) => Promise<R>, keyOf?: (...args: A) => unknown) {
  const running = new Set<unknown>()
  return async (...args: A): Promise<R | undefined> => {
    const key = keyOf?.(...args)
    if (running.has(key)) return undefined
    running.add(key)
    try {
      return await action(...args)
    } finally {
      running.delete(key)
    }
  }
}
