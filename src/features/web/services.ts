import type { PageActions } from '@/services/actions/page-actions'

const modules = import.meta.glob<Record<string, unknown>>(['../../services/**/*.ts', '!**/*.test.ts'], { eager: true })
const services = Object.fromEntries(Object.values(modules).flatMap((exported) => Object.entries(exported)))

/** Web pages count on these to end the overlay that they have opened. */
const TOASTS = ['$toast', '$errtoast', '$showToast']

/** A "$" service by its name, for a trusted web page; it acts in the name of the host. Load this only when one calls. */
export function serviceOf(host: PageActions, name: string): unknown {
  if (!name.startsWith('$')) return undefined
  if (TOASTS.includes(name)) host.$done()
  return host[name as keyof PageActions] ?? services[name]
}
