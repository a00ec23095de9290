import { accounts } from './accounts'
import { inMarket } from './clock'
import { deviceOf, enter, newMarket, type Bend, type Device } from './devices'
import { accountIn } from './session'

type Steering = (device: Device, value: any) => unknown

/**
 * What tests, pictures and developers can do to a device and its market. Subjects add their own, for example to mark
 * an order paid. Called as POST /stand-in/<name> with { token, value }.
 */
export const steerings: Record<string, Steering> = {
  /** moves the device into the market of the device with that token, or into a fresh one */
  market: (device, token?: string) => enter(device, token ? deviceOf(token).market : newMarket()),
  /** sets the market's clock, in ms; it goes on from there */
  clock: (device, time: number) => {
    device.market.clockOffset = time - Date.now()
  },
  /** signs in as one of the accounts; nothing signs out */
  signIn: (device, name?: string) => {
    device.account = name && accounts[name] ? accountIn(device, accounts[name]) : null
  },
  /** changes fields of the signed-in user's record */
  user: (device, fields: object) => Object.assign(device.account!.user, fields),
  bend: (device, bend: Bend) => {
    device.bends.push(bend)
  },
  straighten: (device) => {
    device.bends = []
  },
  calls: (device, api?: string) => device.calls.filter((call) => !api || call.api === api),
}

export async function steer(name: string, { token, value }: { token: string; value?: unknown }, origin: string): Promise<unknown> {
  const steering = Object.hasOwn(steerings, name) ? steerings[name] : undefined
  if (!steering) throw new Error(`no steering "${name}"`)
  const device = deviceOf(token, origin)
  return (await inMarket(device.market, () => steering(device, value))) ?? null
}
