/**
 * Web pages inside the app stand in an `<object>`: unlike a frame it tells when a page cannot be loaded or does not let
 * itself be shown inside another.
 */

/** Only web addresses, and inside an encrypted app only encrypted ones. */
export const canBeFramed = (url: string): boolean =>
  url.startsWith('https://') || (url.startsWith('http://') && location.protocol === 'http:')

/** The page that is shown, when it is one of the app's own server; others keep theirs to themselves. */
export const visiblePage = (frame: HTMLObjectElement | null): Document | null => frame?.contentDocument ?? null

/** Calls the function with the page's title, now and whenever the page changes it. */
export function watchTitle(page: Document, changed: (title: string) => void): void {
  const tell = () => changed(page.title)
  new MutationObserver(tell).observe(page.head, { childList: true, subtree: true, characterData: true })
  tell()
}

/** A step back: of the web page, as long as it has somewhere to go, then of the app. */
export const stepBack = (): void => history.back()
