/*
 * Runs the chat service over the event bus. main/getqxChatData gives a user a token and records
 * the visitor; the frames that follow carry it, and the loop near the end wraps each entry of
 * calls so that it gets this visitor. Rooms belong to a market and are reached through roomsOf(),
 * which leaves out those the user is not in. say() stores a message before push() sends it to the
 * listening members.
 */
import { randomUUID } from 'node:crypto'
import { MESSAGE_TYPES, type ChatCalls, type ChatUser } from '../../src/types/chat/chat'
import { busMethods, listeners, serverSpeaksAlone } from '../core/bus'
import { inMarket } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { handle, Refusal, signedIn } from '../core/handlers'
import { accountById } from '../core/session'
import { steerings } from '../core/steer'
import { facesets } from './faces'
import { chatsIn, chatUserOf, DESK_ANSWERS, isIn, keep, LANG, pairOf, PHRASES, RESIDENTS, roomFor } from './rooms'
import { SERVICE_DESK, SERVICE_TYPE, welcome, type Room } from './rooms'

/** Plays the chat service. Who speaks is told by the token on each frame, never by what a connection has attached. */
interface Visitor {
  device: Device
  user: ChatUser
}

const CHANNEL = 'user'
const APPID = 'vandoro'
const MOST_VISITORS = 300
/**
 * Visitors by token. A connection may have no token, so undefined is allowed as a key for lookups,
 * and finds nobody.
 */
const visitors = new Map<string | undefined, Visitor>()

/**
 * The welcome is tied to the making of the token, so the user's rooms are prepared before the
 * first frame can use it.
 */
const tokenOf = userSlice((account, device) => {
  welcome(device, chatUserOf(account))
  return randomUUID()
})

handle({
  'main/getqxChatData': ({ target }, context) => {
    const { device, origin } = context
    const account = signedIn(context)
    const token = tokenOf(device, account)
    // Set on each call, so a changed name or picture reaches the chat when the user enters again.
    visitors.set(token, { device, user: chatUserOf(account) })
    // Drops the oldest entry by insertion. Its token then gets 401 until the user enters again.
    if (visitors.size > MOST_VISITORS) visitors.delete(visitors.keys().next().value)
    // the desk speaks for who cannot be reached
    const other = target && (Number(target) !== account.id && userNamed(device, target) ? target : SERVICE_DESK.id)
    // Someone who asks for themselves or for an unknown id gets the service desk. Without a target
    // it stays empty, and no partner is proposed.
    return { qxchat_appid: APPID, qxchat_url: `${origin}/`, param: { token, target: other } }
  },
})

/**
 * Accounts go before the fixed residents, should both have the id.
 */
function userNamed(device: Device, id: unknown): ChatUser | undefined {
  const account = accountById(device, id)
  return account ? chatUserOf(account) : RESIDENTS.find((each) => each.id === Number(id))
}

const roomsOf = ({ device, user }: Visitor): Room[] => chatsIn(device).rooms.filter((room) => isIn(room, user))

/**
 * The calls that name a room come through here. A room of others is refused just like one that
 * does not exist.
 */
function roomOf(visitor: Visitor, id: unknown): Room {
  const room = roomsOf(visitor).find((each) => each.id === Number(id))
  if (!room) throw new Refusal('聊天不存在')
  return room
}

/** The connections of a market that listen to a tag, each with its user. */
const linesIn = ({ market }: Device, tag = 'message') =>
  listeners(CHANNEL, tag).flatMap((connection) => {
    // The bus is shared by all markets, so connections are sorted out by their visitor. Those
    // whose token is no longer known are left out.
    const visitor = visitors.get(connection.token)
    return visitor?.device.market === market ? [{ connection, user: visitor.user }] : []
  })

function push(device: Device, room: Room, tag: string, data: object): void {
  // Goes by connection, not by user: someone with two phones gets the data on both, and the author
  // gets it too.
  for (const { connection, user } of linesIn(device, tag))
    if (isIn(room, user)) connection.socket.send(JSON.stringify({ type: 'data', tag, data }))
}

function say(device: Device, room: Room, author: ChatUser, type: number, content: string, lang?: string) {
  const message = keep(device, room, author, type, content, lang)
  // Whoever has this room open has read the message at once. The attached room tells only what is
  // on the screen; the user still comes from the token.
  for (const { connection, user } of linesIn(device)) if (connection.attached.room_id === room.id) room.read.set(user.id, message.id)
  push(device, room, 'message', message)
  return message
}

const calls: { [N in keyof ChatCalls]: (request: ChatCalls[N]['request'], visitor: Visitor) => ChatCalls[N]['data'] } = {
  init: (_request, { device }) => ({
    global: { msgtype: { 0: '文字', 10: '图片', 40: '表情', 50: '链接', 60: '选项' }, usertype: { service: SERVICE_TYPE } },
    app: {
      usericon: '/static/images/logo.png',
      setting: {
        facesets: facesets(device.origin),
        callphone: true,
        rtinput: true,
        showtoptitle: true,
        chattips: '请勿私下转账，谨防受骗',
      },
    },
  }),
  setup: (_request, { user }) => ({ user }),
  joinRoom: ({ roomid }, visitor) => ({ user: visitor.user, room: roomFor(roomOf(visitor, roomid), visitor.user) }),
  makePair({ target }, { device, user }) {
    const other = userNamed(device, target)
    // The other must exist and be somebody else, since a pair needs two people.
    if (!other || other.id === user.id) throw new Refusal('没有这个用户')
    return { user, room: roomFor(pairOf(device, user, other), user) }
  },
  getRooms: ({ size }, visitor) => ({
    items: roomsOf(visitor)
      .slice(0, size)
      .map((room) => roomFor(room, visitor.user)),
  }),
  getMessages({ roomid, size }, visitor) {
    const { messages, read } = roomOf(visitor, roomid)
    // Fetching marks the room as read up to its last message, or 0 while it is empty.
    read.set(visitor.user.id, messages.at(-1)?.id ?? 0)
    // Takes the last ones and turns them round, newest first: of 1, 2, 3, 4 with size 2 come 4 and
    // 3.
    return { items: messages.slice(-size).reverse() }
  },
  // Searches the visitor's own rooms only, so ids from elsewhere are dropped. Without a known
  // phrase the content comes back untranslated.
  transMessages: ({ msgids, lang }, visitor) =>
    roomsOf(visitor)
      .flatMap(({ messages }) => messages.filter(({ id }) => msgids.includes(id)))
      .map(({ id, content }) => ({ id, translation: lang === LANG && Object.hasOwn(PHRASES, content) ? PHRASES[content]! : content })),
  sendMessage({ roomid, msgtype, content, lang }, visitor) {
    const { device, user } = visitor
    const room = roomOf(visitor, roomid)
    // Types arrive by name and are stored by number. Only own keys count, so inherited names are
    // refused.
    if (!Object.hasOwn(MESSAGE_TYPES, msgtype)) throw new Refusal('不支持的消息类型')
    if (typeof content !== 'string' || !content.trim()) throw new Refusal('消息不能为空')
    const message = say(device, room, user, MESSAGE_TYPES[msgtype as keyof typeof MESSAGE_TYPES], content, lang)
    // The desk answers at once, so its message is stored and pushed before the sender's call
    // returns. It needs the exact wording of a known question; other text gets the general reply.
    if (isIn(room, SERVICE_DESK)) {
      const answer = Object.hasOwn(DESK_ANSWERS, content) ? DESK_ANSWERS[content]! : '已收到，我们会尽快为您处理[玫瑰]'
      say(device, room, SERVICE_DESK, MESSAGE_TYPES.text, answer)
    }
    // The sender gets back their own message; the desk's answer comes only by push.
    return message
  },
  getOnlineCount({ roomid }, visitor) {
    const online = linesIn(visitor.device).map(({ user }) => user.id)
    // Starts from the members, not the connections, so a member with two phones counts once.
    const userids = roomOf(visitor, roomid)
      .members.map(({ id }) => id)
      .filter((id) => online.includes(id))
    return { count: userids.length, userids }
  },
  getRoomUsers: ({ roomid }, visitor) => roomOf(visitor, roomid).members,
  sendRoomEvent({ roomid, eventype }, visitor) {
    // Events are passed on and not stored, so members who are offline never see them.
    push(visitor.device, roomOf(visitor, roomid), 'event', { eventype, roomid, user_id: visitor.user.id })
    return {}
  },
}

serverSpeaksAlone.add(CHANNEL)
// The table must exist before the loop fills it.
busMethods[CHANNEL] = {}
for (const [name, call] of Object.entries(calls)) {
  busMethods[CHANNEL][name] = (data, { token }) => {
    const visitor = visitors.get(token)
    // The token and the application id must both fit; either one failing looks like an expired
    // login.
    if (!visitor || data?._appid !== APPID) return { code: 401, msg: '登录已过期，请重新进入' }
    try {
      // A frame carries no market of its own, so the call runs within the visitor's.
      return { code: 0, data: inMarket(visitor.device.market, () => call(data, visitor)) }
    } catch (error) {
      // Refusals become a reply with code and message; other errors go on to the bus.
      if (error instanceof Refusal) return { code: error.code, msg: error.msg }
      throw error
    }
  }
}

/**
 * With nobody signed in the id is undefined and fits no line, so the count is 0.
 */
const ownLines = (device: Device) => linesIn(device).filter(({ user }) => user.id === device.account?.id)

Object.assign(steerings, {
  /** how many connections the signed-in user has to the chat service */
  chatLines: (device: Device) => ownLines(device).length,
  cutChat: (device: Device) => ownLines(device).forEach(({ connection }) => connection.socket.terminate()),
})
