import { ENTRY_PAGE, navigateTo, pageLink, redirectTo, type Actor } from '@/runtime/pages'
import { onUserLeft } from '@/services/api/account'
import { $callapi } from '@/services/api/api'
import { $apiurl, DEFAULT_APIURL, isOwnServer, REGIONAL_WEB_HOST } from '@/services/config/config'
import { $base64 } from '@/services/format/encode'
import { $selectData } from './select'

/** Links of the old mall carry their query behind "#". */
function mallLink(text: string): string {
  let link = text.replace('/#', '/?')
  if (!link.includes('?')) link += '?'
  link = link.replace('#', '&')
  return `/pages/mall/index${link.slice(link.indexOf('?'))}`.replace('?&', '?').replace('&&', '&')
}

const hasDigit = (text: string) => /\d/.test(text)
const digits = (text: string) => text.replace(/\D/g, '')
const isPage = (text: string) => text.includes('/pages/')
// other hosts have news of their own
const isNews = (text: string) => text.includes('/news/') && !text.includes('/pages/news/') && !/^https?:\/\//.test(text)
const isCoupon = (text: string) => !isPage(text) && text.includes('/me/coupon/') && !text.includes('promotion')

/** Each rule works on what the rules before it left. */
const rules: [test: (text: string) => boolean, becomes: (text: string) => string][] = [
  [(t) => t.startsWith('/mall/'), mallLink],
  [(t) => t.indexOf('B.gotoBigUser') > 0, () => '/shop/?topclassifyid=100'],
  [(t) => t.includes('/me/bigorder/'), () => '/pages/me/order/biglist'],
  [(t) => !isPage(t) && t.includes('/me/order/') && hasDigit(t), (t) => `/pages/me/order/detail?id=${digits(t)}`],
  [(t) => isNews(t) && hasDigit(t), (t) => `/pages/news/detail?id=${digits(t)}`],
  [isNews, () => '/pages/news/list'],
  [(t) => t.includes('login.html') && !t.includes('/xadmin/'), () => '/pages/other/login'],
  [(t) => t.includes('me/shopcart.html'), () => '/pages/mall/shopcart'],
  [(t) => isCoupon(t) && hasDigit(t), (t) => `/pages/me/coupon/usercoupondetail?id=${digits(t)}`],
  [isCoupon, () => '/pages/me/coupon/list'],
  [(t) => !isPage(t) && t.includes('/couponpromotion/') && hasDigit(t), (t) => `/pages/me/coupon/couponpromotedetail?id=${digits(t)}`],
  [(t) => t.includes('level.html'), () => '/pages/me/vip'],
  [(t) => t.includes('helps.html'), () => '/pages/other/help'],
  [(t) => t.includes('/seckill/'), () => '/pages/mall/seckill'],
  [(t) => t.includes('/workorder/0/edit/'), () => '/pages/me/workorder/create'],
  [(t) => t.includes('/me/money/'), () => '/pages/me/wallet'],
  [(t) => t === '/me/', () => '/pages/home/me'],
  [(t) => t === '/', () => '/pages/home/home'],
]

const LOCAL_SERVER = /^http:\/\/(?:172\.16\.|127\.0\.)[^/]*/

function withoutOwnHost(text: string): string {
  for (const server of [DEFAULT_APIURL, $apiurl]) {
    if (text === server || text.startsWith(`${server}/`)) return text.slice(server.length) || '/'
  }
  return text.replace(LOCAL_SERVER, '')
}

/** Turns an address of the marketplace's web site into the client's own page; any other text stays. */
export function $swtichWebUrl(address: string): string {
  if (isRegional(address)) return address
  return rules.reduce((text, [test, becomes]) => (test(text) ? becomes(text) : text), withoutOwnHost(address))
}

/**
 * The page that an address of this very app names behind its "#", and home for one that names none. The server's root
 * leads into the app too.
 */
export function ownPageOf(link: string): string | undefined {
  const [, address = '', page] = /^([^#?]*)[^#]*(?:#(\/pages\/.*)?)?/.exec(link) ?? []
  const folderOf = (path: string) => path.replace(/^https?:\/\/[^/]+$/, '$&/').replace(/\/index\.html$/, '/')
  const here = folderOf(location.pathname)
  if (!address) return page
  const isOwn = ['/', here, location.origin + here, `${$apiurl}/`, `${DEFAULT_APIURL}/`].includes(folderOf(address))
  return isOwn ? (page ?? ENTRY_PAGE) : undefined
}

/** The page of the app that stands for a web address: its own, or one of the marketplace's web site. */
export function appPageOf(address: unknown): string | undefined {
  const target = typeof address === 'string' ? (ownPageOf(address) ?? $swtichWebUrl(address)) : ''
  return target.startsWith('/pages/') ? target : undefined
}

export const isRegional = (address: string): boolean => !!REGIONAL_WEB_HOST && address.startsWith(REGIONAL_WEB_HOST)

export interface WebPage {
  /** an address, or a path on the application server that begins with "/" */
  url: string
  title?: string
  /** takes the place of the current page */
  redirect?: boolean
  /** the whole screen, without a title bar */
  full?: boolean
  /** what is shown in place of `url`: it may carry a login, so it stays out of the address bar and the history */
  signed?: string
}

const signedAddresses = new Map<string, string>()
onUserLeft(() => signedAddresses.clear())

/** The address with the user's login: the one that the page was opened with, and after a reload a new one. */
export async function takeSignedAddress(by: Actor, url: string): Promise<string | undefined> {
  const signed = signedAddresses.get(url)
  signedAddresses.delete(url)
  return signed ?? (isOwnServer(url) ? (await $callapi(by, 'user/readyOpenUrl', { url }))?.data?.url : url)
}

function hostPage({ url, title = '', full, signed }: WebPage): string {
  const address = url.includes('://') ? url : $apiurl + url
  if (signed) signedAddresses.set(address, signed)
  return pageLink(full ? '/pages/utils/web' : '/pages/home/web', { urlb64: $base64.encode(address), title, signed: signed && 1 })
}

/** Shows a web address inside the app. */
export function $openWeb(by: Actor, page: WebPage): void {
  const open = page.redirect ? redirectTo : navigateTo
  open(hostPage(page), by).catch((error: Error) => console.warn(error.message))
}

/** The same, and waits until the user leaves it. */
export const $visitWeb = (by: Actor, page: WebPage): Promise<unknown> => $selectData(by, hostPage(page))
