import { accountByPhone, type Account } from './accounts'
import { slice, type World } from './world'

/** Each device has its own copy of every account, so that what it changes about a user stays with it. */
const copies = slice(() => new Map<number, Account>())

export function accountIn(world: World, account: Account): Account {
  const known = copies(world)
  if (!known.has(account.id)) known.set(account.id, structuredClone(account))
  return known.get(account.id)!
}

/** The account of a phone number; nothing for a number that nobody has. */
export function findAccount(world: World, phone: string): Account | undefined {
  const known = accountByPhone(phone)
  return known ? accountIn(world, known) : [...copies(world).values()].find((each) => each.phone === phone)
}

/** The account of a phone number; a number that nobody has yet gets a new one. */
export function accountOfPhone(world: World, phone: string): Account {
  const known = findAccount(world, phone)
  if (known) return known
  const id = 1000 + copies(world).size
  return accountIn(world, { id, phone, password: '', role: '新注册', isNew: true, user: { id, phone, name: `花友${phone.slice(-4)}`, area: null } })
}
