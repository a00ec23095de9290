/** Notes work that is on its way, so that others can wait for all of it. */
export function createUnderWay() {
  const all = new Set<Promise<unknown>>()
  return {
    note<T>(work: Promise<T>): Promise<T> {
      const end = () => all.delete(work)
      all.add(work)
      work.then(end, end)
      return work
    },
    isAny: () => all.size > 0,
    /** Ends when all that is under way by now has succeeded or failed. */
    done: (): Promise<unknown> => Promise.allSettled(all),
  }
}
