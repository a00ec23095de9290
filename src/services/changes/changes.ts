import { getCurrentScope, onScopeDispose } from 'vue'
import { onNetworkChange } from '@/runtime/network'
import { usePage, type Actor, type Page } from '@/runtime/pages'
import type { ApiName } from '@/types/contract'
import { PAYMENT, SUBJECTS } from './subjects'

/**
 * Who comes back to a page sees what has been done meanwhile. Each act that goes to the server is noted here by its API
 * name, and `subjects.ts` says which loads it makes untrue. What a page shows of those is then brought up to date: when
 * the page is next shown, or at once where it is in sight. Where nothing was done, nothing is asked.
 *
 * A page's `$Loader` and `$Pager` follow by themselves, unseen. A page that loads through `$callapi` says
 * `refreshAfterActs(names, load)`; what every page reads from the store is loaded at once (`loadAfterActs`).
 */
interface Follower {
  page: Page
  /** an act has changed what is shown since it was asked for */
  isOutdated: () => boolean
  refresh: () => unknown
  isRefreshing?: boolean
  /** its last refresh failed, or an act was under way */
  isDue?: boolean
}

const followers = new Set<Follower>()
const ofAllPages: { name: ApiName; load: () => unknown }[] = []
/** for each name that acts or shows, its places in the list of subjects */
const places = { acts: new Map<string, number[]>(), shown: new Map<string, number[]>() }
/** when each subject was last changed; without end while an act is under way */
const lastActs: number[] = []
let moment = 0

SUBJECTS.forEach((subject, at) => {
  for (const kind of ['acts', 'shown'] as const)
    for (const name of subject[kind]) places[kind].set(name, [...(places[kind].get(name) ?? []), at])
})

/** Counts what happens, so that one can tell what came first. */
export const presentMoment = (): number => moment

/** Whether an act has changed what these API names show. */
export const hasChangedSince = (names: string[], asOf: number): boolean =>
  names.some((name) => places.shown.get(name)?.some((at) => (lastActs[at] ?? 0) > asOf))

/** What the page loads by itself as it comes back has begun by then, and needs no second request. */
const refreshSoon = (follower: Follower) => void setTimeout(refresh, 0, follower)

async function refresh(follower: Follower): Promise<void> {
  if (follower.isRefreshing || !follower.page.shown || !followers.has(follower) || !follower.isOutdated()) return
  const before = moment
  follower.isRefreshing = true
  try {
    await follower.refresh()
  } finally {
    follower.isRefreshing = false
  }
  follower.isDue = follower.isOutdated()
  if (follower.isDue && moment !== before) refreshSoon(follower)
}

/** When each page asked last for what it shows, by API name. */
const asked = new WeakMap<Page, Map<string, number>>()

/**
 * Notes a call of the server; the result is called when it has ended. The asking page itself shows what it was granted.
 * After a refusal, or without a reply, what it shows was no longer true, or may not be: then it is refreshed too.
 */
export function noteCall(by: Actor, name: string): (isGranted: boolean) => void {
  const changed = places.acts.get(name) ?? []
  for (const at of changed) lastActs[at] = Infinity
  const takeBack = by.page && places.shown.has(name) && noteLoad(by.page, name)
  return (isGranted) => {
    if (takeBack && !isGranted) takeBack()
    if (!changed.length) return
    moment++
    for (const at of changed) lastActs[at] = moment
    for (const { name: shown, load } of ofAllPages) if (places.shown.get(shown)?.some((at) => changed.includes(at))) void load()
    for (const follower of followers) if (!isGranted || follower.isDue || follower.page !== by.page) refreshSoon(follower)
  }
}

function noteLoad(page: Page, name: string): () => void {
  const loads = asked.get(page) ?? new Map<string, number>()
  const before = loads.get(name)
  asked.set(page, loads.set(name, moment))
  return () => void (before === undefined ? loads.delete(name) : loads.set(name, before))
}

/** Notes that something has been paid. */
export const notePayment = (by: Actor): void => noteCall(by, PAYMENT)(true)

/** Keeps what is shown up to date, for as long as the component stands whose setup asks for it. */
export function followActs(follower: Follower): void {
  const { hooks } = follower.page
  const onShow = () => refreshSoon(follower)
  const end = () => {
    followers.delete(follower)
    hooks.show.delete(onShow)
  }
  followers.add(follower)
  hooks.show.add(onShow)
  if (getCurrentScope()) onScopeDispose(end)
  else hooks.unload.add(end)
}

/** For a page that loads through `$callapi`: `load` runs again when an act has changed what these names answered. */
export function refreshAfterActs(names: ApiName[], load: () => unknown): void {
  const page = usePage()
  const isOutdated = () => names.some((name) => hasChangedSince([name], asked.get(page)?.get(name) ?? Infinity))
  followActs({ page, isOutdated, refresh: load })
}

/** For what belongs to no page: `load` runs as soon as an act that changes what `name` answers has ended. */
export const loadAfterActs = (name: ApiName, load: () => unknown): void => void ofAllPages.push({ name, load })

// what was to be refreshed without a network
onNetworkChange(({ isConnected }) => {
  if (isConnected) for (const follower of followers) if (follower.isDue) refreshSoon(follower)
})
