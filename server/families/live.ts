/*
 * Lists a user's live rooms and adds products to them, both on the same array from the user slice.
 */
import type { LiveRoom } from '../../src/types/api/live'
import { Refusal, signedIn, type Family } from '../family'
import { userSlice } from '../world'

interface Room extends LiveRoom {
  products: string[]
}

const rooms = userSlice(({ user }): Room[] => {
  // Without the [live] flag there are no rooms, so adding a product is refused as well.
  if (!user.flag?.includes('[live]')) return []
  return ['斗南花市早市直播', '玫瑰专场 · 产地直发'].map((name, index) => ({ id: index + 1, name, products: [] }))
})

export const live: Family = {
  'live/getMyLiveRooms': (_request, context) => ({ items: rooms(context.world, signedIn(context)) }),
  'live/addProductToRoom': ({ rid, model, objid }, context) => {
    // The comparison is strict, so rid has to be a number.
    const room = rooms(context.world, signedIn(context)).find((each) => each.id === rid)
    if (!room) throw new Refusal('直播间不存在')
    // The model is part of the key, so product:12 and supplier:12 do not clash.
    const product = `${model}:${objid}`
    if (room.products.includes(product)) throw new Refusal('该商品已在直播间')
    room.products.push(product)
    return { count: room.products.length }
  },
}
