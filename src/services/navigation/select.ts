import { emitEvent, onEvent } from '@/runtime/events'
import { navigateTo, pageLink, usePage, type Actor } from '@/runtime/pages'

let lastTime = 0

/** Two waits that begin in the same millisecond get different keys. */
function selectKey(): string {
  lastTime = Math.max(Date.now(), lastTime + 1)
  return `uniSelect_${lastTime}`
}

/**
 * Opens a page and waits for the answer that it gives when it closes. Nothing comes back when the user made no
 * choice, or when the page could not be opened.
 */
export function $selectData<T = unknown>(by: Actor, url: string): Promise<T | undefined | null> {
  const key = selectKey()
  return new Promise((resolve) => {
    const off = onEvent<T>(key, (answer) => {
      off()
      resolve(answer)
    })
    void navigateTo(pageLink(url, { selectKey: key }), by)
      .catch((error: Error) => console.warn(error.message))
      .then((opened) => opened || emitEvent(key))
  })
}

/** In a page that others open for a choice: sets what they get when it closes, once, however it closes. */
export function useAnswer<T>(initial?: T): (answer: T) => void {
  const page = usePage()
  page.answer = initial
  return (answer) => (page.answer = answer)
}
