/** Hands a link to the system, which opens the app that it belongs to. Fails when the browser refuses it. */
export function openOutside(link: string): void {
  const anchor = document.createElement('a')
  anchor.href = link
  anchor.rel = 'noopener'
  anchor.click()
}
