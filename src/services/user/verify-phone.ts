import { onScopeDispose, reactive } from 'vue'
import { heldByPage, type Actor } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $busy, $toast } from '@/services/dialogs/dialogs'
import type { ApiName, ApiResult } from '@/types/contract'

/** Counts down until another code may be asked for. */
export interface CodeCounter {
  seconds: number
  timer?: ReturnType<typeof setInterval>
  /** the page or dialog that showed it has gone */
  ended?: boolean
}

const RESEND_SECONDS = 60

/** The counter of a page or dialog that sends codes. */
export function useCodeCounter(): CodeCounter {
  const counter = reactive<CodeCounter>({ seconds: 0 })
  onScopeDispose(() => {
    counter.ended = true
    clearInterval(counter.timer)
  })
  return counter
}

export function $setCodeTimer(counter: CodeCounter, seconds?: number): void {
  clearInterval(counter.timer)
  if (counter.ended) return
  counter.seconds = seconds || 100
  const end = Date.now() + counter.seconds * 1000
  counter.timer = setInterval(() => {
    // the timer stands still while the user reads the message in another app
    counter.seconds = Math.max(0, Math.min(counter.seconds - 1, Math.round((end - Date.now()) / 1000)))
    if (!counter.seconds) clearInterval(counter.timer)
  }, 1000)
}

/**
 * Sends a code by SMS, after the page's `qx-human-verify` has asked for the digits of a picture. `usetype` tells the
 * server what the code is for. Nothing comes back when the user gave no answer.
 */
export async function $sendVerifyPhone(
  by: Actor,
  phone: string | object,
  counter: CodeCounter,
  usetype = 'login',
  apiname: ApiName = 'user/sendVerifyPhone',
): Promise<ApiResult | null | undefined> {
  const captcha = heldByPage<{ getVerifyData(): Promise<string | null> }>(by, 'humanverify')
  if (!captcha) {
    void $toast(`当前实例未注入'<qx-human-verify ref="humanverify"></qx-human-verify>'`)
    return
  }
  const verify = await captcha.getVerifyData()
  if (!verify) return
  const reply = await $busy(by, () => callAny(by, apiname, { phone, usetype, verify }))
  if (reply?.data) {
    $setCodeTimer(counter, RESEND_SECONDS)
    void $toast('发送成功!')
  }
  return reply
}
