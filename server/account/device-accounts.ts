import { accounts, type Account } from '../core/accounts'
import { deviceSlice, type Device } from '../core/devices'
import { accountIn } from '../core/session'
import { steerings } from '../core/steer'

const earlier = deviceSlice(() => new Set<Account>())

/** Who can use the device without signing in again; the one signed in now comes first. */
export const accountsOn = (device: Device): Account[] => [...new Set([device.account ?? [], ...earlier(device)].flat())]

/** Signs the device in; whoever was signed in stays on its list. */
export function useAccount(device: Device, account: Account): void {
  if (device.account) earlier(device).add(device.account)
  device.account = account
}

export function dropAccount(device: Device, account: Account): void {
  earlier(device).delete(account)
  if (device.account === account) device.account = null
}

/** Takes an account off every other device: who knew its old password is out. */
export function dropElsewhere(device: Device, account: Account): void {
  for (const other of device.market.devices) if (other !== device) dropAccount(other, account)
}

/** puts one of the accounts on the device's list */
steerings.signedInBefore = (device, name: string) => void earlier(device).add(accountIn(device, accounts[name]!))
