import { encodePart } from '@/runtime/address-part'
import type { Actor } from '@/runtime/pages'
import { getStorage } from '@/runtime/storage'
import { findWeChat } from '@/runtime/wechat'
import { $wxa_raw_id, QRCODE_HOST } from '@/services/config/config'
import { $doing, $done, $toast } from '@/services/dialogs/dialogs'
import { $base64 } from '@/services/format/encode'

export interface MiniProgram {
  path: string
  /** raw id of the mini-program; the client's own unless given */
  id?: string
  /** 0 released, 1 test, 2 trial */
  type?: number | string
  [key: string]: unknown
}

const OPENING_TIME = 3000

/** The client's own mini-program is told that the app opened it. */
function markedPath({ path, id }: MiniProgram): string {
  if (path.includes('fromapp=') || (id && id !== $wxa_raw_id)) return path
  return `${path}${path.includes('?') ? '&' : '?'}fromapp=true`
}

/** Opens a mini-program through WeChat; false where the phone has no WeChat. */
export async function $launchMiniProgram(by: Actor, program: MiniProgram): Promise<boolean> {
  const wechat = await findWeChat().catch(() => null)
  if (wechat === null) return false
  if (!wechat) {
    void $toast('不存在微信服务')
    return false
  }
  wechat.launchMiniProgram({ id: $wxa_raw_id, type: getStorage('wxaver') || 0, ...program, path: markedPath(program) })
  $doing(by, '打开中...')
  setTimeout(() => $done(by), OPENING_TIME)
  return true
}

export const $startWXAPage = $launchMiniProgram

/** Opens the action page of the client's own mini-program, for what only WeChat can do. */
export async function $callWXATool(by: Actor, action: string, data: object = {}): Promise<void> {
  const text = $base64.encode(encodePart(JSON.stringify(data)))
  void $startWXAPage(by, { path: `/pages/utils/tool?action=${action}&data=${text}` })
}

/** Address of a picture of a QR code that holds the text. */
export const $getQRCodeUrl = (text: string): string => `${QRCODE_HOST}/utils/qrcode?text=${encodePart(text)}`

/** Only a mini-program asks for the right to send messages. */
export const $requestSubscribeMessage = (_kind: string): true => true

/** Only a mini-program prepares its share menu. */
export const $readyShare = async (_share: object): Promise<void> => {}

/** Only a web page inside WeChat is one. */
export const $isWXH5 = (): false => false
