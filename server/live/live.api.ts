import type { LiveRoom } from '../../src/types/live/live.api'
import { userSlice } from '../core/devices'
import { Refusal, signedIn, handle } from '../core/handlers'

interface Room extends LiveRoom {
  products: string[]
}

const rooms = userSlice(({ user }): Room[] => {
  if (!user.flag?.includes('[live]')) return []
  return ['斗南花市早市直播', '玫瑰专场 · 产地直发'].map((name, index) => ({ id: index + 1, name, products: [] }))
})

handle({
  'live/getMyLiveRooms': (_request, context) => ({ items: rooms(context.device, signedIn(context)) }),
  'live/addProductToRoom': ({ rid, model, objid }, context) => {
    const room = rooms(context.device, signedIn(context)).find((each) => each.id === rid)
    if (!room) throw new Refusal('直播间不存在')
    const product = `${model}:${objid}`
    if (room.products.includes(product)) throw new Refusal('该商品已在直播间')
    room.products.push(product)
    return { count: room.products.length }
  },
})
