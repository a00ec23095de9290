import { isOutlived } from '@/runtime/pages'
import {
  ENTRY_PAGE,
  navigateBack,
  navigateTo,
  pageScrollTo,
  redirectTo,
  runHooks,
  stack,
  switchTab,
  topPage,
  type Page,
} from '@/runtime/pages'

/** Opens an app page, whichever way it opens: pushed, or as a tab. A path that is no page opens nothing. */
export async function openPage(url: string): Promise<void> {
  await navigateTo(url).catch(() => switchTab(url).catch(() => console.warn(`no page "${url}"`)))
}

export function $redirectTo(url: string): void {
  redirectTo(url).catch((error: Error) => console.warn(error.message))
}

/** Goes back one page, then runs the function. The only page gives way to the home tab instead. */
export function $back(afterwards?: () => void): void {
  if (isOutlived()) return
  if (stack.length > 1) {
    navigateBack()
    afterwards?.()
  } else void switchTab(ENTRY_PAGE)
}

export const $getCurrentPage = (): Page | undefined => topPage.value

/** The route on top, without a leading "/" and without its query. */
export const $getCurrentFullPath = (): string => topPage.value?.route ?? '/'

const queryOf = ({ options }: Page) =>
  Object.entries(options)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    .join('&')

export const $getFullPath = (): string => (topPage.value ? `${topPage.value.route}?${queryOf(topPage.value)}` : '/')

/** The page on top as a link that opens it again. */
export function $getCurrentPath(): string {
  const page = topPage.value
  if (!page) return '/pages/home/index'
  const query = queryOf(page)
  return `/${page.route}${query && `?${query}`}`
}

/** Runs the load handlers of the page on top again. */
export function $refresh(): void {
  if (topPage.value) runHooks(topPage.value.hooks.load)
}

/** Shows the top of the page, at once. */
export const $toTop = (): void => pageScrollTo({ scrollTop: 0, duration: 0 })
