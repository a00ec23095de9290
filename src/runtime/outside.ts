/** Hands a link to the system, which opens the app that it belongs to. Fails when the browser refuses it. */
export function openOutside(link: string): void {
  const anchor = document.createElement('a')
  anchor.href = link
  anchor.rel = 'noopener'
  anchor.click()
}

/** Opens a web address in a browser window of its own. Only web addresses: any other could run code in the app. */
export function openBrowser(url: string): void {
  if (/^https?:\/\//i.test(url)) window.open(url, '_blank', 'noopener')
}
