/*
 * Answers the app's calls about live rooms: listing them, loading and entering one, keeping its
 * state fresh and leaving it. A phone first loads the room's data, which includes the signature it
 * needs to log in to the relay, and then enters. All handlers work on the same stored rooms that
 * the relay and the shelf use, so a change made here shows there at once. Who may do what depends
 * on the caller's role in the room.
 */
import type { InputPlugin, RoomMember, Song } from '../../src/types/live/room'
import { ON_AIR } from '../../src/types/social/social'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn } from '../core/handlers'
import { steerings } from '../core/steer'
import { priceFor } from '../product/products'
import { memberOf, viewerOf } from '../social/community'
import { crowd, userSigFor } from './relay'
import { leave, roleIn, roomIdOf, roomOf, rooms, userIdOf, type StoredRoom } from './rooms'
import { goodsOn } from './shelf.api'

/**
 * Maps the title of a face to the name of its picture; pluginsOf turns the pairs into the list
 * that the app shows.
 */
const FACES = {
  玫瑰: 'rose-red',
  向日葵: 'sunflower-yellow',
  郁金香: 'tulip-pink',
  绣球: 'hydrangea-blue',
  百合: 'lily-white',
  康乃馨: 'carnation-pink',
}
const QUICK_TEXTS = ['这个多少钱一扎？', '今天能发货吗？', '麻烦近一点看看花头', '已下单，请尽快发货']

const pictureOf = ({ origin }: Device, name: string) => `${origin}/pictures/${name}.webp`
const coverOf = (device: Device, room: StoredRoom) => `${pictureOf(device, room.picture)}?w=540&h=720`

const pluginsOf = (device: Device): InputPlugin[] => [
  {
    key: 'face',
    type: 'face',
    icon: pictureOf(device, 'sunflower-yellow'),
    faces: Object.entries(FACES).map(([title, name]) => ({ title, url: pictureOf(device, name) })),
  },
  { key: 'texts', type: 'texts', icon: pictureOf(device, 'eucalyptus-green'), api: 'live/getQuickTexts' },
]

/** The speech service's notes stand in for music. */
const songsOf = ({ origin }: Device): Song[] =>
  ['清晨的花田', '春风十里', '花市小调'].map((name) => ({
    name,
    time: 4,
    url: `${origin}/utils/tts.mp3?text=${encodeURIComponent(name.repeat(10))}`,
  }))

/**
 * Someone who is not in the room has no entry in "present" and is shown with the microphone off.
 * This happens to the host of a room that nobody has opened.
 */
function memberView(device: Device, room: StoredRoom, id: number): RoomMember {
  const { showname, icon } = memberOf(device, id)
  return { id, userId: userIdOf(id), name: showname, icon, mic: room.present.get(id) ?? false }
}

/**
 * Both the first load and the heartbeat use this, so they agree on its fields. The host's userId
 * is renamed to userID on the way out; the other member views keep userId.
 */
function stateOf(device: Device, room: StoredRoom) {
  const { id, name, status, present, followers } = room
  const { userId: userID, ...host } = memberView(device, room, room.host)
  return {
    room: { id, name, status, roomId: roomIdOf(room), count: present.size, ismarked: followers.has(viewerOf(device)) },
    mc: { ...host, userID },
  }
}

handle({
  'live/getMyLiveRooms': (_request, context) => {
    const member = signedIn(context).id
    // An empty array vanishes in flatMap, so the rooms where the caller is just audience drop out
    // and the host's and assistant's remain.
    return { items: rooms(context.device).flatMap((room) => (roleIn(room, member) === 'audience' ? [] : { id: room.id, name: room.name })) }
  },
  'live/getLiveRoomList': (request, { device }) => {
    const listed = rooms(device).map((room) => {
      const user = memberOf(device, room.host)
      return {
        ...stateOf(device, room).room,
        user,
        host: `主播：${user.showname}`,
        image: coverOf(device, room),
        path: `/pages/live/live?rid=${room.id}`,
        live: { image: room.status === ON_AIR ? `${device.origin}/pictures/${room.picture}.gif` : undefined },
        products: goodsOn(device, room).map((product) => ({
          id: product.id,
          price: priceFor(device.account, product),
          image: product.images?.split(';')[0],
          sales: product.totalsales,
          buy_path: `/pages/mall/detail?pid=${product.id}`,
        })),
      }
    })
    // Without a keyword the search text is empty, which every string includes, so the whole list
    // stays. The keyword may match the room's name or the host's.
    const found = listed.filter(({ name, host }) => `${name} ${host}`.includes(request.keyword ?? ''))
    // Lower status comes first. Rooms of equal status keep their order, as the sort is stable.
    return paged(
      found.sort((a, b) => a.status - b.status),
      request,
    )
  },
  'live/doUserLiveRoomAction': ({ rid, action }, context) => {
    // Picks the method of the Set by name: "mark" adds the caller, another action removes them.
    // Doing either twice changes nothing more.
    roomOf(context.device, rid).followers[action === 'mark' ? 'add' : 'delete'](signedIn(context).id)
    return {}
  },
  'live/getRoomInitData': ({ rid }, context) => {
    const { device } = context
    const { id } = signedIn(context)
    const room = roomOf(device, rid)
    // The host puts the room on air by loading it. This must come before the check below, or he
    // would be turned away from his own room, and before stateOf, so that the answer shows the new
    // status.
    if (id === room.host) room.status = ON_AIR
    if (room.status !== ON_AIR) throw new Refusal('主播还没有开播')
    const state = stateOf(device, room)
    // For the host, making the userSig also starts a wait of 30 seconds in the relay: if his phone
    // has not entered the room there by then, the room goes off air again.
    return {
      user: {
        ...memberView(device, room, id),
        type: roleIn(room, id),
        disspeak: room.muted.has(id) ? { tips: '你已被主播禁言' } : undefined,
      },
      room: { ...state.room, image: coverOf(device, room), notice: '欢迎来到直播间！鲜花以实物为准，请勿私下交易。' },
      rtc: { sdkAppID: 1, userID: userIdOf(id), userSig: userSigFor(room, id) },
      mc: state.mc,
      musics: songsOf(device),
      plugins: pluginsOf(device),
    }
  },
  'live/enterLiveRoom': ({ rid }, context) => {
    const { id } = signedIn(context)
    const room = roomOf(context.device, rid)
    // The host starts with an open microphone, the others with a closed one. Entering again resets
    // it to that.
    room.present.set(id, id === room.host)
    const actions = [
      { title: '置顶', key: 'top' },
      { title: '下架', key: 'down', query: '下架后观众将看不到该商品，是否下架？' },
      { title: '上架', key: 'up' },
      { title: '移出直播间', key: 'remove', query: '是否将该商品移出直播间？' },
    ]
    // The audience gets no actions to manage goods with. The keys are the ones that
    // live/doProductsAction accepts.
    return { shopCart: { groups: [{ key: 'all' }], action: roleIn(room, id) === 'audience' ? undefined : { actions } } }
  },
  'live/roomHeartBeat': ({ rid }, context) => {
    signedIn(context)
    // The heartbeat just reads the state. It does not mark the caller as present; entering and the
    // relay's timers take care of that.
    return stateOf(context.device, roomOf(context.device, rid))
  },
  'live/updateUserState': ({ rid, stated }, context) => {
    const { id } = signedIn(context)
    // A request without "stated" is refused too, as undefined never equals an id.
    if (stated?.id !== id) throw new Refusal('只能更新自己的状态')
    roomOf(context.device, rid).present.set(id, !!stated.mic)
    return {}
  },
  'live/leaveLiveRoom': ({ rid }, context) => {
    // When the host leaves, the room goes off air as well.
    leave(roomOf(context.device, rid), signedIn(context).id)
    return {}
  },
  'live/getMembers': ({ rid }, context) => {
    const room = roomOf(context.device, rid)
    // The host and the assistant may see who is in the room.
    if (roleIn(room, signedIn(context).id) === 'audience') throw new Refusal('没有查看权限')
    return { items: [...room.present.keys()].map((id) => memberView(context.device, room, id)) }
  },
  'live/getQuickTexts': () => ({ items: QUICK_TEXTS.map((content, at) => ({ key: String(at), title: content, content })) }),
})

/** as though its host had entered */
steerings.putOnAir = (device, rid: number) => void Object.assign(roomOf(device, rid), { status: ON_AIR, hasGroup: true })
/** forbids the signed-in user to write in a room */
steerings.muteInRoom = (device, rid: number) => void roomOf(device, rid).muted.add(viewerOf(device))
steerings.crowdRoom = (device, { rid, lines }: { rid: number; lines: number }) => crowd(roomOf(device, rid), lines)
