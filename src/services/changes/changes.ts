import { getCurrentScope, onScopeDispose } from 'vue'
import { onNetworkChange } from '@/runtime/network'
import { usePage, type Actor, type Page } from '@/runtime/pages'
import type { ApiName } from '@/types/contract'
import { askAnew, hasAnswer, noteQuestion } from './questions'
import { PAYMENT, SUBJECTS, type Subject as Names } from './subjects'

/**
 * Who comes back to a page sees what has been done meanwhile. Each act that goes to the server is noted here by its API
 * name, and `subjects.ts` says which loads it makes untrue. What a page shows of those is then brought up to date: when
 * the page is next shown, or at once where it is in sight. Where nothing was done, nothing is asked. A refresh that fails
 * is made up for when the page is next shown, after the next act, or when the network returns.
 *
 * A page's `$Loader` and `$Pager` follow by themselves, unseen. A page that loads through `$callapi` says
 * `refreshAfterActs(names, load)`; what every page reads from the store is loaded at once (`loadAfterActs`).
 */
interface Follower {
  page: Page
  /** whose answers are shown */
  names: () => readonly string[]
  /** an act has changed what is shown since it was asked for */
  isOutdated: () => boolean
  refresh: () => unknown
  isRefreshing?: boolean
  /** its last refresh failed, or an act was under way */
  isDue?: boolean
}

const followers = new Set<Follower>()
const ofAllPages: { name: ApiName; load: () => unknown }[] = []
const hearers = new Set<{ page: Page; name: ApiName; run: () => void }>()
/** What became of a subject: when an act changed it last, and how many are under way. */
interface Subject {
  lastAct: number
  underWay: number
  shown: readonly string[]
}

/** for each name, the subjects that it changes or shows */
const places = { acts: new Map<string, Subject[]>(), reads: new Map<string, Subject[]>(), shown: new Map<string, Subject[]>() }
/** for each page, the API names that would show what it has just done: those it calls before the user's next touch */
let unshown = new WeakMap<Page, Set<string>>()
let moment = 0

for (const names of SUBJECTS as readonly Names[]) {
  const subject: Subject = { lastAct: 0, underWay: 0, shown: names.shown }
  for (const kind of ['acts', 'reads', 'shown'] as const)
    for (const name of names[kind] ?? []) places[kind].set(name, [...(places[kind].get(name) ?? []), subject])
}

/** Counts what happens, so that one can tell what came first. */
export const presentMoment = (): number => moment

const subjectsOf = (kind: keyof typeof places, names: readonly string[]) => names.flatMap((name) => places[kind].get(name) ?? [])
const haveActsEndedSince = (names: readonly string[], asOf: number) => subjectsOf('shown', names).some(({ lastAct }) => lastAct > asOf)

/** Whether an act has changed what these API names show, or may be doing so. */
export const hasChangedSince = (names: readonly string[], asOf: number): boolean =>
  haveActsEndedSince(names, asOf) || subjectsOf('shown', names).some(({ underWay }) => underWay > 0)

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
  // one that has merely failed waits
  if (follower.isDue && haveActsEndedSince(follower.names(), before)) refreshSoon(follower)
}

/**
 * Notes a call of the server; the result is called when it has ended. The asking page itself shows what it was granted;
 * where its load for that fails, it is refreshed once more, unseen. After a refused act, or one without a reply, what it
 * shows was no longer true, or may not be: then it is refreshed too.
 */
export function noteCall(by: Actor, name: string, fields: object = {}): (isGranted: boolean) => void {
  const loaded = by.page && places.shown.has(name) && noteQuestion(by.page, name, fields, moment)
  const acted = places.acts.has(name) && noteAct(by, name)
  const actor = by.page && unshown.get(by.page)?.delete(name) && by.page
  return (isGranted) => {
    if (loaded) loaded(isGranted)
    if (actor && !isGranted) makeUpFor(actor)
    if (acted) acted(isGranted)
    // what a load marks as read, its own answer shows; one that fails has marked nothing
    else if (isGranted && places.reads.has(name)) tellOf(by, subjectsOf('reads', [name]), true)
  }
}

/** Once only: these refreshes may fail as well. */
function makeUpFor(page: Page): void {
  unshown.delete(page)
  for (const follower of followers) if (follower.page === page) refreshSoon(follower)
}

/** Whether this load is to show the page's own act in what stands there already: its failure is none of the act. */
export const willShowAct = ({ page }: Actor, name: string): boolean =>
  !!page && !!unshown.get(page)?.has(name) && hasAnswer(page, [name], () => true)

function noteAct(by: Actor, name: string): (isGranted: boolean) => void {
  const subjects = subjectsOf('acts', [name])
  for (const subject of subjects) subject.underWay++
  return (isGranted) => {
    for (const subject of subjects) subject.underWay--
    if (by.page && isGranted) unshown.set(by.page, new Set([...(unshown.get(by.page) ?? []), ...subjects.flatMap(({ shown }) => shown)]))
    tellOf(by, subjects, isGranted)
  }
}

function tellOf(by: Actor, changed: Subject[], isGranted: boolean): void {
  moment++
  for (const subject of changed) subject.lastAct = moment
  const isChanged = (name: ApiName) => subjectsOf('shown', [name]).some((subject) => changed.includes(subject))
  for (const { name, load } of ofAllPages) if (isChanged(name)) void load()
  for (const { page, name, run } of hearers) if (isGranted && page !== by.page && isChanged(name)) run()
  for (const follower of followers) if (!isGranted || follower.isDue || follower.page !== by.page) refreshSoon(follower)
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
  const isOutdated = () => hasAnswer(page, names, (name, asOf) => hasChangedSince([name], asOf))
  followActs({ page, names: () => names, isOutdated, refresh: () => askAnew(page, names, load) })
}

/**
 * For what a page holds besides its loads: `run` goes as soon as another page has changed what `name` answers. A refusal
 * changes nothing, and of a lost reply nobody knows.
 */
export function onActElsewhere(name: ApiName, run: () => void): void {
  const hearer = { page: usePage(), name, run }
  hearers.add(hearer)
  onScopeDispose(() => hearers.delete(hearer))
}

/** For what belongs to no page: `load` runs as soon as an act that changes what `name` answers has ended. */
export const loadAfterActs = (name: ApiName, load: () => unknown): void => void ofAllPages.push({ name, load })

addEventListener('pointerdown', () => (unshown = new WeakMap()), true)

// what was to be refreshed without a network
onNetworkChange(({ isConnected }) => {
  if (isConnected) for (const follower of followers) refreshSoon(follower)
})
