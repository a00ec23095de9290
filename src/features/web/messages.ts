import type { HostedPage } from '@/runtime/web/hosted'
import { $apiurl } from '@/services/config/config'
import { $base64, $encodeData } from '@/services/format/encode'
import type { BridgeMessage } from '@/types/web/web.api'

const settings = import.meta.env

/** No page is served there: a load of it, followed by a message, is how a web page speaks to the app. */
export const bridgeUrlPrefix: string = settings.VITE_BRIDGE_PREFIX || 'https://bridge.vandoro.invalid/'

const trustedPrefixes: string[] = settings.VITE_TRUSTED_PAGES?.match(/[^\s,]+/g) ?? [$apiurl]

/** By origin and by whole steps of the path: "https://a.cn/shop" says nothing for "https://a.cn.evil.cn" or "/shopx". */
export function isTrusted(address: string, prefixes = trustedPrefixes): boolean {
  if (!/^https?:/.test(address)) return false
  const page = new URL(address)
  return prefixes.some((prefix) => {
    const { origin, pathname } = new URL(prefix)
    return origin === page.origin && `${page.pathname}/`.startsWith(pathname.replace(/\/?$/, '/'))
  })
}

export function readMessage(address: string): BridgeMessage | undefined {
  try {
    const message: unknown = JSON.parse($base64.decode(address.slice(bridgeUrlPrefix.length)))
    if (message && typeof message === 'object') return message
  } catch (error) {
    console.warn('a message of a web page could not be read', error)
  }
  return undefined
}

/** The fragment of the address, or the one that the page asks for, with this reply as its only one. */
export function fragmentWith(reply: object, address: string, asked?: unknown): string {
  const fragment = asked && typeof asked === 'string' ? asked.replace(/^#/, '') : (address.split('#')[1] ?? '')
  const [, path, query = ''] = /^([^?]*)\??(.*)$/s.exec(fragment)!
  const kept = query.split('&').filter((item) => item && !item.startsWith('__res_p='))
  return `#${path}?${[...kept, `__res_p=${$encodeData(reply)}`].join('&')}`
}

const IDENTIFIER = /^[A-Za-z_$][\w$]*$/

/** Makes a host's `webViewCallBack`. Only the full-screen host calls functions of the page. */
export function replier(callsFunctions: boolean) {
  let count = 0
  // a page reads its fragment a moment after it has changed: one reply at a time
  let queue = Promise.resolve()
  return function webViewCallBack(page: HostedPage, { _cbk, _hash }: BridgeMessage, res: unknown): void {
    if (_cbk && !(typeof _cbk === 'string' && IDENTIFIER.test(_cbk))) return console.warn('a callback of a web page has no proper name')
    queue = queue
      .then(() =>
        callsFunctions && _cbk?.includes('_cbk2_')
          ? page.call(_cbk, $encodeData({ res }))
          : page.showFragment(fragmentWith({ _cbk, _i: count++, res }, page.address(), _hash)),
      )
      .catch((error) => console.warn('a web page could not be answered', error))
  }
}
