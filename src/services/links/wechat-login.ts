import { findWeChat } from '@/runtime/wechat'

/** A code by which the server learns the user's id at WeChat; null where the phone has no WeChat. */
export async function $wxlogin(): Promise<{ code: string } | null> {
  try {
    return (await (await findWeChat())?.login()) ?? null
  } catch (error) {
    console.warn('no login code from WeChat', error)
    return null
  }
}
