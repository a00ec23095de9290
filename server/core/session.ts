import { accountByPhone, accounts, codeOf, type Account } from './accounts'
import { marketSlice, type Device } from './devices'

/** Each market has its own copy of every account, so that what changes about a user stays in it. */
const copies = marketSlice(() => new Map<number, Account>())

export function accountIn(device: Device, account: Account): Account {
  const known = copies(device)
  if (!known.has(account.id)) known.set(account.id, { ...structuredClone(account), hasPast: !!account.user.area })
  return known.get(account.id)!
}

/** The account of a phone number; nothing for a number that nobody has. */
export function findAccount(device: Device, phone: string): Account | undefined {
  const known = accountByPhone(phone)
  return known ? accountIn(device, known) : [...copies(device).values()].find((each) => each.phone === phone)
}

/** The account of a phone number; a number that nobody has yet gets a new one. */
export function accountOfPhone(device: Device, phone: string): Account {
  const known = findAccount(device, phone)
  if (known) return known
  const id = 1000 + copies(device).size
  return accountIn(device, {
    id,
    phone,
    password: '',
    person: '',
    role: '新注册',
    isNew: true,
    user: { id, phone, code: codeOf(id), name: `花友${phone.slice(-4)}`, area: null },
  })
}

/** Everybody who has an account in the device's market. */
export function everybody(device: Device): Account[] {
  for (const account of Object.values(accounts)) accountIn(device, account)
  return [...copies(device).values()]
}

export const accountById = (device: Device, id: unknown): Account | undefined => everybody(device).find((each) => each.id === Number(id))
