import { accounts } from './accounts'
import { accountIn } from './session'
import { worldOf, type Bend, type World } from './world'

type Steering = (world: World, value: any) => unknown

/**
 * What tests, pictures and developers can do to the world of one device. Families add their own, for example to mark
 * an order paid. Called as POST /stand-in/<name> with { token, value }.
 */
export const steerings: Record<string, Steering> = {
  /** signs in as one of the accounts; nothing signs out */
  signIn: (world, name?: string) => {
    world.account = name && accounts[name] ? accountIn(world, accounts[name]) : null
  },
  bend: (world, bend: Bend) => {
    world.bends.push(bend)
  },
  straighten: (world) => {
    world.bends = []
  },
  calls: (world, api?: string) => world.calls.filter((call) => !api || call.api === api),
}

export function steer(name: string, { token, value }: { token: string; value?: unknown }): unknown {
  const steering = Object.hasOwn(steerings, name) ? steerings[name] : undefined
  if (!steering) throw new Error(`no steering "${name}"`)
  return steering(worldOf(token), value) ?? null
}
