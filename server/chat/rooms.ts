/*
 * Keeps chat rooms with their messages and read marks in the state that chatsIn hands out for a
 * device. pairOf finds or makes the room of two users, keep appends a message to a room, and
 * roomFor sums a room up as one of its members sees it. welcome uses the first two to set up a
 * user's opening conversations. Rooms and messages draw their ids from the same counter, lastId,
 * so a later message has a higher id and can be compared with a read mark.
 */
import { MESSAGE_TYPES, type ChatMessage, type ChatRoom, type ChatUser } from '../../src/types/chat/chat'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { avatarOf } from '../core/pictures/avatars'

export const SERVICE_TYPE = 10
export const LANG = 'zh_CN'

/** Two who are there for everybody, with no phone behind them. */
export const SERVICE_DESK: ChatUser = { id: 9001, type: SERVICE_TYPE, name: '客服小蔡', phone: '4000000000' }
const IMPORTER: ChatUser = { id: 9002, type: 0, name: '荷兰花田 Anna', icon: '/pictures/tulip-yellow.webp' }
export const RESIDENTS = [SERVICE_DESK, IMPORTER]

/**
 * Also the key in PHRASES, so the text that is sent and the text that is looked up must stay
 * identical.
 */
const GREETING = 'Hello! Fresh tulips arrive this Friday.'
/** all that this service can translate */
export const PHRASES: Record<string, string> = { [GREETING]: '您好！新鲜郁金香本周五到货。' }

export interface Room {
  id: number
  members: ChatUser[]
  messages: ChatMessage[]
  /** by member, the id of the last message that was seen */
  read: Map<number, number>
}

export const chatsIn = marketSlice(() => ({ lastId: 0, rooms: [] as Room[] }))

export const chatUserOf = ({ id, user }: Account): ChatUser => ({
  id,
  name: user.name,
  phone: user.phone,
  type: user.flag?.includes('[kfp]') ? SERVICE_TYPE : 0,
  icon: user.icon || avatarOf('', id),
})

export const isIn = (room: Room, user: ChatUser): boolean => room.members.some(({ id }) => id === user.id)

/**
 * The order of the two users doesn't matter, and a second call for the same pair returns the room
 * that exists.
 */
export function pairOf(device: Device, one: ChatUser, other: ChatUser): Room {
  const chats = chatsIn(device)
  const known = chats.rooms.find((room) => isIn(room, one) && isIn(room, other))
  if (known) return known
  // The counter is raised before use, so ids start at 1 and 0 is free to mean that nothing has
  // been read.
  const room = { id: ++chats.lastId, members: [one, other], messages: [], read: new Map() }
  chats.rooms.push(room)
  return room
}

/**
 * With user null the message has no sender, and roomFor then counts it as unread for either
 * member.
 */
export function keep(device: Device, room: Room, user: ChatUser | null, type: number, content: string, lang = LANG): ChatMessage {
  const created = { timestamp: Math.floor(now() / 1000) }
  const message = {
    id: ++chatsIn(device).lastId,
    room_id: room.id,
    type,
    content,
    lang,
    created,
    user: user && { id: user.id, icon: user.icon },
  }
  room.messages.push(message)
  return message
}

export function roomFor(room: Room, user: ChatUser): ChatRoom {
  const other = room.members.find(({ id }) => id !== user.id)!
  // A user without a read mark starts from 0. With mark 5 and messages 4, 6 and 7, of which 7 is
  // the user's own, one is unread.
  const unread = room.messages.filter((message) => message.id > (room.read.get(user.id) ?? 0) && message.user?.id !== user.id)
  return { id: room.id, name: other.name ?? '', logo: other.icon, msgcount: unread.length, lastmsg: room.messages.at(-1) }
}

/** What the desk answers to its own choices. */
export const DESK_ANSWERS: Record<string, string> = {
  查物流: '在「我的订单」里打开订单，就能看到物流进度。',
  申请售后: '签收后 24 小时内，在订单里点「申请售后」并上传照片即可。',
  开发票: '订单完成后，可以在「发票夹」里申请开票。',
}

/** The rooms that a user finds at the first visit. */
export function welcome(device: Device, user: ChatUser): void {
  // Calling this again would find the same rooms but append all the messages a second time.
  const abroad = pairOf(device, user, IMPORTER)
  keep(device, abroad, IMPORTER, MESSAGE_TYPES.text, GREETING, 'en')
  keep(device, abroad, IMPORTER, MESSAGE_TYPES.img, `${device.origin}/pictures/tulip-yellow.webp`)
  const desk = pairOf(device, user, SERVICE_DESK)
  const card = { title: '交易规则', content: '下单、发货和售后的约定', link: '/pages/news/detail?tag=traderule' }
  // Built from the keys of DESK_ANSWERS, so a choice can be looked up there by its text and a new
  // answer shows up as a choice.
  const choices = Object.keys(DESK_ANSWERS).map((text) => ({ text }))
  keep(device, desk, null, MESSAGE_TYPES.text, '客服小蔡为您服务')
  keep(device, desk, SERVICE_DESK, MESSAGE_TYPES.text, '您好，很高兴为您服务[微笑]')
  keep(device, desk, SERVICE_DESK, MESSAGE_TYPES.link, JSON.stringify({ ...card, image: `${device.origin}/pictures/rose-pink.webp` }))
  keep(device, desk, SERVICE_DESK, MESSAGE_TYPES.choice, JSON.stringify({ title: '您想了解什么？', content: '点一下就可以问我', choices }))
}
