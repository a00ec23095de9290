import { $done, $query, $showToast } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import type { ApiResult } from '@/types/contract'

const SETTLE_DELAY = 2000
const ACTION_DELAY = 2100

/** Where a refusal may lead. Each of these calls the server itself, so the app hands them in. */
interface RefusalWays {
  open(link: string | undefined): unknown
  restart(): unknown
  reloadUser(): unknown
}

let ways: RefusalWays = { open() {}, restart() {}, reloadUser() {} }

export const leadRefusals = (given: RefusalWays): void => void (ways = given)

const later = (action: () => unknown) => void $sleep(ACTION_DELAY).then(action)

/** What the client does of itself when the server answers with one of these codes. */
const actions: Record<number, (reply: ApiResult) => unknown> = {
  1000: askToSignIn,
  2001: askToSignIn,
  2010: () => later(ways.reloadUser),
  2100: showMeTab,
  1100: () => later(ways.restart),
  1120: (reply) => later(() => ways.open(reply.url || reply.path)),
  1002: () => {},
  1003: () => {},
  3000: () => {},
  3001: () => {},
  3002: () => {},
}

/**
 * Tells the user why the server refused, and does what the reply's code asks for. `resend` sends the same request
 * again with more fields. Settles with the reply the caller gets, and never rejects.
 */
export async function handleFailure(reply: ApiResult, resend: (value: object) => Promise<ApiResult | null>): Promise<ApiResult | null> {
  try {
    const action = actions[reply.code!]
    if (!action && reply.query) return await askServerQuestion(reply, resend)
    if (reply.code !== 2001 && !reply.query) await showMessage(reply)
    void action?.(reply)
    await $sleep(SETTLE_DELAY)
  } catch (error) {
    console.error('a refusal could not be handled', error)
  }
  return reply
}

async function showMessage({ msg }: ApiResult): Promise<void> {
  if (!msg) return
  if (!msg.includes('请先充值')) $showToast(msg, 'none')
  else if (await $query(msg)) void ways.open('/pages/me/withdraw')
}

async function askServerQuestion(reply: ApiResult, resend: (value: object) => Promise<ApiResult | null>): Promise<ApiResult | null> {
  if (!(await $query(reply.query!, '温馨提示'))) return reply
  if (reply.value) return resend(reply.value)
  if (reply.goto) void ways.open(reply.goto)
  return reply
}

let asking = false

/** One question is enough when several calls of a page are refused at once. */
async function askToSignIn(): Promise<void> {
  $done()
  if (asking) return
  asking = true
  const yes = await $query('登录后可以体验更多功能，是否现在去登录？').finally(() => (asking = false))
  if (yes) void ways.open('/pages/other/login')
}

async function showMeTab({ msg }: ApiResult): Promise<void> {
  $done()
  await $query(msg ?? '')
  void ways.open('/pages/home/me')
}
