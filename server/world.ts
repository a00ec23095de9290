import type { Account } from './accounts'

/** One way in which a test bends the answers to a call. */
export interface Bend {
  /** full API name, or "*" for every call */
  api: string
  /** ms before the answer */
  delay?: number
  /** answer with this HTTP status */
  status?: number
  /** answer with this text instead of the reply */
  body?: string
  /** answer with this record instead of the reply */
  reply?: object
  /** close the connection without an answer */
  drop?: boolean
  /** how many calls it holds for; all of them unless given */
  times?: number
}

/** Everything the server knows for one device. Devices share nothing, so that tests never meet. */
export interface World {
  readonly token: string
  /** the origin under which the device reaches the server */
  origin: string
  account: Account | null
  bends: Bend[]
  /** calls as they came, newest last, for tests to look at */
  calls: { api: string; request: Record<string, unknown> }[]
}

const MOST_WORLDS = 2000
const MOST_CALLS = 500
const worlds = new Map<string, World>()

export function worldOf(token: string): World {
  let world = worlds.get(token)
  if (!world) {
    world = { token, origin: '', account: null, bends: [], calls: [] }
    worlds.set(token, world)
    if (worlds.size > MOST_WORLDS) worlds.delete(worlds.keys().next().value!)
  }
  return world
}

export function noteCall(world: World, api: string, request: Record<string, unknown>): void {
  world.calls.push({ api, request })
  if (world.calls.length > MOST_CALLS) world.calls.shift()
}

export function takeBend(world: World, api: string): Bend | undefined {
  const bend = world.bends.find((each) => each.api === api || each.api === '*')
  if (bend?.times && --bend.times === 0) world.bends.splice(world.bends.indexOf(bend), 1)
  return bend
}

/** A family's own state for each device, made when it is first asked for. */
export function slice<T>(make: (world: World) => T): (world: World) => T {
  const states = new WeakMap<World, T>()
  return (world) => {
    if (!states.has(world)) states.set(world, make(world))
    return states.get(world)!
  }
}

/** The same for each user of a device: a purchase list, a wallet, orders. */
export function userSlice<T>(make: (account: Account, world: World) => T): (world: World, account: Account) => T {
  const states = slice(() => new Map<number, T>())
  return (world, account) => {
    const byUser = states(world)
    if (!byUser.has(account.id)) byUser.set(account.id, make(account, world))
    return byUser.get(account.id)!
  }
}
