import { getCurrentScope, hasInjectionContext, inject, onScopeDispose } from 'vue'
import { PAGE, type Page } from '@/runtime/pages'
import { $getCurrentFullPath } from './navigation'

interface Registration {
  id: number
  run: () => void
  /** the route that was on top; the function runs only while it is again */
  route: string
}

interface Period {
  timer: ReturnType<typeof setInterval>
  registrations: Registration[]
}

const periods = new Map<number, Period>()
let lastId = 0

/**
 * Runs a function again and again, but only while the page that asked for it is on top. All functions of one period
 * share one timer. Ends with `$clearInterval`, or with the component whose setup asked for it. `asking` names the page
 * where it may not be on top at this moment.
 */
export function $setInterval(run: () => void, ms: number, _label?: string, asking?: Page): number {
  let period = periods.get(ms)
  if (!period) periods.set(ms, (period = { timer: setInterval(() => tick(ms), ms), registrations: [] }))
  const id = ++lastId
  const page = asking ?? (hasInjectionContext() ? inject(PAGE, undefined) : undefined)
  period.registrations.push({ id, run, route: page?.route ?? $getCurrentFullPath() })
  if (getCurrentScope()) onScopeDispose(() => $clearInterval(id))
  return id
}

export function $clearInterval(id: number | null | undefined): void {
  for (const [ms, period] of periods) {
    const index = period.registrations.findIndex((registration) => registration.id === id)
    if (index < 0) continue
    period.registrations.splice(index, 1)
    if (!period.registrations.length) {
      clearInterval(period.timer)
      periods.delete(ms)
    }
  }
}

function tick(ms: number): void {
  const route = $getCurrentFullPath()
  for (const registration of [...(periods.get(ms)?.registrations ?? [])]) {
    // one that an earlier function of this tick has cleared runs no more
    if (registration.route !== route || !periods.get(ms)?.registrations.includes(registration)) continue
    try {
      registration.run()
    } catch (error) {
      console.error('a periodic function failed', error)
    }
  }
}
