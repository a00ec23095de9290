/** Hands a link to the system, which opens the app that it belongs to. Fails for one that the browser would run itself. */
export function openOutside(link: string): void {
  if (!/^(?!(?:javascript|data|vbscript|blob|file):)[a-z][\w+.-]*:/i.test(link)) throw new Error(`openURL:fail ${link}`)
  const anchor = document.createElement('a')
  anchor.href = link
  anchor.rel = 'noopener'
  anchor.click()
}

const APPEARANCE_TIME = 2000

/** The same, and tells whether an app came to the front: that is all a browser knows of what is installed. */
export async function openOutsideApp(link: string): Promise<boolean> {
  openOutside(link)
  return new Promise((resolve) => {
    const settle = (appeared: boolean) => {
      clearTimeout(timer)
      window.removeEventListener('blur', appear)
      resolve(appeared)
    }
    const appear = () => settle(true)
    const timer = setTimeout(settle, APPEARANCE_TIME, false)
    window.addEventListener('blur', appear)
  })
}

/** Opens a web address in a browser window of its own. Only web addresses: any other could run code in the app. */
export function openBrowser(url: string): void {
  if (/^https?:\/\//i.test(url)) window.open(url, '_blank', 'noopener')
}
