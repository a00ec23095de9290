import { encodePart } from '@/runtime/address-part'
import {
  closeCovered,
  ENTRY_PAGE,
  isGone,
  leaveOnlyPage,
  pageOf,
  type Actor,
  navigateBack,
  navigateTo,
  pageRow,
  pageScrollTo,
  parseAddress,
  redirectTo,
  runHooks,
  stack,
  switchTab,
  topPage,
  type Page,
} from '@/runtime/pages'

/** Opens an app page, pushed or as a tab, and at once: the asking page may close next. A path that is no page opens nothing. */
export async function openPage(by: Actor, url: string): Promise<void> {
  const open = pageRow(parseAddress(url).route)?.tab ? switchTab : navigateTo
  await open(url, by).catch(() => console.warn(`no page "${url}"`))
}

export function $redirectTo(by: Actor, url: string): void {
  redirectTo(url, by).catch((error: Error) => console.warn(error.message))
}

/** Closes the page, also from under another, then runs the function. The only page gives way to an earlier one, or the home tab. */
export function $back(by: Actor, afterwards?: () => void): void {
  if (isGone(by)) return
  if (by.page && by.page !== topPage.value) closeCovered(by.page)
  else if (stack.length > 1) navigateBack()
  else return leaveOnlyPage(ENTRY_PAGE)
  afterwards?.()
}

export const $getCurrentPage = (): Page | undefined => topPage.value

/** The route on top, without a leading "/" and without its query. */
export const $getCurrentFullPath = (): string => topPage.value?.route ?? '/'

const queryOf = ({ options }: Page) =>
  Object.entries(options)
    .map(([key, value]) => `${key}=${encodePart(value)}`)
    .join('&')

export const $getFullPath = (): string => (topPage.value ? `${topPage.value.route}?${queryOf(topPage.value)}` : '/')

/** The page on top as a link that opens it again. */
export function $getCurrentPath(): string {
  const page = topPage.value
  if (!page) return '/pages/home/index'
  const query = queryOf(page)
  return `/${page.route}${query && `?${query}`}`
}

/** Runs the page's load handlers again. */
export function $refresh(by: Actor): void {
  const page = pageOf(by)
  if (page) runHooks(page.hooks.load)
}

/** Shows the top of the page, at once. */
export const $toTop = (by: Actor): void => pageScrollTo(by, { scrollTop: 0, duration: 0 })
