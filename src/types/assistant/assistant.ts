export interface AssistantChat {
  id: number
  title?: string
}

/** A question that is ready to be asked. */
export interface Tip {
  type?: string
  title?: string
  /** the text to send, where it is not the title */
  value?: string
}

/** How the assistant presents itself. */
export interface AssistantDefine {
  title: string
  hi: string
  logo: string
  intro: string
  /** of the tags on product cards */
  colors: string[]
  /** keys of the action tabs */
  plugins: string[]
  tips: Tip[]
}

export interface ProductCard {
  id: number
  image?: string
  name: string
  subtitle?: string
  price: number | string
  attrs?: string[]
  tags?: string[]
  sales?: number
  stock?: number
  url?: string
}

export interface Suggestion {
  title: string
  /** asked first; anything but yes ends it */
  query?: string
  /** opened in place of sending the title */
  url?: string
  /** shown in place of sending the title */
  msg?: string
}

export interface ArticleCard {
  id: number
  title: string
  intro?: string
  image?: string
}

export interface AssistantMessage {
  id: number
  /** version; a record without one replaces none */
  v?: number
  /** 0 to 99 while it is being written, 100 when finished, negative when broken off */
  status?: number
  user?: { id: number | string }
  content?: string
  desc?: string
  data?: { products?: ProductCard[]; /** joined by ";" */ images?: string; choices?: Suggestion[]; articles?: ArticleCard[] } | null
  picture?: string[]
}

/** Where answers are pushed while they are written. */
export interface AssistantBus {
  url: string
  channel: string
  topic: string
  attach?: Record<string, unknown>
}

export interface MessageFrame {
  type: string
  chatid: number | string
  msgs: AssistantMessage[]
}

export interface Question {
  content: string
  data?: { images: string }
}

type ChatId = number | string

/** The calls of the AI service, a server of its own. Each carries the session's token as `_token`. */
export interface AssistantCalls {
  initChat: {
    request: { chatid?: ChatId }
    data: {
      me: { id: number | string }
      chat?: AssistantChat
      define?: Partial<AssistantDefine>
      messages?: AssistantMessage[]
      ws?: AssistantBus
    }
  }
  sendMessage: { request: Question & { chatid?: ChatId }; data: { messages: AssistantMessage[]; chat?: AssistantChat } }
  getChatList: { request: { size: number }; data: { items: AssistantChat[] } }
  getChatMessages: { request: { chatid: ChatId; size: number }; data: { items: AssistantMessage[] } }
  newChat: { request: object; data: AssistantChat }
  saveChat: { request: { chatid: ChatId; title: string }; data: AssistantChat }
  reanswer: { request: { m2id: number }; data: Partial<AssistantMessage> & { message?: AssistantMessage } }
}
