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

/** Where devices meet: all business state belongs to a market. Each test has one of its own; all others share one. */
export interface Market {
  readonly devices: Set<Device>
  /** every name under which its devices reach the server */
  readonly origins: Set<string>
  /** ms by which its clock is ahead */
  clockOffset: number
}

/** What the server keeps of one phone. */
export interface Device {
  readonly token: string
  market: Market
  /** the origin under which the device reaches the server */
  origin: string
  account: Account | null
  bends: Bend[]
  /** calls as they came, newest last, for tests to look at */
  calls: { api: string; request: Record<string, unknown> }[]
}

const MOST_DEVICES = 300
const MOST_CALLS = 500
const devices = new Map<string, Device>()

export const newMarket = (): Market => ({ devices: new Set(), origins: new Set(), clockOffset: 0 })
const commonMarket = newMarket()

export function deviceOf(token: string, origin?: string): Device {
  const device = devices.get(token) ?? { token, market: commonMarket, origin: '', account: null, bends: [], calls: [] }
  if (origin) device.origin = origin
  enter(device, device.market)
  // the one that has been silent longest is forgotten first
  devices.delete(token)
  devices.set(token, device)
  if (devices.size > MOST_DEVICES) forget(devices.values().next().value!)
  return device
}

export function enter(device: Device, market: Market): void {
  device.market.devices.delete(device)
  device.market = market
  market.devices.add(device)
  if (device.origin) market.origins.add(device.origin)
}

function forget(device: Device): void {
  devices.delete(device.token)
  device.market.devices.delete(device)
}

export function noteCall(device: Device, api: string, request: Record<string, unknown>): void {
  device.calls.push({ api, request })
  if (device.calls.length > MOST_CALLS) device.calls.shift()
}

export function takeBend(device: Device, api: string): Bend | undefined {
  const bend = device.bends.find((each) => each.api === api || each.api === '*')
  if (bend?.times && --bend.times === 0) device.bends.splice(device.bends.indexOf(bend), 1)
  return bend
}

function slice<T>(ownerOf: (device: Device) => object, make: (device: Device) => T): (device: Device) => T {
  const states = new WeakMap<object, T>()
  return (device) => {
    const owner = ownerOf(device)
    if (!states.has(owner)) states.set(owner, make(device))
    return states.get(owner)!
  }
}

/** A subject's state in each market, made when it is first asked for: goods, offers, posts. */
export const marketSlice = <T>(make: (device: Device) => T) => slice((device) => device.market, make)

/** What only one phone has: the code that it was sent, the zone in which it buys. */
export const deviceSlice = <T>(make: (device: Device) => T) => slice((device) => device, make)

/** What each user of a market has, on all their devices: a purchase list, a wallet, orders. */
export function userSlice<T>(make: (account: Account, device: Device) => T): (device: Device, account: Account) => T {
  const states = marketSlice(() => new Map<number, T>())
  return (device, account) => {
    const byUser = states(device)
    if (!byUser.has(account.id)) byUser.set(account.id, make(account, device))
    return byUser.get(account.id)!
  }
}
