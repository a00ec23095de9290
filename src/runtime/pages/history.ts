import { nextTick, watch } from 'vue'
import { afterDrawing } from '../drawing'
import { isTapRecent } from '../gesture'
import { pageLink, parseAddress } from './address'
import { requestBack } from './back'
import { earlier, isForAnswer, openAlone, outlivesUser } from './earlier'
import { pagesOwner, presentEra, type Page } from './page'
import { motion, navigateTo, pageRow, stack, switchTab, topPage } from './stack'

/**
 * Keeps the browser's address and history in step with the page stack. The stack is the truth: after each change
 * the history gets as many entries as there are pages (one more while a sheet is open, so that the back button finds
 * something to close), and a step back or forward of the browser becomes one of the stack.
 *
 * Forward only undoes the user's own steps back. A browser keeps the entries of closed sheets, and of pages that the app
 * has closed or replaced, such as one that is paid: a step onto them opens nothing, and is taken back.
 *
 * The browser's own back button passes over entries that were added without a recent tap, and over the page below them.
 * So whatever opens by itself (a code that is read at last, a notice) takes over the entry ahead, which an earlier tap has
 * made, else shares the one of the page below it until the user opens something.
 */
interface EntryState {
  position: number
  /** the addresses of the pages below this entry's */
  below?: string[]
  furthest?: number
  owner?: number
}

/** where the bottom page stands in the browser's history, and where the browser is */
const base = () => earlier.length
let position = 0
/** the last entry that a tap has made */
let tapped = 0
/** the last entry that may be opened */
let furthest = 0
/** the stack as it was followed last */
let followed: Page[] = []
/** The document is being loaded anew: Chromium would give that up for an entry that is added meanwhile. */
let reloading = false
let syncing = false
let lastSync = Promise.resolve()
let arrived: (() => void) | undefined

const entryState = () => history.state as EntryState | null
const entryPosition = () => entryState()?.position
const shownAddress = () => location.hash.slice(1)

/** Opens the page that the address names, else the entry page, and starts to listen. */
export async function startHistory(entry: string): Promise<void> {
  // without a number it would look like an address that has just been typed, when the app comes back to it
  if (entryPosition() === undefined) write('replaceState', { position: 0 })
  position = entryPosition() ?? 0
  furthest = entryState()?.furthest ?? position
  tapped = Math.max(position, furthest)
  pagesOwner.value = entryState()?.owner ?? 0
  window.addEventListener('popstate', onPopState)
  // any other navigation may end in a download, in another app or in nothing, and the browser does not tell
  window.navigation?.addEventListener('navigate', ({ navigationType, signal }) => {
    if (navigationType !== 'reload') return
    reloading = true
    signal.addEventListener('abort', stay)
  })
  // what lies ahead after a return to the app may be another site
  window.addEventListener('pagehide', () => (tapped = position))
  // who only fills in the first page opens nothing, but something may open over it later
  window.addEventListener('click', ({ isTrusted }) => isTrusted && !tapped && afterDrawing(syncHistory))
  const address = position > furthest ? await leaveSheetEntry() : shownAddress()
  earlier.push(...(entryState()?.below ?? []))
  await openAlone(pageRow(parseAddress(address).route) ? address : entry)
  watch([() => topPage.value?.overlays.length, pagesOwner], syncHistory)
  watch(presentEra, forgetHistory)
}

/**
 * The app starts on a sheet's entry: goes to its page's, and answers the address to open. At a reload the sheet's is the
 * newest; after a jump through the history it may be that of a page which has long been replaced.
 */
async function leaveSheetEntry(): Promise<string> {
  const ofSheet = shownAddress()
  await travel(furthest - position)
  // a reload that comes while a sheet opens puts the sheet's entry in the place of the page's
  if (position < furthest && (await go(1))) position = furthest
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return load?.type === 'back_forward' ? shownAddress() : ofSheet
}

/** Neither back nor forward leads to a page of a user who has left. */
function forgetHistory(): void {
  earlier.splice(0, earlier.length, ...earlier.filter(outlivesUser))
  furthest = pagePosition()
  void syncHistory()
}

function stay(): void {
  reloading = false
  void syncHistory()
}

/** Several changes at once, such as two steps back or a sheet that closes, are one for the browser. */
export function syncHistory(): Promise<void> {
  if (!syncing) lastSync = nextTick(followStack)
  syncing = true
  return lastSync
}

/** ms until a browser that refused an entry is asked again */
const ASK_AGAIN = 1000
let askingAgain: ReturnType<typeof setTimeout> | undefined

async function followStack(): Promise<void> {
  clearTimeout(askingAgain)
  if (reloading) return void (syncing = false)
  // a page that has changed its query just before it is covered
  const covered = position < wantedPosition() && stack[position - base()]
  if (covered && addressOf(covered) !== shownAddress()) writeEntry('replaceState', position, covered)
  await leaveWebSteps()
  let isInStep
  // a page may close by itself at the very moment
  do isInStep = await fitEntries()
  while (position > wantedPosition())
  // the first page has no entry below it to share: one is kept ahead for what will open by itself
  if (!tapped && isTapRecent() && addEntry()) isInStep = await fitEntries()
  if (followed.some((page) => page.gone && !page.steppedBack)) furthest = pagePosition()
  followed = [...stack]
  isInStep &&= writeEntry('replaceState', position, topPage.value)
  if (!isInStep) askingAgain = setTimeout(syncHistory, ASK_AGAIN)
  syncing = false
}

/** Whatever comes in the place of a web page that has closed, such as the sheet below it, gets an entry without its steps. */
async function leaveWebSteps(): Promise<void> {
  const wanted = wantedPosition()
  const index = followed.findIndex(({ gone, hasWebSteps }) => gone && hasWebSteps)
  const at = base() + index
  if (index >= 0 && at > 0 && at <= Math.min(position, wanted)) await travel(at - 1 - position)
}

/** Gives the history as many entries as are wanted, or may be had without a tap; false when the browser refuses one. */
async function fitEntries(): Promise<boolean> {
  while (position !== wantedPosition()) {
    if (position > wantedPosition()) await travel(wantedPosition() - position)
    else if (isTapRecent() || !(position || tapped)) {
      if (!addEntry()) return false
    } else if (position < tapped) await takeOverNext()
    else break
  }
  return true
}

function addEntry(): boolean {
  const added = writeEntry('pushState', position + 1, pageAt(position + 1))
  if (added) position++
  if (added && isTapRecent()) tapped = position
  return added
}

async function takeOverNext(): Promise<void> {
  const before = position
  await go(1)
  position = entryPosition() ?? before
  if (position <= before) tapped = before
  furthest = Math.min(furthest, position)
  writeEntry('replaceState', position, pageAt(position))
}

/** Leads back to the first entry, so that a fresh start of the app has none of its pages behind it. */
export async function rewindHistory(entry: string): Promise<void> {
  // a step that is still under way would be taken twice, and lead out of the app
  while (syncing) await lastSync
  syncing = true
  lastSync = new Promise(() => {})
  if (position > 0) await travel(-position)
  write('replaceState', null, `#${entry}`)
}

/** A browser forgets entries beyond some fifty, and could not go back to the first. Deeper pages share the last one. */
const MOST_ENTRIES = 30

const wantedPosition = () => pagePosition() + (topPage.value?.overlays.length ? 1 : 0)

/** The entry of the page on top. */
function pagePosition(): number {
  // a tab is where the app begins: a step back from it leaves
  if (stack[0]?.row.tab) earlier.length = 0
  return base() + Math.min(MOST_ENTRIES, stack.length - 1)
}

const pageAt = (at: number): Page | undefined => (at - base() < MOST_ENTRIES && stack[at - base()]) || topPage.value

type Writing = 'pushState' | 'replaceState'

function writeEntry(how: Writing, at: number, page?: Page): boolean {
  if (!page) return true
  const below = [...earlier, ...stack.slice(0, Math.min(MOST_ENTRIES, stack.indexOf(page))).map(addressOf)]
  if (at > pagePosition()) furthest = pagePosition()
  else if (how === 'pushState' || at > furthest) furthest = at
  return write(how, { position: at, below, furthest, owner: pagesOwner.value }, `#${addressOf(page)}`)
}

/** False when the browser refuses, as it does for a while after many entries: WebKit throws, Chromium does nothing. */
function write(how: Writing, state: EntryState | null, address?: string): boolean {
  try {
    history[how](state, '', address)
    return entryPosition() === state?.position
  } catch {
    return false
  }
}

const addressOf = (page: Page) => pageLink(`/${page.route}`, page.options)

const MOST_SILENT_STEPS = 20
/** ms */
const SILENT_AFTER = 500

/**
 * Moves the browser back and waits until it has arrived. What the user did in a web page inside the app has entries of
 * its own, which pass without a word: then it takes further steps.
 */
async function travel(steps: number): Promise<void> {
  position += steps
  for (let i = 0; i < MOST_SILENT_STEPS; i++) {
    const left = position - (entryPosition() ?? position)
    if (left >= 0 || !(await go(left))) break
  }
  // a step of the user's may have come at the same time; a wrong count would later lead out of the app
  position = Math.min(position, entryPosition() ?? position)
}

/**
 * Ends when the browser tells that it has moved; one that stays with the same page never does. Where it can be sent to
 * the very entry, it is: a slow step that is taken twice would lead out of the app. False when there is no such entry, as
 * after a reload that came while one was being added; the present one then takes its number.
 */
async function go(steps: number): Promise<boolean> {
  const entries = window.navigation as Navigation | undefined
  const at = entries?.currentEntry?.index ?? -1
  // Chromium loses count when a reload and a step back meet
  const isCounted = at >= 0
  const entry = isCounted ? entries!.entries()[at + steps] : undefined
  if (isCounted && !entry) return false
  return new Promise((resolve) => {
    const timer = entry ? undefined : setTimeout(() => end(), SILENT_AFTER)
    const end = (arrived = (error?: Error) => {
      clearTimeout(timer)
      if (arrived === end) arrived = undefined
      resolve(error?.name !== 'InvalidStateError')
    })
    if (!entry) return history.go(steps)
    const { committed, finished } = entries!.traverseTo(entry.key)
    Promise.all([committed, finished]).catch(end)
  })
}

function onPopState(event: PopStateEvent): void {
  const to = entryPosition()
  // an address that is typed while the app itself moves is no arrival: it has no number yet
  if (arrived && to !== undefined) return arrived()
  const from = position
  position = to ?? from + 1
  tapped = to === undefined ? position : Math.max(tapped, to)
  if (to === undefined) {
    // the way back from an entry is counted by its number
    write('replaceState', { position })
    void openAgain(navigateOrSwitch)
  } else if (to > from) void (to > furthest ? syncHistory() : openAgain(navigateForward))
  else {
    // one step may pass several entries: those of pickers that give way
    for (let i = to; i < from && wantedPosition() > to; i++) if (!requestBack()) break
    // a phone that slides its pages itself needs no second slide
    if ((event as PopStateEvent & { hasUAVisualTransition?: boolean }).hasUAVisualTransition) motion.value = 'none'
    void syncHistory()
  }
}

/** An address typed by hand, or a step forward. */
async function openAgain(open: (url: string) => Promise<unknown>): Promise<void> {
  await open(shownAddress()).catch(() => {})
  await syncHistory()
}

async function navigateForward(url: string): Promise<void> {
  if (!isForAnswer(url)) await navigateTo(url)
}

const navigateOrSwitch = (url: string) => navigateTo(url).catch(() => switchTab(url))
