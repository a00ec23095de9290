/** Functions that run in the page. Each is sent there as text, and can use nothing outside itself. */

/** What has happened in the document since it was loaded. */
export interface Seen {
  token: string
  errors: string[]
  /** the `accept` of every picker that has opened */
  pickers: string[]
}

/** An element by its whole text, label or placeholder, or by a selector. */
export type Target = string | { selector: string }

declare global {
  var seen: Seen | undefined
}

/** Before the app: fills a new phone's storage, and starts to watch. */
export function switchOn(token: string, storage: Record<string, unknown>): void {
  if (window !== top) return
  if (sessionStorage.phone !== token) {
    sessionStorage.phone = token
    localStorage.clear()
    for (const [key, value] of Object.entries({ ...storage, _token: token })) localStorage.setItem(key, JSON.stringify(value))
  }
  const { errors, pickers } = (window.seen = { token, errors: [], pickers: [] } as Seen)
  const note = (error: Error) => errors.push(`${error}\n${error?.stack ?? ''}`)
  // the browser's note that it tells of a new size one picture later is no error of the page
  addEventListener('error', ({ error, message }) => message.startsWith('ResizeObserver loop') || note(error ?? message))
  addEventListener('unhandledrejection', ({ reason }) => note(reason))
  // errors of components are caught by the app, and logged
  const log = console.error
  console.error = (first, ...rest) => {
    if (/^(Type|Reference|Range|Syntax)Error/.test(first?.name)) note(first)
    log(first, ...rest)
  }
  // the driver cancels a picker as soon as it has opened
  addEventListener('cancel', ({ target }) => target instanceof HTMLInputElement && pickers.push(target.accept), true)
}

/** What can be read on the page on top and above it. */
export function shownText(): string {
  const places = document.querySelectorAll<HTMLElement>('.page[data-shown], #app > :not(main), #start-screen')
  return [...places]
    .filter((place) => place.checkVisibility())
    .map((place) => place.innerText)
    .join('\n')
}

/** The texts of the top page's elements one by one, as a sample's `shows` means them. */
export function shownPieces(): string[] {
  const elements = [...document.querySelectorAll('.page[data-shown] *')].filter((element) => element.checkVisibility())
  return elements.map((element) => element.textContent.replace(/\s+/g, ' ').trim())
}

/**
 * Where a finger reaches the last such element, once it stands still and nothing lies
 * over it. Nothing until then.
 */
export async function spotOf(target: Target): Promise<{ x: number; y: number } | undefined> {
  const isNamed = (element: Element) =>
    typeof target !== 'string'
      ? element.matches(target.selector)
      : [element.textContent, element.ariaLabel, element.getAttribute('placeholder')].some((text) => text?.trim() === target)
  const named = [...document.querySelectorAll('.page[data-shown] *, #app > :not(main) *, #start-screen *')].filter(isNamed)
  for (const element of named.reverse()) {
    if (!element.checkVisibility() || element.closest(':disabled')) continue
    element.scrollIntoView({ block: 'nearest' })
    const before = JSON.stringify(element.getBoundingClientRect())
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
    const box = element.getBoundingClientRect()
    const spot = { x: Math.round(box.x + box.width / 2), y: Math.round(box.y + box.height / 2) }
    const isMoving = document.getAnimations().some(({ effect, playState }) => {
      const { target } = effect as KeyframeEffect
      return playState === 'running' && target?.contains(element) && effect!.getTiming().iterations !== Infinity
    })
    if (isMoving || before !== JSON.stringify(box)) return undefined
    if (element.contains(document.elementFromPoint(spot.x, spot.y))) return spot
    element.scrollIntoView({ block: 'center' })
  }
  return undefined
}
