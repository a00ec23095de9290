import { ref, shallowReactive, type Component } from 'vue'
import type { PageAddress } from './address'

/** A route: what frames a page before its code is there. */
export interface PageRow {
  title?: string
  /** a pull at the top refreshes the page */
  refresh?: boolean
  /** the page draws its own title bar */
  ownBar?: boolean
  /** one of the five pages of the tab bar */
  tab?: boolean
  /** stands before the user is known, and follows the store; all others are set up when user and zone have come */
  early?: boolean
  /** does more than answer its opener: it stays at a reload, where a mere picker gives way */
  ownWork?: boolean
  /** when its user leaves, a page closes, unless it is set up `anew` as the tabs are, or `stays` and follows by itself */
  userChange?: 'anew' | 'stays'
  /** title bar colours; the brand's green with white text unless set */
  bar?: BarColors
  /** the page's background */
  background?: string
}

export interface BarColors {
  background: string
  text: 'black' | 'white'
}

export type PageView = () => Promise<{ default: Component }>

export interface ScrollEvent {
  scrollTop: number
}

interface PageHooks {
  load: Set<() => void>
  show: Set<() => void>
  hide: Set<() => void>
  unload: Set<() => void>
  refresh: Set<() => unknown>
  bottom: Set<() => void>
  scroll: Set<(event: ScrollEvent) => void>
  back: Set<() => boolean | void>
  share: Set<() => unknown>
}

/** One open page. Several pages of one route can be open at once. */
export interface Page extends PageAddress {
  readonly id: number
  readonly row: PageRow
  readonly hooks: PageHooks
  /** components that services find through their page, by reference name */
  readonly held: Map<string, object[]>
  /** what is open above the page's content, the last one on top; each entry closes one */
  readonly overlays: (() => void)[]
  /** where that is drawn: above the page's title bar and tab bar, and moving with the page */
  readonly layer: HTMLElement
  /** what the page hands back to its opener when it closes */
  answer: unknown
  title: string
  bar: BarColors
  /** on top, with the app in front */
  shown: boolean
  /** closed for good */
  gone: boolean
  /** see `presentEra` */
  era: number
  /** is set up only when it comes on top */
  waits: boolean
  /** closed by the user's step back, which a step forward undoes */
  steppedBack: boolean
  /** shows a web page: what is opened in that adds steps to this page's entry in the history, and nobody sees them pass */
  hasWebSteps?: boolean
  refreshing: boolean
  scroller: HTMLElement | null
  scrollTop: number
  /** its list asks for more while the end is still this far below the screen, px */
  bottomDistance: number
}

export const DEFAULT_TITLE = 'Vandoro'
export const DEFAULT_BAR: BarColors = { background: '#10bc56', text: 'white' }

let lastId = 0
const era = ref(0)

/** Counts the users who have left. A page of an earlier era stood for one of them. */
export const presentEra = (): number => era.value
export const beginEra = (): void => void era.value++

/** The id of the account that the pages stand for, 0 for a visitor. The browser's history keeps it over a reload. */
export const pagesOwner = ref(0)

export function createPage(row: PageRow, address: PageAddress): Page {
  return shallowReactive<Page>({
    ...address,
    id: ++lastId,
    row,
    hooks: {
      load: new Set(),
      show: new Set(),
      hide: new Set(),
      unload: new Set(),
      refresh: new Set(),
      bottom: new Set(),
      scroll: new Set(),
      back: new Set(),
      share: new Set(),
    },
    held: new Map(),
    overlays: shallowReactive([]),
    layer: document.createElement('div'),
    answer: undefined,
    title: row.title ?? DEFAULT_TITLE,
    bar: row.bar ?? DEFAULT_BAR,
    shown: false,
    gone: false,
    era: era.value,
    waits: false,
    steppedBack: false,
    refreshing: false,
    scroller: null,
    scrollTop: 0,
    bottomDistance: 400,
  })
}

let reportError = (error: unknown) => console.error('page hook failed', error)

export const onHookError = (report: (error: unknown) => void): void => void (reportError = report)

/** Runs every hook, whatever one of them throws. */
export function runHooks<A extends unknown[]>(hooks: Set<(...args: A) => unknown>, ...args: A): unknown[] {
  return [...hooks].map((hook) => {
    try {
      const result = hook(...args)
      return result instanceof Promise ? result.catch(reportError) : result
    } catch (error) {
      reportError(error)
      return undefined
    }
  })
}
