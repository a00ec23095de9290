const underWay = new Set<Promise<unknown>>()

/** Notes a quantity that is on its way to the server, from whichever page. */
export function noteCartWrite<T>(write: Promise<T>): Promise<T> {
  const end = () => underWay.delete(write)
  underWay.add(write)
  write.then(end, end)
  return write
}

/** What reads or submits a list waits for this: then the server knows every quantity that a stepper showed. */
export const cartWritesDone = (): Promise<unknown> => Promise.allSettled(underWay)
