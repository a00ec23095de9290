import { createUnderWay } from '@/runtime/under-way'

const writes = createUnderWay()

/** Notes what is on its way to a purchase list on the server, from whichever page. */
export const noteCartWrite = writes.note

/** What reads or submits a list waits for this: then the server knows every quantity that a stepper showed. */
export const cartWritesDone = writes.done
