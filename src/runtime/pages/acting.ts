/**
 * Whose work is running. Services are plain functions and do not know who calls them; yet a page that has gone must
 * not close, open or block the pages that are left. So what a page waits for (a reply, a pause, an answer) remembers
 * the page, and names it again while the code behind the `await` runs.
 */
interface Actor {
  gone: boolean
}

const APP: Actor = { gone: false }
/** more than any chain of `await`s between a service and its caller has */
const TURNS = 60

let onTop = APP
let acting: Actor | undefined
let lastResumed = 0

/** After a change of pages, what goes on belongs to the one on top: also the work that made the change. */
export function handOver(page: Actor | undefined): void {
  onTop = page ?? APP
  acting = undefined
}

export const actor = (): Actor => acting ?? onTop

/** Whether the running work is that of a page that has gone. */
export const isOutlived = (): boolean => actor().gone

/** The same promise; what follows it is the work of the page that waits for it now. */
export function forPage<T>(promise: Promise<T>): Promise<T> {
  const waiting = actor()
  const resume = () => void actFor(waiting)
  promise.then(resume, resume)
  return promise
}

/** Starts work that belongs to no page, or has to go on when its page has gone. */
export function forApp<T>(work: () => T): T {
  const before = acting
  acting = APP
  try {
    return work()
  } finally {
    acting = before
  }
}

/** Counted in turns and not by a timer, so that it has ended before the next tap or message is handled. */
async function actFor(waiting: Actor): Promise<void> {
  const resumed = ++lastResumed
  acting = waiting
  for (let turn = 0; turn < TURNS; turn++) await undefined
  if (resumed === lastResumed) acting = undefined
}
