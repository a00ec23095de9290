/**
 * Lets a web page inside the Vandoro app talk to it. Include it before the page's own scripts:
 *
 *     <script src="https://APP/bridge.js"></script>
 *
 * The page then starts a load of the bridge prefix followed by the Base64 of a JSON message, or, which works in every
 * browser, calls `VandoroBridge.send({ action: 'scan', _cbk: 'scanned' })`. The answer comes as "__res_p" in the page's
 * fragment. `data-app` names the app's origin where this file is served from another; `data-prefix` another prefix.
 */
;(() => {
  if (parent === window) return
  const { src, dataset } = document.currentScript
  const app = dataset.app || new URL(src).origin
  const prefix = dataset.prefix || 'https://bridge.vandoro.invalid/'
  // answers that were meant for the page before this one carry another id
  const id = crypto.getRandomValues(new Uint32Array(2)).join('-')

  const report = (refused) => parent.postMessage({ vandoro: id, href: location.href, title: document.title, refused }, app)

  function refuse(event, address) {
    if (event.defaultPrevented || !address?.startsWith(prefix)) return
    event.preventDefault()
    report(address)
  }
  window.navigation?.addEventListener('navigate', (event) => refuse(event, event.destination.url))
  addEventListener('click', (event) => refuse(event, event.target.closest?.('a')?.href))

  addEventListener('message', ({ source, origin, data }) => {
    if (source !== parent || origin !== app || data?.vandoro !== id) return
    if (data.ask) report()
    else if (data.fragment) location.replace(location.href.split('#')[0] + data.fragment)
    else if (typeof window[data.name] === 'function') window[data.name](data.text)
  })
  addEventListener('hashchange', () => setTimeout(report))
  // the app shows its bar over every page that has not said where it is
  report()
  addEventListener('pageshow', () => report())
  addEventListener('pagehide', () => parent.postMessage({ vandoro: id, gone: true }, app))
  addEventListener('DOMContentLoaded', () => {
    new MutationObserver(() => report()).observe(document.head, { childList: true, subtree: true, characterData: true })
    report()
  })

  if (window.name.startsWith('VANDR/') && !navigator.userAgent.includes('VANDR/'))
    Object.defineProperty(navigator, 'userAgent', { value: `${navigator.userAgent} ${window.name}`, configurable: true })

  window.VandoroBridge = {
    send(message) {
      const bytes = new TextEncoder().encode(JSON.stringify(message))
      report(prefix + btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')))
    },
  }
})()
