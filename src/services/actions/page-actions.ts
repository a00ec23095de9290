import { markRaw } from 'vue'
import { APP, heldByPage, navigateBack, pageScrollTo, reLaunch, setQuery, switchTab, usePage, type Actor, type Page } from '@/runtime/pages'
import { callAny, type CallApi } from '@/services/api/api'
import { $send, type SendArguments } from '@/services/api/send'
import { $contact, $contact1, $toChart } from '@/services/contact/contact'
import { $startOnlineService, $startShopService } from '@/services/contact/online-service'
import { $chooseLocation, $getAreaAddress, $getCurrentLocation } from '@/services/device/location'
import { $startMutilScan } from '@/services/device/multi-scan'
import { $readNfc, $startNfc } from '@/services/device/nfc'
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
import { $login } from '@/services/links/wechat-login'
import { $downloadSaveFile, $downloadSaveImage } from '@/services/media/download'
import { $chooseImages, $chooseVideo, $getViewVideoImage, $viewImage, $viewVideo } from '@/services/media/media'
import { $shareToExternal, $viewPoster } from '@/services/media/page-picture'
import { $autoUploads, $uploadFiles } from '@/services/media/upload'
import { $back, $redirectTo, $refresh, $toTop, openPage } from '@/services/navigation/navigation'
import { $selectData } from '@/services/navigation/select'
import { $openWeb, $visitWeb } from '@/services/navigation/web'
import { $startPay } from '@/services/sheets/pay'
import { $bleprint } from '@/services/sheets/print'
import { $form, $prompt, type FormOptions } from '@/services/sheets/prompt'
import { $readyShareTAuth, $share } from '@/services/sheets/share'
import { $getTypeObjs } from '@/services/sheets/type-objects'
import { $checkAddress } from '@/services/user/address'
import { $getProfile, $loadUserInfo } from '@/services/user/user'
import { $sendVerifyPhone } from '@/services/user/verify-phone'
import type { ApiName } from '@/types/contract'

/** Every service that can open, close, ask or block something, bound to one actor. The result is that actor too. */
function bindActions(by: Actor) {
  function bind<A extends unknown[], R>(service: (by: Actor, ...args: A) => R) {
    return (...args: A) => service(by, ...args)
  }

  return markRaw({
    page: by.page,
    // the server
    $send: <N extends ApiName>(name: N, ...rest: SendArguments<N>) => $send(by, name, ...rest),
    $callapi: bind(callAny) as CallApi<[]>,
    callAny: bind(callAny),
    $uploadFiles: bind($uploadFiles),
    $autoUploads: <T extends object>(record: T, fields: (keyof T & string) | (keyof T & string)[]) => $autoUploads(by, record, fields),
    // the way between pages
    $goto: bind($goto),
    $navigateTo: bind($navigateTo),
    $back: bind($back),
    $redirectTo: bind($redirectTo),
    $selectData: <T = unknown>(url: string) => $selectData<T>(by, url),
    $openWeb: bind($openWeb),
    $visitWeb: bind($visitWeb),
    openPage: bind(openPage),
    switchTab: (url: string) => switchTab(url, by),
    reLaunch: (url: string) => reLaunch(url, by),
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
    $form: <T = Record<string, any>>(options: FormOptions<T>) => $form<T>(by, options),
    $startPay: bind($startPay),
    $bleprint: bind($bleprint),
    $share: bind($share),
    $readyShareTAuth: bind($readyShareTAuth),
    $getTypeObjs: bind($getTypeObjs),
    // the user, and whom they can reach
    $loadUserInfo: bind($loadUserInfo),
    $getProfile: bind($getProfile),
    $checkAddress: bind($checkAddress),
    $sendVerifyPhone: bind($sendVerifyPhone),
    $login: bind($login),
    $call: bind($call),
    $contact: bind($contact),
    $contact1: bind($contact1),
    $toChart: bind($toChart),
    $startOnlineService: bind($startOnlineService),
    $startShopService: bind($startShopService),
    // pictures and files
    $chooseImages: bind($chooseImages),
    $chooseVideo: bind($chooseVideo),
    $viewImage: bind($viewImage),
    $viewVideo: bind($viewVideo),
    $getViewVideoImage: bind($getViewVideoImage),
    $viewPoster: bind($viewPoster),
    $shareToExternal: bind($shareToExternal),
    $downloadSaveFile: bind($downloadSaveFile),
    $downloadSaveImage: bind($downloadSaveImage),
    // the phone
    $checkPermission: bind($checkPermission),
    $scanCode: bind($scanCode),
    $commonScan: bind($commonScan),
    $startMutilScan: bind($startMutilScan),
    $startNfc: bind($startNfc),
    $readNfc: bind($readNfc),
    $getCurrentLocation: bind($getCurrentLocation),
    $getAreaAddress: bind($getAreaAddress),
    $chooseLocation: bind($chooseLocation),
    // other apps
    $launchApp: bind($launchApp),
    $launchUniMp: bind($launchUniMp),
    $launchMiniProgram: bind($launchMiniProgram),
    $startWXAPage: bind($startWXAPage),
    $callWXATool: bind($callWXATool),
  })
}

export type PageActions = ReturnType<typeof bindActions>

const bound = new WeakMap<Page, PageActions>()

/** What the calling component's page can do. A plain function that acts is handed these. */
export function usePageActions(): PageActions {
  const page = usePage()
  if (!bound.has(page)) bound.set(page, bindActions({ page }))
  return bound.get(page)!
}

/** For what has to happen although its page has gone. */
export const appActions = bindActions(APP)
