import type { User } from '../../src/types/user'
import type { ItemType } from '../../src/types/product'
import { Answer, type Family } from '../family'
import { listCount } from '../market'

export const user: Family = {
  'user/getUserInfo': (_request, { world }) => (world.account ? (world.account.user as User) : new Answer<User>({ msg: '' })),
  'user/getProfile': ({ itemtype }, { world }) => ({
    message: { unread: world.account ? 3 : 0 },
    ...(world.account && { cartinfo: listCount(world, world.account, (itemtype || undefined) as ItemType) }),
  }),
  'main/getUserArea': () => ({ zrid: 12, name: '云南 昆明', hsups: [11] }),
}
