/*
 * Gives components services that already know which page they act for. `boundTo` fixes the actor
 * as a service's first argument, `bindFirst` applies that to a whole set of services and adds the
 * page itself, and `useFirstActions` looks up the calling component's page and keeps one such set
 * for it. A call such as `$goto(url)` on the set therefore runs `$goto(by, url)`. The services are
 * imported statically, so whatever is added here loads together with this module.
 */
import { markRaw } from 'vue'
import { heldByPage, navigateBack, pageScrollTo, reLaunch, setQuery, switchTab, usePage, type Actor, type Page } from '@/runtime/pages'
import { callAny, type CallApi } from '@/services/api/api'
import { $send, type SendArguments } from '@/services/api/send'
import type { SentName } from '@/services/changes/subjects'
import { $contact, $contact1, $toChart } from '@/services/contact/contact'
import { $startOnlineService, $startShopService } from '@/services/contact/online-service'
import { $checkPermission } from '@/services/device/permission'
import { $call } from '@/services/device/phone'
import { $scanCode } from '@/services/device/scan'
import { $busy, $choiceAction, $doing, $done, $query, $showActionSheet, $showModal } from '@/services/dialogs/dialogs'
import { $launchUniMp } from '@/services/links/embedded'
import { $goto, $navigateTo } from '@/services/links/goto'
import { $doMenuAction, $uniPanelTap } from '@/services/links/menu-action'
import { $launchApp } from '@/services/links/outside-app'
import { $commonScan, $handleQRCode, $toScanCart } from '@/services/links/qrcode'
import { $callWXATool, $launchMiniProgram, $startWXAPage } from '@/services/links/wechat'
import { $getViewVideoImage, $viewImage, $viewVideo } from '@/services/media/view'
import { $back, $redirectTo, $refresh, $toTop, openPage } from '@/services/navigation/navigation'
import { $selectData } from '@/services/navigation/select'
import { $openWeb, $visitWeb } from '@/services/navigation/web'
import { $startPay } from '@/services/sheets/pay'
import { $form, $prompt, type FormOptions } from '@/services/sheets/prompt'
import { $readyShareTAuth, $share } from '@/services/sheets/share'
import { $checkAddress } from '@/services/user/address'
import { $getProfile, $loadUserInfo } from '@/services/user/user'

/** Binds services to an actor, who is their first argument. */
export const boundTo =
  (by: Actor) =>
  <A extends unknown[], R>(service: (by: Actor, ...args: A) => R) =>
  (...args: A) =>
    service(by, ...args)

/** Every service that can open, close, ask or block something, but for what brings much code along. */
export function bindFirst(by: Actor) {
  // The actor is fixed once, here. Neither the bound functions nor the arrow functions below use
  // `this`, so a component may destructure them from the result.
  const bind = boundTo(by)
  // Kept out of Vue's reactivity: read through a reactive proxy, `page` could come back as a proxy
  // too, which is not `===` to the page itself. Overlays, for one, are matched to pages by that
  // comparison.
  return markRaw({
    page: by.page,
    // the server
    $send: <N extends SentName>(name: N, ...rest: SendArguments<N>) => $send(by, name, ...rest),
    $callapi: bind(callAny) as CallApi<[]>,
    callAny: bind(callAny),
    // the way between pages
    $goto: bind($goto),
    $navigateTo: bind($navigateTo),
    $back: bind($back),
    $redirectTo: bind($redirectTo),
    // The caller names the type of what is selected. It exists for the compiler alone; nothing is
    // checked here at run time.
    $selectData: <T = unknown>(url: string) => $selectData<T>(by, url),
    $openWeb: bind($openWeb),
    $visitWeb: bind($visitWeb),
    openPage: bind(openPage),
    // This and the next two take the actor last. `bind` would put it first, where the address or
    // the delta belongs.
    switchTab: (url: string) => switchTab(url, by),
    reLaunch: (url: string) => reLaunch(url, by),
    // A delta that is left out is passed on as undefined, so the actor stays in second place.
    navigateBack: (delta?: number) => navigateBack(delta, by),
    $doMenuAction: bind($doMenuAction),
    $uniPanelTap: bind($uniPanelTap),
    $handleQRCode: bind($handleQRCode),
    $toScanCart: bind($toScanCart),
    // the page itself
    $refresh: bind($refresh),
    $setQuery: bind(setQuery),
    $toTop: bind($toTop),
    pageScrollTo: bind(pageScrollTo),
    heldByPage: <T>(name: string) => heldByPage<T>(by, name),
    // overlay, questions and sheets
    $busy: <T>(work: () => Promise<T>, title?: string) => $busy(by, work, title),
    $doing: bind($doing),
    $done: bind($done),
    $showLoading: bind($doing),
    $hideLoading: bind($done),
    $query: bind($query),
    $showModal: bind($showModal),
    $choiceAction: bind($choiceAction),
    $showActionSheet: bind($showActionSheet),
    $prompt: bind($prompt),
    // Where T is neither named nor inferred from the options, it falls back to a record of `any`,
    // and the compiler no longer checks the fields.
    $form: <T = Record<string, any>>(options: FormOptions<T>) => $form<T>(by, options),
    $startPay: bind($startPay),
    $share: bind($share),
    $readyShareTAuth: bind($readyShareTAuth),
    // the user, and whom they can reach
    $loadUserInfo: bind($loadUserInfo),
    $getProfile: bind($getProfile),
    $checkAddress: bind($checkAddress),
    $call: bind($call),
    $contact: bind($contact),
    $contact1: bind($contact1),
    $toChart: bind($toChart),
    $startOnlineService: bind($startOnlineService),
    $startShopService: bind($startShopService),
    // pictures and files
    $viewImage: bind($viewImage),
    $viewVideo: bind($viewVideo),
    $getViewVideoImage: bind($getViewVideoImage),
    // the phone
    $checkPermission: bind($checkPermission),
    $scanCode: bind($scanCode),
    $commonScan: bind($commonScan),
    // other apps
    $launchApp: bind($launchApp),
    $launchUniMp: bind($launchUniMp),
    $launchMiniProgram: bind($launchMiniProgram),
    $startWXAPage: bind($startWXAPage),
    $callWXATool: bind($callWXATool),
  })
}

/**
 * Derived from the object above, so a service added or removed there changes this type by itself.
 */
export type FirstActions = ReturnType<typeof bindFirst>

/**
 * Each value refers back to its page through `page`, yet a WeakMap does not let that keep the key
 * alive: once nothing else holds the page, both can be collected. A plain Map would hold on to
 * them.
 */
const bound = new WeakMap<Page, FirstActions>()

/**
 * What the calling component's page can do, for whatever the home page, the hall or a product starts with. The result is
 * an actor, too.
 */
export function useFirstActions(): FirstActions {
  const page = usePage()
  // Built on first use: if three components of one page ask, the first builds the set and the
  // others get the same object. The actor carries only the page, nothing of the component that
  // happened to ask first.
  if (!bound.has(page)) bound.set(page, bindFirst({ page }))
  return bound.get(page)!
}
