import { pagesOwner } from '@/runtime/pages'
import { NETWORK_TIMEOUT, type PostReply } from '@/runtime/request'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { useUserStore } from '@/store/user'
import type { User } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'
import { ACCOUNT_MARK, post, postQuietly, type Body } from './request'

/** when a change was sent whose reply has not come; its tab may have been closed, or the network have failed */
const UNANSWERED = '_account_change'
/** what pages leave in the storage for one another, and is of no use to the next account */
const PASSING_KEYS = ['vandrlockwhid', 'ruku-items', 'checkShopCarts', 'session_id']
/** codes with which the server asks a visitor to sign in */
export const SIGN_IN_CODES = [1000, 2001]

let seenMark = Number(getStorage(ACCOUNT_MARK)) || 0

/** Where the browser has cleared the storage, nobody has said anything new. */
function mark(): number {
  const marked = getStorage(ACCOUNT_MARK)
  return marked === '' ? seenMark : Number(marked) || 0
}

const signedInBy = (marked: number) => Math.max(marked, 0)
const ownerBy = (marked: number) => Math.abs(marked)

/** known from the start on, before the store has its record */
let accountId = signedInBy(seenMark)
let changes = 0
/** the store may not be the token's: the server could not be asked */
let inDoubt = false
let following: Promise<void> | undefined
const leftListeners = new Set<() => void>()
const expiryListeners = new Set<() => void>()

/** Tells when a user has signed out or given way to another: the time to forget what is kept of him in memory. */
export const onUserLeft = (listener: () => void): void => void leftListeners.add(listener)

/** Tells that nobody is signed in any longer, though the user has not signed out. */
export const onExpiry = (listener: () => void): void => void expiryListeners.add(listener)

/** The storage key under which the present account keeps its own. Ask at each use. */
export const ownKey = (key: string): string => (accountId ? `${key}_uid_${accountId}` : key)

export const hasAccount = (): boolean => !!accountId

function leaveMark(next: number): void {
  const before = ownerBy(mark())
  if (before && before !== ownerBy(next)) PASSING_KEYS.forEach(removeStorage)
  setStorage(ACCOUNT_MARK, next)
}

/** Brings store and pages in step with what the storage says. */
function commit(user: User | null, marked: number): void {
  const store = useUserStore()
  const hasExpired = marked < 0 && accountId > 0
  if (signedInBy(marked) !== Number(store.user.id)) changes++
  accountId = signedInBy(marked)
  if (hasExpired) for (const listener of expiryListeners) listener()
  if (user || store.user.id) store.SET_USER(user)
  passPages(ownerBy(marked))
}

/** The pages know their owner also where the store does not: after a reload, and when the user could not be loaded. */
function passPages(owner: number): void {
  const before = pagesOwner.value
  pagesOwner.value = owner
  if (before && before !== owner) for (const listener of leftListeners) listener()
}

/** Whom a reply to "user/getUserInfo" names: null for nobody, undefined where it does not tell. */
export function userIn(reply: ApiResult<User> | null, nologin?: boolean): User | null | undefined {
  if (!reply) return undefined
  if (reply.code) return nologin && SIGN_IN_CODES.includes(reply.code) ? null : undefined
  if (!reply.data) return null
  return reply.data.id ? reply.data : undefined
}

export const mayChangeAccount = (address: string): boolean => /\/user\/(login|phoneLogin|loginWithUniPhone|switchLoginUser)$/.test(address)

/** Posts such a call. Until its reply has come, every tab asks for the user before it sends. */
export async function postChange(address: string, body: Body): Promise<PostReply> {
  setStorage(UNANSWERED, Date.now())
  const reply = await post(address, body)
  if (reply.statusCode === 200) removeStorage(UNANSWERED)
  return reply
}

/** Takes the server's word on who is signed in, and tells the other tabs. */
export function takeUser(user: User | null): void {
  take(user, user ? Number(user.id) : -ownerBy(mark()))
}

/** The same after a sign-in or sign-out: what has been asked about the user before no longer counts. */
export function changeUser(user: User | null): void {
  changes++
  take(user, Number(user?.id) || 0)
}

function take(user: User | null, next: number): void {
  inDoubt = false
  leaveMark(next)
  seenMark = next
  commit(user, next)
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
  passPages(ownerBy(seenMark))
}

/** The result tells whether the account has changed since, here or in another tab. */
export function watchAccount(): () => boolean {
  const before = changes
  return () => changes !== before || mark() !== seenMark
}

/** Brings the store in step with the token. Nothing to wait for where it is. */
export function followAccount(): Promise<void> | undefined {
  const marked = mark()
  // the pages of a user who has given way do not wait for the server's answer
  if (pagesOwner.value && ownerBy(marked) !== pagesOwner.value) {
    inDoubt = true
    commit(null, marked)
  }
  const mayDiffer = inDoubt || marked !== seenMark || getStorage(UNANSWERED)
  if (mayDiffer) following ??= askAccount().finally(() => (following = undefined))
  return following
}

/** Asks the server who is signed in, unheard: a refusal of this question brings up no other one. */
export async function askAccount(): Promise<void> {
  const [asked, before] = [mark(), changes]
  const user = userIn(await postQuietly<User>('user/getUserInfo', { nologin: true }), true)
  if (asked !== mark() || before !== changes) return askAccount()
  if (user === undefined) {
    seenMark = asked
    // rather nobody than the user before
    if (signedInBy(asked) !== accountId) commit(null, asked)
    inDoubt = !!accountId && !useUserStore().user.id
    return
  }
  if (Date.now() - Number(getStorage(UNANSWERED)) > NETWORK_TIMEOUT) removeStorage(UNANSWERED)
  takeUser(user)
}
