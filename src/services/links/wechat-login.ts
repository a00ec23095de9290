import type { Actor } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { findWeChat, miniProgramId } from '@/runtime/wechat'
import { callAny } from '@/services/api/api'

/** A code by which the server learns the user's id at WeChat; null where the phone has no WeChat. */
export async function $wxlogin(): Promise<{ code: string } | null> {
  try {
    return (await (await findWeChat())?.login()) ?? null
  } catch (error) {
    console.warn('no login code from WeChat', error)
    return null
  }
}

/** What WeChat hands a mini-program when the user allows it. */
interface WeChatProfile {
  encryptedData: string
  iv: string
  rawData: string
  signature: string
  userInfo: { avatarUrl?: string; city?: string; gender?: number; nickName?: string; province?: string }
}

/** Signs in as a mini-program does, and keeps the session's id. Rejects when WeChat or the server does not answer. */
export async function $login(by: Actor, { encryptedData, iv, rawData, signature, userInfo }: WeChatProfile): Promise<void> {
  const login = await $wxlogin()
  if (!login) throw new Error('login:fail no WeChat')
  const { nickName, gender, city, province, avatarUrl: icon } = userInfo
  const reply = await callAny(by, 'wxlogin', {
    code: login.code,
    encryptedData,
    iv,
    rawData,
    signature,
    nickName,
    gender,
    city,
    province,
    icon,
  })
  if (!reply?.data) throw new Error(reply?.msg || 'request:fail')
  setStorage('session_id', reply.data.session_id)
}

/** The id of the mini-program that the client runs as, or has run as; else an empty text. */
export function $getAccountInfo(): string {
  if (!getStorage('appId') && miniProgramId()) setStorage('appId', miniProgramId())
  return getStorage<string>('appId')
}
