import { topPage } from './pages'

/** How the app was opened: from the home screen or in a browser, and the query of the address that opened it. */
export function launchOptions(): { scene: string; query: Record<string, string> } {
  return {
    scene: matchMedia('(display-mode: standalone)').matches ? 'standalone' : 'browser',
    query: { ...Object.fromEntries(new URLSearchParams(location.search)), ...topPage.value?.options },
  }
}

/** The link with the app's own scheme that opened it, as the web manifest passes it on. It stays the same while the app runs. */
export const launchArgument: string = takeFromAddress('launch')

/** A page that is loaded anew must not find it again. */
function takeFromAddress(name: string): string {
  const address = new URL(location.href)
  const value = address.searchParams.get(name) ?? ''
  if (value) {
    address.searchParams.delete(name)
    history.replaceState(history.state, '', address)
  }
  return value
}
