import { $monitor } from '@/services/monitor'

/** Where every uncaught error of a component ends: in the log and, with its place, in the analytics. */
export function routeError(error: unknown): void {
  console.error(error)
  const { message, stack } = error instanceof Error ? error : { message: String(error), stack: '' }
  $monitor({ event: 'jserror', message, stack }).catch((failure) => console.error('an error could not be reported', failure))
}

/** Logs an error that belongs to no component. */
export const $throw = (error: unknown): void => console.error(error)
