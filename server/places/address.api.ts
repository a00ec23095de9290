/*
 * Serves the signed-in user's address book: searching, reading, saving, choosing the default and
 * deleting. The handlers work on the array that bookOf returns and change its entries in place.
 * Ids from a request go through known, which throws a Refusal before anything is changed.
 */
import { areaPath } from '../../src/services/format/area-path'
import { isDefaultAddress, type ReceivingAddress } from '../../src/types/places/address'
import { paged, Refusal, signedIn, type Context, handle } from '../core/handlers'
import { addAddress, addressesOf, addressOf, makeDefault, ORDINARY_ADDRESS, placeFields } from './addresses'
import { regions } from './regions'

function known(context: Context, id: unknown): ReceivingAddress {
  // Without an id addressOf would return the default address, so a missing id must stop here or a
  // deletion would hit the default.
  const found = id ? addressOf(context.device, signedIn(context), id) : undefined
  if (!found) throw new Refusal('地址不存在')
  return found
}

const bookOf = (context: Context) => addressesOf(context.device, signedIn(context))

handle({
  'user/getAddresses': ({ keyword, ...request }, context) => {
    const words = (keyword ?? '').trim()
    const found = bookOf(context).filter((each) => [each.receiver, each.telphone, each.areanames, each.address].join(' ').includes(words))
    return paged([...found.filter(isDefaultAddress), ...found.filter((each) => !isDefaultAddress(each))], request)
  },

  'user/getAddress': ({ aid }, context) => known(context, aid),

  'user/saveAddress': ({ aid, receiver, telphone, area_id, address: street, address_default, latitude, longitude }, context) => {
    const account = signedIn(context)
    const book = bookOf(context)
    if (!receiver || !telphone || !area_id || !street) throw new Refusal('请填写完整的收货信息')
    // Must come before placeFields, which reads the last area of the path and would fail on an
    // empty one.
    if (!areaPath(area_id, regions).length) throw new Refusal('所在地区不存在')
    const place = placeFields(area_id, street)
    // Coordinates from the request replace those derived from the area, but only when both are
    // given.
    const given = { receiver, telphone, address: street, ...place, ...(latitude && longitude && { latitude, longitude }) }
    const saved = aid ? Object.assign(known(context, aid), given) : addAddress(context.device, account, given)
    // A sole address stays the default even if the request does not ask for it.
    if (address_default || book.length === 1) makeDefault(book, saved)
    else if (isDefaultAddress(saved)) saved.type = ORDINARY_ADDRESS
    // an account without a city takes that of its first address
    account.user.area ??= { id: place.area!.id, name: place.areanames!.split(' ').at(-1)! }
    return { id: saved.id }
  },

  'user/setDefaultAddress': ({ aid }, context) => {
    const chosen = known(context, aid)
    makeDefault(bookOf(context), chosen)
    return { id: chosen.id }
  },

  'user/delAddresses': ({ ids }, context) => {
    const book = bookOf(context)
    // A refused id throws before splice runs; an index of -1 would remove the last address.
    book.splice(book.indexOf(known(context, ids)), 1)
    return { count: 1 }
  },
})
