import { randomUUID } from 'node:crypto'
import type { AssistantChat, AssistantMessage, MessageFrame, Question } from '../../src/types/assistant/assistant'
import { publish } from '../core/bus'
import { userSlice, type Device } from '../core/devices'
import { answerTo } from './answers'

export const CHANNEL = 'zai'
export const FINISHED = 100
const THINKS_FOR = 500
/** ms between two pieces of an answer, and characters in each */
const PACE = 60
const PIECE = 8

export interface StoredChat extends AssistantChat {
  messages: AssistantMessage[]
}

/** What the AI service keeps of a user. The newest chat stands first. */
export const desks = userSlice((account) => ({
  me: { id: account.id },
  ck: randomUUID(),
  topic: `chat-${randomUUID()}`,
  lastId: 0,
  chats: [] as StoredChat[],
}))
export type Desk = ReturnType<typeof desks>

export function newChat(desk: Desk): StoredChat {
  const chat = { id: ++desk.lastId, title: '', messages: [] }
  desk.chats.unshift(chat)
  return chat
}

/** Writes an answer, or writes it anew, and pushes it piece by piece. */
export function write(device: Device, desk: Desk, chat: StoredChat, answer: AssistantMessage, question: Question): void {
  const { content, ...rest } = answerTo(device, question)
  const change = (fields: Partial<AssistantMessage>) => {
    Object.assign(answer, fields, { v: (answer.v ?? 0) + 1 })
    publish(CHANNEL, desk.topic, { type: 'msgs', chatid: chat.id, msgs: [answer] } satisfies MessageFrame)
  }
  // choices are of use only when they are whole
  const proseLength = content.split('```')[0]!.length
  const goOn = (length: number) => {
    if (length >= proseLength) return change({ ...rest, content, status: FINISHED })
    change({ content: content.slice(0, length), status: 10 })
    setTimeout(goOn, PACE, length + PIECE)
  }
  change({ status: 0, content: '', desc: '', data: {} })
  setTimeout(goOn, THINKS_FOR, PIECE)
}
