import { setQuery, type Page } from './pages'

/** How the app was opened: from the home screen or in a browser. */
export const launchScene = (): string => (matchMedia('(display-mode: standalone)').matches ? 'standalone' : 'browser')

/** An option of the link that opened the app, before its "#" or in the first page's query. A reload finds it in neither. */
export function takeLaunchOption(page: Page, name: string): string {
  const [outer, own] = [takeFromAddress(name), page.options[name]]
  if (own !== undefined) setQuery({ page }, { [name]: undefined })
  return own ?? outer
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
