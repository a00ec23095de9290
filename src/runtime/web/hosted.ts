import { urlOf, watchTitle } from './frame'

/** One page in the frame. What is sent to it is dropped once another has taken its place. */
export interface HostedPage {
  address(): string
  /** goes to that fragment without an entry in the history; settles when the page has seen it */
  showFragment(fragment: string): Promise<void>
  /** calls the page's global function of that name, if there is one */
  call(name: string, text: string): void
}

export interface FrameListeners {
  /** A page speaks by loading an address with the bridge's prefix; true for such an address, whose load is refused. */
  speaks(address: string, page: HostedPage): boolean
  /** A page of the app's own origin wants to load another address; true refuses the load. */
  leaving(address: string): boolean
  /**
   * Told again and again while the frame shows another origin: such a page may never finish loading. Its address is
   * known only where the page itself has told it.
   */
  elsewhere(address?: string): void
  title(text: string): void
}

/** What the app uses of a window's Navigation API. */
type Navigating = Window & { navigation?: EventTarget & { canGoBack: boolean } }
type NavigateEvent = Event & { destination: { url: string; sameDocument: boolean }; navigationType: string }

/** What "bridge.js" posts: where its page is and what it is called, and an address that it was kept from loading. */
interface Report {
  vandoro: string
  href: string
  title?: string
  refused?: string
  /** the page is leaving the frame */
  gone?: boolean
}

/** ms for which a page may take to see a new fragment */
const SEEN_AT_LATEST = 300
/** ms between two looks at a frame of another origin; a page has that long to say where it is */
const LOOK_EVERY = 500

/**
 * Hears the pages in a frame, from the moment it is inserted. Those of the app's own origin are reached directly;
 * others only when they include "bridge.js".
 */
export function hearFrame(frame: HTMLIFrameElement, listeners: FrameListeners) {
  const view = frame.contentWindow as Navigating
  let reported: { id: string; href: string; seen?: () => void } | undefined
  /** whether the page that has reported last is the one in the frame */
  let isStillThere = false

  function ownPage(shown: Document): HostedPage {
    const isPresent = () => frame.contentDocument === shown
    return {
      address: () => shown.URL,
      showFragment: (fragment) =>
        new Promise((resolve) => {
          if (!isPresent()) return resolve()
          // the page's own listeners come first
          view.addEventListener('hashchange', () => setTimeout(resolve), { once: true })
          setTimeout(resolve, SEEN_AT_LATEST)
          view.location.replace(shown.URL.split('#')[0] + fragment)
        }),
      call(name, text) {
        const callback: unknown = isPresent() && Reflect.get(view, name)
        if (typeof callback === 'function') callback(text)
      },
    }
  }

  function reportingPage(state: NonNullable<typeof reported>, origin: string): HostedPage {
    const post = (order: object) => view.postMessage({ vandoro: state.id, ...order }, origin)
    return {
      address: () => state.href,
      showFragment: (fragment) =>
        new Promise((resolve) => {
          state.seen = resolve
          setTimeout(resolve, SEEN_AT_LATEST)
          post({ fragment })
        }),
      call: (name, text) => post({ name, text }),
    }
  }

  function onNavigate(event: Event): void {
    const { destination, navigationType } = event as NavigateEvent
    const shown = frame.contentDocument
    if (!shown || event.defaultPrevented || destination.sameDocument || navigationType === 'traverse') return
    if (listeners.speaks(destination.url, ownPage(shown)) || listeners.leaving(destination.url)) event.preventDefault()
  }

  function onMessage({ source, origin, data }: MessageEvent<Partial<Report> | null>): void {
    // the word of a page that has gone comes from no window
    if (data?.gone) return void (isStillThere &&= data.vandoro !== reported?.id)
    if (source !== view || typeof data?.vandoro !== 'string' || typeof data.href !== 'string') return
    if (origin === 'null' || urlOf(data.href)?.origin !== origin) return
    if (reported?.id !== data.vandoro || new URL(reported.href).origin !== origin) reported = { id: data.vandoro, href: data.href }
    if (reported.href !== data.href) reported.seen?.()
    reported.href = data.href
    isStillThere = true
    look()
    if (typeof data.title === 'string') listeners.title(data.title)
    if (typeof data.refused === 'string') listeners.speaks(data.refused, reportingPage(reported, origin))
  }

  /** As early as can be: a page may speak before it has finished loading. */
  function listen(): void {
    if (!frame.contentDocument) return
    view.navigation?.addEventListener('navigate', onNavigate)
    view.addEventListener('pagehide', listenSoon)
    const { userAgent } = view.navigator
    if (frame.name && !userAgent.includes(frame.name))
      Object.defineProperty(view.navigator, 'userAgent', { value: `${userAgent} ${frame.name}`, configurable: true })
  }
  const listenSoon = () => void setTimeout(listen)

  function look(): void {
    if (!frame.contentDocument) listeners.elsewhere(isStillThere ? reported?.href : undefined)
  }

  /** A load does not tell whose it is: the page that has reported last is asked whether it still stands. */
  function askWhoIsThere(): void {
    isStillThere = false
    if (!reported) return look()
    view.postMessage({ vandoro: reported.id, ask: true }, new URL(reported.href).origin)
    clearInterval(watcher)
    watcher = setInterval(look, LOOK_EVERY)
  }

  listen()
  addEventListener('message', onMessage)
  let watcher = setInterval(look, LOOK_EVERY)
  return {
    /** After each finished load: what can be known of a page of the app's own origin, else nothing. */
    loaded(): { address: string; canGoBack?: boolean } | undefined {
      const shown = frame.contentDocument
      if (!shown) return void askWhoIsThere()
      listen()
      watchTitle(shown, listeners.title)
      return { address: shown.URL, canGoBack: view.navigation?.canGoBack }
    },
    end(): void {
      removeEventListener('message', onMessage)
      clearInterval(watcher)
    },
  }
}
