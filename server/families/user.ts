import type { User } from '../../src/types/user'
import { Answer, type Family } from '../family'

export const user: Family = {
  'user/getUserInfo': (_request, { world }) => (world.account ? (world.account.user as User) : new Answer<User>({ msg: '' })),
  'user/getProfile': () => ({ message: { unread: 3 }, cartinfo: { count: 0, quantity: 0 } }),
  'main/getUserArea': () => ({ zrid: 12, name: '云南 昆明', hsups: [11] }),
}
