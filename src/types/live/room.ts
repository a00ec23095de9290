/** "anchor" is the host; any other text is the audience */
export type RoomRole = 'anchor' | 'assistant' | (string & {})

export interface RoomMember {
  id: number
  /** names the member to the audio and video room and to the chat group */
  userId: string
  name?: string
  icon?: string
  /** the microphone is open */
  mic?: boolean
}

export interface RoomUser extends RoomMember {
  type: RoomRole
  /** present while the member may not write */
  disspeak?: { tips?: string; goto?: string } | null
}

export interface Room {
  id: number
  /** of the audio and video room, and of the chat group */
  roomId: number
  name?: string
  image?: string
  /** how many watch */
  count?: number
  status?: number
  ismarked?: boolean
  notice?: string
  inputTips?: string
}

export interface RoomHost extends Omit<RoomMember, 'userId'> {
  userID: string
}

export interface RtcConfig {
  sdkAppID: number
  userID: string
  userSig: string
  /** relays for phones that cannot reach each other */
  iceServers?: { urls: string | string[]; username?: string; credential?: string }[]
}

export interface Song {
  name: string
  url: string
  /** seconds */
  time: number
}

export interface Face {
  title: string
  url: string
}

export interface QuickText {
  key: string
  title: string
  content: string
}

export interface InputPlugin {
  key: string
  type: 'face' | 'texts'
  icon?: string
  faces?: Face[]
  /** the API name that gives `items` */
  api?: string
  items?: QuickText[]
}

export interface RoomInitData {
  user: RoomUser
  room: Room
  mc?: RoomHost | null
  rtc: RtcConfig
  musics?: Song[] | null
  title?: string
  plugins?: InputPlugin[] | null
}

export interface PanelAction {
  title: string
  key?: string
  action?: string
  /** asked before it runs */
  query?: string
}

/** How the product panel of a room is set up. */
export interface ProductPanel {
  apiname?: string
  groups?: { key: string }[] | null
  action?: { actions?: PanelAction[] | null } | null
}

export interface RoomProduct {
  /** of the row; `pid` is the product's */
  id: number
  pid: number
  image?: string
  /** 0 taken down */
  status?: number
  stock: number
  name: string
  attrs?: { title?: string; tstyle?: string; value?: string }[] | null
  price_text?: string
  buy_text?: string
  buy_style?: string
  buy_path?: string
  showActions?: boolean
}

/** The card of a product that is pushed into the room. */
export interface PushedProduct {
  image?: string
  name?: string
  price_text?: string
  detail_text?: string
  detail_path?: string
  buy_text?: string
  buy_path?: string
}
