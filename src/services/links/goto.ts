/*
 * Sends a link to whatever can open it, by its prefix or by the page it belongs to. $goto tries
 * the app's own pages first, then the special schemes, and leaves the rest to openAddress, which
 * may still find an app page or opens the web page. Named targets take a detour through the
 * server, and its answer can come back into $goto as a new link. Work started for a page that has
 * gone is dropped at the checks with isGone.
 */
import { isGone, parseAddress, switchTab, type Actor } from '@/runtime/pages'
import { setStorage } from '@/runtime/storage'
import { $send } from '@/services/api/send'
import { DEFAULT_APIURL, REGIONAL_WEB_HOST, isOwnServer } from '@/services/config/config'
import { $wrapUrl } from '@/services/config/url'
import { $call } from '@/services/device/phone'
import { $toast } from '@/services/dialogs/dialogs'
import { openPage } from '@/services/navigation/navigation'
import { $selectData } from '@/services/navigation/select'
import { $openWeb, $swtichWebUrl, isRegional, ownPageOf } from '@/services/navigation/web'
import type { NavInfo } from '@/types/links/links.api'
import { $launchUniMp } from './embedded'
import { $launchApp, openInSystem } from './outside-app'
import { $callWXATool, $startWXAPage } from './wechat'

/**
 * Opens any link: a page of the app, a tab, a phone number, a web address, a mini-program, another app, or a target
 * that the server knows. `redirect` lets a web page take the place of the current one.
 */
export async function $goto(by: Actor, link: string | null | undefined, redirect = false): Promise<unknown> {
  if (!link || typeof link !== 'string' || isGone(by)) return
  const own = ownPageOf(link)
  if (own) return openAppPage(by, own)
  if (link.startsWith('web:')) {
    $openWeb(by, { url: link.slice('web:'.length), redirect })
    return true
  }
  if (link.startsWith('tel:')) {
    await $call(by, link.slice('tel:'.length).replaceAll('/', ''))
    return true
  }
  // A tab that cannot be opened is only logged; the caller's promise still resolves.
  if (link.startsWith('tab:')) return switchTab(link.slice('tab:'.length), by).catch((error: Error) => console.warn(error.message))

  const embedded = /^uni:\/\/(\S+?)(\/.*)$/.exec(link)
  if (embedded) return $launchUniMp(by, embedded[1]!, embedded[2]!)
  const named = /^nav:\/\/(\S*)/.exec(link)
  if (named) return openTarget(by, named[1]!)
  if (link.startsWith('plugin-private://')) return $callWXATool(by, 'goto', { url: link, target: 'wxa' })
  const program = /^wxa:\/\/(\S+?)(\/.*)$/.exec(link)
  if (program) return void $startWXAPage(by, { path: program[2]!, ...programIds(program[1]!) })
  if (link.startsWith('alipays://')) return openInSystem(link)

  // A "wxa:" link arrives here when it did not fit the pattern above; "wxa:/pages/a" goes on as
  // "/pages/a".
  return openAddress(by, link.replace(/^wxa:/, ''), redirect)
}

export const $navigateTo = $goto

const isForeign = (link: string) => /^https?:\/\//.test(link) && !isOwnServer(link)

async function openAddress(by: Actor, link: string, redirect: boolean): Promise<void> {
  // Foreign addresses skip the translation into app pages, so a path that merely looks like one of
  // ours stays a web address.
  const target = isForeign(link) ? link : $swtichWebUrl(link)
  if (target.startsWith('/pages/')) return openAppPage(by, target)

  const url = $wrapUrl(target.trim())
  let signed: string | undefined
  if (isOwnServer(url)) {
    const reply = await $send(by, 'user/readyOpenUrl', { url })
    signed = reply?.data?.url
    // An address on the own server is opened only with the signed address from the reply; without
    // one nothing opens.
    if (!signed) return
  }
  // The signed address decides when there is one, since that is where the web page would really
  // go. A regional target is replaced by the authorize address, and the signed one is not passed
  // on.
  if (isRegional(signed ?? url)) $openWeb(by, { url: `${DEFAULT_APIURL}/oauth/authorize?redirect_uri=${REGIONAL_WEB_HOST}`, redirect })
  else $openWeb(by, { url, signed, redirect })
}

async function openAppPage(by: Actor, url: string): Promise<void> {
  // links of the feed name the home tab so
  if (url.startsWith('/pages/home/gosocial')) return openAppPage(by, '/pages/home/home')
  // The tag reaches the order tab through storage. An address without a tag leaves the stored
  // value untouched.
  if (url.startsWith('/pages/home/placeorder')) {
    const { tag } = parseAddress(url).options
    if (tag !== undefined) setStorage('placeorder_tag', tag)
  }
  await openPage(by, url)
}

const PROGRAM_VERSIONS: Record<string, string> = { 0: 'release', 1: 'develop', 2: 'trial' }

function programIds(list: string): { id?: string; appId?: string; type?: string; envVersion?: string } {
  const ids: ReturnType<typeof programIds> = {}
  for (const item of list.split(',')) {
    if (item.startsWith('gh_')) ids.id = item
    else if (item.startsWith('wx')) ids.appId = item
    else if (item in PROGRAM_VERSIONS) Object.assign(ids, { type: item, envVersion: PROGRAM_VERSIONS[item] })
  }
  return ids
}

/** Asks the server what a named target means, and opens that. */
async function openTarget(by: Actor, target: string): Promise<unknown> {
  const reply = await $send(by, 'pre/getNavInfo', { target })
  let info: NavInfo | undefined = reply?.data
  if (info?.type === 'url' && info.select && info.url) {
    // The user first chooses on the page at info.url. A choice with an address continues with its
    // data as the new target; any other answer goes straight back to the caller.
    const answer = await $selectData<{ url?: string; data?: NavInfo }>(by, info.url)
    if (!answer?.url) return answer
    info = answer.data
  }
  // Both the request and the choice can outlast the page, so this is checked before anything
  // opens.
  if (!info || isGone(by)) return
  if (info.type === 'url') {
    // Unless a full page is wanted, the address is treated as a link of any kind, so it may name
    // an app page or another scheme. A missing one ends in $goto without effect.
    if (!info.full || !info.url) return $goto(by, info.url)
    $openWeb(by, { url: info.url, title: info.title, full: true })
  } else if (info.type === 'app') return $launchApp(by, info.app ?? {})
  else void $toast(`不支持的类型${info.type}`)
}
