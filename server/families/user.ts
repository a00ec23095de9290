/*
 * Tells who is signed in, saves the user's details and keeps the zone in which the device buys.
 * The zone belongs to the world and not to the account, so reading or setting it needs no sign-in.
 */
import { areaPath } from '../../src/components/place/area-path'
import type { ItemType } from '../../src/types/product'
import type { User, ZoneInfo } from '../../src/types/user'
import { Answer, Refusal, signedIn, type Family } from '../family'
import { listCount } from '../market'
import { regions } from '../regions'
import { slice } from '../world'

/** in which zone the device buys */
const zones = slice(() => ({ current: { zrid: 12, name: '云南 昆明', hsups: [15], aid: 530100 } as ZoneInfo }))

function areaNamed(id: unknown) {
  const path = areaPath(id, regions)
  // Past this check the path has at least one entry, which the callers' non-null assertions rely
  // on.
  if (!path.length) throw new Refusal('没有这个地区')
  return path
}

export const user: Family = {
  'user/getUserInfo': (_request, { world }) => (world.account ? (world.account.user as User) : new Answer<User>({ msg: '' })),
  'user/getProfile': ({ itemtype }, { world }) => ({
    message: { unread: world.account ? 3 : 0 },
    ...(world.account && { cartinfo: listCount(world, world.account, (itemtype || undefined) as ItemType) }),
  }),
  'user/saveUserInfo': ({ work, area_id, address, latitude, longitude }, context) => {
    const account = signedIn(context)
    const { id, name } = areaNamed(area_id).at(-1)!
    // Changes the account's own record in place; a field missing from the request overwrites the
    // old value with undefined.
    return Object.assign(account.user, { work, address, latitude, longitude, area: { id, name } }) as User
  },
  'main/getUserArea': (_request, { world }) => zones(world).current,
  'main/setUserArea': ({ aid, addressId }, { world }) => {
    const [province, city] = areaNamed(aid)
    // 云南省 and 昆明市 become 云南 昆明.
    const names = [province, city].map((area) => area?.name.replace(/[省市]$/, ''))
    // An area that is itself a province has no city, so its own id is used.
    return (zones(world).current = { zrid: (city ?? province)!.id, name: names.join(' '), hsups: [15], aid, addressId })
  },
}
