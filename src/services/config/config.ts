import { getStorage } from '@/runtime/storage'

export const APIURL_STORAGE_KEY = '_APIURL'

const settings = import.meta.env

/** The built-in address of the application server: the origin that serves the page, unless the build names one. */
export const DEFAULT_APIURL: string = settings.VITE_API_URL || location.origin

const stored = getStorage(APIURL_STORAGE_KEY)

/** The application server in use, without a trailing slash. Fixed until the app starts anew. */
export const $apiurl: string = typeof stored === 'string' && stored ? stored : DEFAULT_APIURL

export const $appid = '12'
export const $version = '6.0.1'
/** "wxa" is a mini-program, "wap" a web site, "app-plus" the phone app */
export const $wxatag = 'app-plus'
export const $sysName = 'Vandoro'
/** a build for HarmonyOS, which this one never is */
export const $hosDev = false

export const $wxa_raw_id: string = settings.VITE_WXA_RAW_ID ?? ''
export const $wx_app_id: string = settings.VITE_WX_APP_ID ?? ''
export const $wx_wxa_id: string = settings.VITE_WX_WXA_ID ?? ''

export const $logo = './static/images/logo.png'
/** the logo where the server's pages and partners see it */
export const $logow: string = settings.VITE_LOGO_URL || `${DEFAULT_APIURL}/static/images/logo.png`

/** on the cards of what is shared without a picture of its own */
export const SHARE_PICTURE: string = settings.VITE_SHARE_PICTURE || $logow
/** of the customer service, until the server names another */
export const HOTLINE: string = settings.VITE_HOTLINE || '4000000000'

/** root address of the regional web site, with pages of its own */
export const REGIONAL_WEB_HOST: string = settings.VITE_REGIONAL_WEB_HOST ?? ''
/** serves pictures of QR codes */
export const QRCODE_HOST: string = settings.VITE_QRCODE_HOST || DEFAULT_APIURL

/** serves the assistant, unless the application server names another place, and recognises speech */
export const AI_HOST: string = settings.VITE_AI_HOST || DEFAULT_APIURL
/** the chat service, unless the application server names another; and its socket, where that is not "/ws/" on it */
export const CHAT_HOST: string = settings.VITE_CHAT_HOST || DEFAULT_APIURL
export const CHAT_SOCKET: string = settings.VITE_CHAT_SOCKET ?? ''

/** Where maps get their tiles, which are drawn in GCJ-02, and whom they have to name for them. */
export const MAP_TILES: string = settings.VITE_MAP_TILES || `${DEFAULT_APIURL}/tiles/{z}/{x}/{y}.svg`
export const MAP_CREDIT: string = settings.VITE_MAP_CREDIT ?? ''
const [longitude, latitude] = String(settings.VITE_MAP_CENTER || '104.0657,30.6595').split(',')
/** where a map opens that has been given no place */
export const MAP_CENTER = { longitude: Number(longitude), latitude: Number(latitude) }

/** Whether an address lies on the application server: the same origin, never just the same beginning. */
export function isOwnServer(address: string): boolean {
  try {
    return new URL(address).origin === new URL($apiurl).origin
  } catch {
    return false
  }
}
