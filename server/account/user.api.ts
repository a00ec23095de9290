/*
 * Serves the user's own record, the badge counts of the profile and the zone in which the device
 * buys. The record belongs to the account and needs a sign-in to change, whereas the zone is kept
 * per device and works without one.
 */
import { areaPath } from '../../src/services/format/area-path'
import type { User, ZoneInfo } from '../../src/types/account/user'
import type { ItemType } from '../../src/types/product/product'
import { deviceSlice } from '../core/devices'
import { Answer, Refusal, signedIn, handle } from '../core/handlers'
import { unreadMessages } from '../messages/inbox'
import { regions } from '../places/regions'
import { listCount } from '../product/products'
import { suppliesCart } from '../supplies/cart'

/** in which zone the device buys */
const zones = deviceSlice(() => ({ current: { zrid: 12, name: '云南 昆明', hsups: [15], aid: 530100 } as ZoneInfo }))

/**
 * Gives the areas from the province down to the one with that id; the path is never empty, so
 * callers may take its ends.
 */
function areaNamed(id: unknown) {
  const path = areaPath(id, regions)
  if (!path.length) throw new Refusal('没有这个地区')
  return path
}

// A signed-out device gets an empty message or zero counts instead of a refusal, and cartinfo is
// left out.
handle({
  'user/getUserInfo': (_request, { device }) => (device.account ? (device.account.user as User) : new Answer<User>({ msg: '' })),
  'user/getProfile': ({ itemtype }, { device }) => ({
    message: { unread: device.account ? unreadMessages(device, device.account) : 0 },
    ...(device.account && { cartinfo: listCount(device, device.account, (itemtype || undefined) as ItemType) }),
    shopcarcount: device.account ? suppliesCart(device, device.account).rows.length : 0,
  }),
  'user/saveUserInfo': ({ area_id, birthday, name, icon, gender, work, address, latitude, longitude }, context) => {
    const account = signedIn(context)
    // The last area of the path is the one that was asked for.
    const area = area_id ? areaNamed(area_id).at(-1) : undefined
    const changes = {
      name,
      icon,
      gender,
      work,
      address,
      latitude,
      longitude,
      area: area && { id: area.id, name: area.name },
      birthday: birthday && { date: birthday },
    }
    // Fields that weren't sent are undefined and dropped here, so a partial save keeps the rest.
    // An empty name does overwrite.
    return Object.assign(account.user, Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined))) as User
  },
  'main/getUserArea': (_request, { device }) => zones(device).current,
  'main/setUserArea': ({ aid, addressId }, { device }) => {
    const [province, city] = areaNamed(aid)
    // Drops the ending of province and city: 云南省 and 昆明市 become "云南 昆明".
    const names = [province, city].map((area) => area?.name.replace(/[省市]$/, ''))
    // The zone takes the city's id, or the province's if the path ends there, while aid keeps the
    // area as requested.
    return (zones(device).current = { zrid: (city ?? province)!.id, name: names.join(' '), hsups: [15], aid, addressId })
  },
})
