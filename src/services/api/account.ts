import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { useUserStore } from '@/store/user'
import type { User } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'
import { apiAddress, apiBody, post } from './request'

/**
 * Which account the device token stands for. All browser tabs share the token, so the one that changes the account, or
 * learns of a change, leaves its id in the storage; a tab that finds another id there asks the server before it sends.
 */
const MARK = '_account'
/** what pages leave in the storage for one another, and is of no use to the next account */
const PASSING_KEYS = ['vandrlockwhid', 'ruku-items', 'checkShopCarts', 'session_id']

const mark = () => Number(getStorage(MARK)) || 0

let seenMark = mark()
/** known from the start on, before the store has its record */
let accountId = seenMark
let changes = 0
/** the store may not be the token's: the server could not be asked */
let inDoubt = false
let following: Promise<void> | undefined

/** The storage key under which the present account keeps its own. Ask at each use. */
export const ownKey = (key: string): string => (accountId ? `${key}_uid_${accountId}` : key)

export const hasAccount = (): boolean => !!accountId

function leaveMark(id: number): void {
  const before = mark()
  if (before && before !== id) PASSING_KEYS.forEach(removeStorage)
  setStorage(MARK, id)
}

function commit(user: User | null, id = Number(user?.id) || 0): void {
  const store = useUserStore()
  if (id !== Number(store.user.id)) changes++
  accountId = id
  if (user || store.user.id) store.SET_USER(user)
}

/** Takes the server's word on who is signed in, and tells the other tabs. */
export function takeUser(user: User | null): void {
  inDoubt = false
  seenMark = Number(user?.id) || 0
  leaveMark(seenMark)
  commit(user)
}

/** The same after a sign-in or sign-out: what has been asked about the user before no longer counts. */
export function changeUser(user: User | null): void {
  changes++
  takeUser(user)
}

/** After a switch, which brings no record with it. */
export async function followSwitch(id: number): Promise<void> {
  changes++
  inDoubt = true
  leaveMark(Number(id))
  await followAccount()
}

/** The user could not be loaded. Where the token has stood for somebody, the next call asks for him first. */
export function doubtAccount(): void {
  if (accountId && !useUserStore().user.id) inDoubt = true
}

/** The result tells whether the account has changed since, here or in another tab. */
export function watchAccount(): () => boolean {
  const before = changes
  return () => changes !== before || mark() !== seenMark
}

/** Brings the store in step with the token. Nothing to wait for where it is. */
export function followAccount(): Promise<void> | undefined {
  if (inDoubt || mark() !== seenMark) following ??= askAccount().finally(() => (following = undefined))
  return following
}

async function askAccount(): Promise<void> {
  const asked = mark()
  const address = apiAddress('user/getUserInfo')
  const reply = await post(address, apiBody(address, { nologin: true })).catch(() => null)
  if (asked !== mark()) return askAccount()
  const result = reply?.statusCode === 200 ? (reply.data as ApiResult<User> | null) : null
  seenMark = asked
  const isAnswered = result?.code === 0
  inDoubt = !isAnswered && !!asked
  // rather nobody than the user before
  if (isAnswered) commit(result.data ?? null)
  else commit(null, asked)
}
