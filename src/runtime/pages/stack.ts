import { computed, ref, shallowReactive } from 'vue'
import { emitEvent } from '../events'
import { APP, isGone, type Actor } from './actor'
import { ENTRY_PAGE, parseAddress, type PageAddress } from './address'
import { beginEra, createPage, presentEra, runHooks, type Page, type PageRow, type PageView } from './page'
import { shieldTap } from './tap-shield'

/**
 * The page stack. `tabs` holds the tab pages that have been shown, `stack` the pages one over another: a tab page
 * (or the page the app was opened with) at the bottom, the visible one last.
 */
export const tabs = shallowReactive<Page[]>([])
export const stack = shallowReactive<Page[]>([])

/** How the next change of pages is drawn. */
export const motion = ref<'push' | 'back' | 'none'>('none')

let rows: Record<string, PageRow> = {}
let views: Record<string, PageView> = {}
let changed = () => {}

export function installPages(table: Record<string, PageRow>, pageViews: Record<string, PageView>, onChange: () => void): void {
  rows = table
  views = pageViews
  changed = onChange
}

export const topPage = computed(() => stack[stack.length - 1])

/** The page that an actor works on: its own, and for the app the one on top. */
export const pageOf = (by: Actor): Page | undefined => by.page ?? topPage.value

/** Every page that lives, in the order in which it is drawn. */
export const livePages = computed(() => [...tabs, ...stack.filter((page) => !tabs.includes(page))])

export const pageRow = (route: string): PageRow | undefined => (Object.hasOwn(rows, route) ? rows[route] : undefined)
export const pageView = (route: string): PageView | undefined => views[route]

/** ms for which a page counts as coming in */
const COMING_IN = 700
let lastPush: { page: Page; purpose: string; at: number } | undefined

/** What a page is opened for, whoever waits for its answer. */
const purposeOf = ({ route, options }: PageAddress) => JSON.stringify([route, { ...options, selectKey: undefined }])

function isComingIn(address: PageAddress): boolean {
  if (!lastPush || lastPush.page !== topPage.value) return false
  return performance.now() - lastPush.at < COMING_IN && lastPush.purpose === purposeOf(address)
}

/**
 * Puts a page on top; false where the same one is just coming in. Fails for a path that is no route and for a tab page.
 * Like every change of the stack it is dropped when a page that has gone asks for it.
 */
export async function navigateTo(url: string, by = APP): Promise<boolean> {
  const { row, address } = ordinaryPage('navigateTo', url)
  if (isGone(by) || isComingIn(address)) return false
  lastPush = { page: createPage(row, address), purpose: purposeOf(address), at: performance.now() }
  stack.push(lastPush.page)
  settle([], 'push')
  return true
}

/** Puts a page in the place of the asking one; for the app, of the one on top. */
export async function redirectTo(url: string, by = APP): Promise<void> {
  const { row, address } = ordinaryPage('redirectTo', url)
  if (isGone(by)) return
  const gone = stack.splice(by.page && !by.page.row.tab ? stack.indexOf(by.page) : -1, 1, createPage(row, address))
  settle(
    gone.filter((page) => !tabs.includes(page)),
    'none',
  )
}

/** Closes the pages on top; the last one stays. */
export function navigateBack(delta = 1, by = APP): void {
  const count = Math.min(delta, stack.length - 1)
  if (count > 0 && !isGone(by)) settle(stack.splice(-count), 'back')
}

/** Takes a page out from under the ones that cover it. */
export function closeCovered(page: Page): void {
  const index = stack.indexOf(page)
  if (index >= 0 && page !== topPage.value && !page.row.tab) settle(stack.splice(index, 1), motion.value)
}

/** Shows a tab page and closes every page above the tabs. Fails for any other page. */
export async function switchTab(url: string, by = APP): Promise<void> {
  const { route } = parseAddress(url)
  const row = pageRow(route)
  if (!row?.tab) throw new Error(`switchTab:fail "${url}" is no tab page`)
  if (isGone(by)) return
  const gone = stack.filter((page) => !tabs.includes(page))
  stack.splice(0, stack.length, tabPage(row, { route, options: {} }))
  settle(gone, 'none')
}

/** Closes every page, the tabs too, and opens one. */
export async function reLaunch(url: string, by = APP): Promise<void> {
  const address = parseAddress(url)
  const row = pageRow(address.route)
  if (!row) throw new Error(`reLaunch:fail "${url}" is no page`)
  if (isGone(by)) return
  const gone = livePages.value
  tabs.splice(0)
  stack.splice(0, stack.length, row.tab ? tabPage(row, address) : createPage(row, address))
  settle(gone, 'none')
}

/**
 * Changes the query of the asking page, and so what a reload opens; `undefined` drops an option. The page is not loaded
 * again, and options that it has read before stay as they were.
 */
export function setQuery(by: Actor, changes: Record<string, string | number | undefined>): void {
  const page = pageOf(by)
  if (!page || page.gone) return
  const options = { ...page.options }
  for (const [name, value] of Object.entries(changes)) {
    if (value === undefined) delete options[name]
    else options[name] = String(value)
  }
  page.options = options
  changed()
}

/** Ends the pages that stood for a user who has left. */
export function dismissPages(): void {
  beginEra()
  replacePages(successorOf)
}

/** Sets up anew what the tabs show of a user who is signed in no longer. What he has opened or begun stands. */
export function renewTabs(): void {
  replacePages((page) => [page.row.tab && !page.overlays.length ? anew(page) : page])
}

function replacePages(successors: (page: Page) => Page[]): void {
  const before = livePages.value
  const standing = stack.flatMap(successors)
  tabs.splice(0, tabs.length, ...standing.filter(({ row }) => row.tab))
  if (!standing.length) {
    const home = parseAddress(ENTRY_PAGE)
    standing.push(tabPage(pageRow(home.route)!, home))
  }
  stack.splice(0, stack.length, ...standing)
  settle(
    before.filter((page) => !standing.includes(page)),
    'none',
  )
}

function successorOf(page: Page): Page[] {
  const { row, options } = page
  if (row.userChange === 'stays') return [Object.assign(page, { era: presentEra() })]
  return row.tab || (row.userChange === 'anew' && !options.selectKey) ? [anew(page)] : []
}

const anew = ({ row, route, options }: Page): Page =>
  Object.assign(createPage(row, { route, options: row.tab ? {} : options }), { waits: true })

function ordinaryPage(call: string, url: string): { row: PageRow; address: PageAddress } {
  const address = parseAddress(url)
  const row = pageRow(address.route)
  if (!row) throw new Error(`${call}:fail "${url}" is no page`)
  if (row.tab) throw new Error(`${call}:fail "${url}" is a tab page`)
  return { row, address }
}

function tabPage(row: PageRow, address: PageAddress): Page {
  const open = tabs.find((page) => page.route === address.route)
  if (open) return open
  const page = createPage(row, address)
  tabs.push(page)
  return tabs[tabs.length - 1]!
}

/** Tells the pages what a change of the stack means for them: the ones gone, the one covered, the one on top. */
function settle(gone: Page[], how: typeof motion.value): void {
  motion.value = how
  const top = topPage.value
  if (top) top.waits = false
  shieldTap()
  for (const page of livePages.value) if (page !== top) setShown(page, false)
  for (const page of gone.reverse()) unload(page)
  if (top && document.visibilityState === 'visible') setShown(top, true)
  changed()
}

function setShown(page: Page, shown: boolean): void {
  if (page.shown === shown) return
  page.shown = shown
  runHooks(shown ? page.hooks.show : page.hooks.hide)
}

function unload(page: Page): void {
  setShown(page, false)
  page.gone = true
  runHooks(page.hooks.unload)
  if (page.options.selectKey) emitEvent(page.options.selectKey, page.answer)
}

document.addEventListener('visibilitychange', () => {
  if (topPage.value) setShown(topPage.value, document.visibilityState === 'visible')
})
