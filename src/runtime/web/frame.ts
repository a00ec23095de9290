/** Nothing for a text that is no address. */
export function urlOf(text: string): URL | undefined {
  try {
    return new URL(text)
  } catch {
    return undefined
  }
}

/** Only web addresses, and inside an encrypted app only encrypted ones. */
export const canBeFramed = (url: string): boolean =>
  !!urlOf(url) && (url.startsWith('https://') || (url.startsWith('http://') && location.protocol === 'http:'))

/** All that a web page needs, but for taking the place of the app. It keeps its own origin, and so its cookies. */
export const SANDBOX = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-modals',
  'allow-downloads',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-top-navigation-to-custom-protocols',
].join(' ')

/**
 * A frame does not tell why it keeps its page to itself. For an address of the app's own origin there are two reasons:
 * it has led on to another site, or it could not be shown.
 */
export async function hasFailed(address: string): Promise<boolean> {
  if (new URL(address).origin !== location.origin) return false
  const reply = await fetch(address, { method: 'HEAD', redirect: 'manual' }).catch(() => null)
  return reply?.type !== 'opaqueredirect'
}

/** Calls the function with the page's title, now and whenever the page changes it. */
export function watchTitle(page: Document, changed: (title: string) => void): void {
  const tell = () => changed(page.title)
  if (page.head) new MutationObserver(tell).observe(page.head, { childList: true, subtree: true, characterData: true })
  tell()
}

/** A step back: of the web page, as long as it has somewhere to go, then of the app. */
export const stepBack = (): void => history.back()
