/*
 * Serves the assistant's calls under its own path, apart from the application's handlers.
 * main/readyAIChat must come first: it hands out the token under which a session is stored, and
 * answer() finds the session by it before running an entry of calls. Replies carry a message as it
 * stands at that moment, and write() pushes its later states over the bus to the desk's topic. The
 * steerings reach the same desks from outside.
 */
import { json } from 'node:stream/consumers'
import type { AssistantCalls, AssistantChat, AssistantMessage } from '../../src/types/assistant/assistant'
import { listeners } from '../core/bus'
import { inMarket } from '../core/clock'
import type { Device } from '../core/devices'
import { serveFiles } from '../core/files'
import { handle, Refusal, signedIn } from '../core/handlers'
import { steerings } from '../core/steer'
import { CHANNEL, desks, FINISHED, newChat, write, type Desk, type StoredChat } from './chats'

/** Plays the AI service under "/zai/". It knows its users by tokens of its own, which the application server hands out. */
interface Session {
  device: Device
  desk: Desk
}

const MOST_SESSIONS = 300
const TITLE_LENGTH = 30
const sessions = new Map<string, Session>()

handle({
  'main/readyAIChat': (_request, context) => {
    const desk = desks(context.device, signedIn(context))
    sessions.set(desk.ck, { device: context.device, desk })
    // A Map keeps the order of insertion, so the first key is the oldest. One call adds at most
    // one session, so one removal is enough. Entering again does not move a session to the end.
    if (sessions.size > MOST_SESSIONS) sessions.delete(sessions.keys().next().value!)
    return { ck: desk.ck, url: `${context.origin}/zai/` }
  },
})

const tips = [
  { type: 'text', title: '今天玫瑰什么价格？' },
  { type: 'text', title: '帮我推荐一些花' },
  { type: 'text', title: '鲜花怎么养护？', value: '鲜花到货后怎么养护？' },
  { type: 'image', title: '拍照问花', value: '这是什么花？' },
]

const headOf = ({ id, title }: StoredChat): AssistantChat => ({ id, title })

/**
 * Looks only in the user's own desk, so the id of somebody else's chat is refused like an unknown
 * one. The id may come as text.
 */
function chatOf(desk: Desk, id: unknown): StoredChat {
  const chat = desk.chats.find((each) => each.id === Number(id))
  if (!chat) throw new Refusal('会话不存在')
  return chat
}

type Calls = {
  [N in keyof AssistantCalls]: (request: AssistantCalls[N]['request'], session: Session, origin: string) => AssistantCalls[N]['data']
}

const calls: Calls = {
  initChat({ chatid }, { desk }, origin) {
    // Without an id the newest chat is opened again; one is created only for a user who has none.
    const chat = chatid ? chatOf(desk, chatid) : (desk.chats[0] ?? newChat(desk))
    const ws = { url: `${origin.replace(/^http/, 'ws')}/bus/`, channel: CHANNEL, topic: desk.topic, attach: { user_id: desk.me.id } }
    return { me: desk.me, chat: headOf(chat), define: { tips }, messages: chat.messages, ws }
  },
  sendMessage({ chatid, content = '', data }, { device, desk }) {
    // A question may consist of pictures alone, but not of blanks alone.
    if (!content.trim() && !data?.images) throw new Refusal('请输入您的问题')
    // Unlike initChat, a missing id opens a new chat here.
    const chat = chatid ? chatOf(desk, chatid) : newChat(desk)
    // Chats and messages draw ids from one counter: in a fresh desk the chat gets 1, the question
    // 2 and the answer 3.
    const question = { id: ++desk.lastId, v: 1, status: FINISHED, user: desk.me, content, data }
    const answer: AssistantMessage = { id: ++desk.lastId, user: { id: 'mirva' } }
    // The first text names the chat. A question of pictures only leaves the title empty, so a
    // later one can still fill it.
    chat.title ||= content.slice(0, TITLE_LENGTH)
    chat.messages.push(question, answer)
    // This runs its first step at once, so the answer returned below already has status 0 and
    // empty content. Timers go on changing the same object afterwards.
    write(device, desk, chat, answer, question)
    return { messages: [question, answer], chat: headOf(chat) }
  },
  getChatList: ({ size }, { desk }) => ({ items: desk.chats.slice(0, size).map(headOf) }),
  // Messages stay in the order of writing, with the newest last.
  getChatMessages: ({ chatid, size }, { desk }) => ({ items: chatOf(desk, chatid).messages.slice(-size) }),
  newChat: (_request, { desk }) => headOf(newChat(desk)),
  saveChat: ({ chatid, title }, { desk }) => headOf(Object.assign(chatOf(desk, chatid), { title })),
  reanswer({ m2id }, { device, desk }) {
    // Only the last message of a chat can be answered anew, so its id is enough to find the chat.
    const chat = desk.chats.find(({ messages }) => messages.at(-1)?.id === m2id)
    const [question, answer] = chat?.messages.slice(-2) ?? []
    // An answer still being written is refused, otherwise two chains of timers would write to the
    // same message.
    if (!chat || !question || answer?.status !== FINISHED) throw new Refusal('这条回答不能重新生成')
    const images = question.data?.images
    // The answer keeps its id and place and is overwritten, while its version number keeps rising.
    // Of the question's data only the pictures go along.
    write(device, desk, chat, answer, { content: question.content ?? '', data: images ? { images } : undefined })
    return { message: answer }
  },
}

function answer(name: string, body: any, origin: string) {
  // A body that could not be parsed is null here and ends as an expired session.
  const session = sessions.get(body?._token)
  if (!session) return { code: 401, msg: '会话已过期，请重新进入' }
  // Only own entries count, since a name such as "constructor" would otherwise be found on the
  // prototype.
  if (!Object.hasOwn(calls, name)) return { code: 404, msg: `没有接口 ${name}` }
  try {
    // The call runs within the market of the session, because the request itself only carries a
    // token.
    return { code: 0, data: inMarket(session.device.market, () => calls[name as keyof Calls](body, session, origin)) }
  } catch (error) {
    // Refusals become a code and a message for the user; any other error is passed on.
    if (error instanceof Refusal) return { code: error.code, msg: error.msg }
    throw error
  }
}

serveFiles(/^\/zai\/\w+$/, async ({ pathname, origin }, response, request) => {
  const reply = answer(pathname.slice('/zai/'.length), await json(request).catch(() => null), origin)
  response.setHeader('Content-Type', 'application/json; charset=utf-8').end(JSON.stringify(reply))
})

const linesOf = (device: Device) => listeners(CHANNEL, desks(device, device.account!).topic)

Object.assign(steerings, {
  /** how many connections of the signed-in user hear the assistant */
  assistantLines: (device: Device) => linesOf(device).length,
  cutAssistant: (device: Device) => linesOf(device).forEach(({ socket }) => socket.terminate()),
  /** asks a question as the signed-in user */
  askAssistant: (device: Device, content: string) => {
    // Goes on with the newest chat. Without one the id is undefined, and sendMessage opens a chat.
    const desk = desks(device, device.account!)
    return calls.sendMessage({ content, chatid: desk.chats[0]?.id }, { device, desk }, device.origin).chat
  },
})
