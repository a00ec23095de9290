/** The content of the last three is JSON text. */
export const MESSAGE_TYPES = { text: 0, img: 10, sticker: 40, link: 50, choice: 60 } as const

export interface ChatUser {
  id: number
  type?: number
  name?: string
  icon?: string
  phone?: string
}

export interface ChatMessage {
  /** grows with time */
  id: number
  room_id: number
  type: number | 'ticks'
  content: string
  lang?: string
  translation?: string | null
  /** none on a line of the system */
  user?: ChatUser | null
  created?: { timestamp: number }
}

export interface ChatRoom {
  id: number
  name: string
  logo?: string
  /** unread */
  msgcount: number
  lastmsg?: ChatMessage | null
}

export interface ChatCard {
  title?: string
  image?: string
  content?: string
  link?: string
}

/** A card that a chat is opened with, for the user to send. */
export interface PreparedMessage {
  content?: ChatCard
  type?: string
}

export interface FaceSet {
  icon: string
  faces: { title: string; url: string }[]
}

export interface ChatApp {
  usericon?: string
  setting?: { facesets?: FaceSet[]; callphone?: boolean; rtinput?: boolean; showtoptitle?: boolean; chattips?: string }
}

export interface ChatConstants {
  /** names of the message types, by number */
  msgtype?: Record<number, string>
  usertype?: { service?: number }
}

export interface Translation {
  id: number
  translation: string
}

/** With whom a chat begins, or where. */
export interface ChatOpening {
  target?: number | string | null
  roomid?: number | string
}

type Setup = { request: ChatOpening & { token: string }; data: { user: ChatUser; room?: ChatRoom } }
type InRoom<Request, Data> = { request: { roomid: number } & Request; data: Data }

/** The calls of the chat service, a server of its own that is reached over an event bus. */
export interface ChatCalls {
  init: { request: object; data: { global: ChatConstants; app: ChatApp } }
  setup: Setup
  makePair: Setup
  joinRoom: Setup
  getRooms: { request: { size: number }; data: { items: ChatRoom[] } }
  /** newest first */
  getMessages: InRoom<{ size: number }, { items: ChatMessage[] }>
  transMessages: { request: { msgids: number[]; lang: string }; data: Translation[] }
  sendMessage: InRoom<{ content: string; msgtype: string; lang: string }, ChatMessage>
  getOnlineCount: InRoom<object, { count: number; userids: number[] }>
  getRoomUsers: InRoom<object, ChatUser[]>
  sendRoomEvent: InRoom<{ eventype: 'input'; data: { content: string; roomid: number } }, object>
}
