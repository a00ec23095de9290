import { isGone, type Actor } from '@/runtime/pages'
import { closeAllBusy } from '@/runtime/toast'
import { $query, $showToast } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import type { ApiResult } from '@/types/contract'
import { hasAccount } from './account'

const SETTLE_DELAY = 2000
const ACTION_DELAY = 2100

/** Where a refusal may lead. Each of these calls the server itself, so the app hands them in. */
interface RefusalWays {
  open(by: Actor, link: string | undefined): unknown
  restart(): unknown
  reloadUser(): unknown
}

type Resend = (value: object) => Promise<ApiResult | null>

let ways: RefusalWays = { open() {}, restart() {}, reloadUser() {} }

export const leadRefusals = (given: RefusalWays): void => void (ways = given)

const later = (action: () => unknown) => void $sleep(ACTION_DELAY).then(action)

/** What the client does of itself when the server answers with one of these codes. */
const actions: Record<number, (by: Actor, reply: ApiResult) => unknown> = {
  1000: askToSignIn,
  2001: askToSignIn,
  2010: () => later(ways.reloadUser),
  2100: showMeTab,
  1100: () => later(ways.restart),
  1120: (by, reply) => later(() => ways.open(by, reply.url || reply.path)),
  1002: () => {},
  1003: () => {},
  3000: () => {},
  3001: () => {},
  3002: () => {},
}

/**
 * Tells the user why the server refused, and does what the reply's code asks for. `resend` sends the same request
 * again with more fields; `told` takes the place of a mere message. Settles with the reply the caller gets, and never rejects.
 */
export async function handleFailure(by: Actor, reply: ApiResult, resend: Resend, told = reply.msg): Promise<ApiResult | null> {
  try {
    const action = actions[reply.code!]
    if (!action && reply.query) return await askServerQuestion(by, reply, resend)
    if (reply.code !== 2001 && !reply.query) await showMessage(by, action ? reply : { msg: told })
    void action?.(by, reply)
    await $sleep(SETTLE_DELAY)
  } catch (error) {
    console.error('a refusal could not be handled', error)
  }
  return reply
}

async function showMessage(by: Actor, { msg }: Pick<ApiResult, 'msg'>): Promise<void> {
  if (!msg) return
  if (!msg.includes('请先充值')) $showToast(msg, 'none')
  else if (await $query(by, msg)) void ways.open(by, '/pages/me/withdraw')
}

async function askServerQuestion(by: Actor, reply: ApiResult, resend: Resend): Promise<ApiResult | null> {
  if (!(await $query(by, reply.query!, '温馨提示'))) return reply
  if (reply.value) return resend(reply.value)
  if (reply.goto) void ways.open(by, reply.goto)
  return reply
}

let signInQuestion: { by: Actor; answered: Promise<boolean> } | undefined

/** One question is enough when several calls are refused at once, unless the page that asked goes before its answer. */
async function askToSignIn(by: Actor): Promise<void> {
  closeAllBusy(by)
  while (signInQuestion) {
    const other = signInQuestion
    if ((await other.answered) || !isGone(other.by)) return
  }
  const answered = $query(by, '登录后可以体验更多功能，是否现在去登录？').finally(() => (signInQuestion = undefined))
  signInQuestion = { by, answered }
  if (await answered) void ways.open(by, '/pages/other/login')
  // a user whose sign-in has expired does not stay shown
  else if (hasAccount()) void ways.reloadUser()
}

async function showMeTab(by: Actor, { msg }: ApiResult): Promise<void> {
  closeAllBusy(by)
  await $query(by, msg ?? '')
  void ways.open(by, '/pages/home/me')
}
