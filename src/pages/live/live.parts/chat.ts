import { ref } from 'vue'
import { createGroupClient } from '@/runtime/live/group-client'
import type { Credentials } from '@/runtime/live/relay'
import { $sleep } from '@/services/timing/sleep'
import { NOT_IN_GROUP, type GroupContent, type GroupMessage } from '@/types/live/relay'
import type { RoomInitData } from '@/types/live/room'

export interface ChatLine {
  name?: string
  content: string
  /** "text", "enter", "buy", "welcome" … */
  type?: string
}

export type EventData = Record<string, unknown>
export type Sender = Pick<GroupMessage, 'from' | 'role'>
export type Chat = ReturnType<typeof createChat>

/** ms in which the same event counts as a repeat */
const REPEAT_TIME = 1000
/** ms until a group that could not be joined is tried again */
const TRY_AGAIN = 2000

/** Parts a chat text into its action type and what is shown. */
export function processText(text: string): Omit<ChatLine, 'name'> {
  const [, type, content] = /^\[action:(.*?)\](.*)$/s.exec(text) ?? []
  return content === undefined ? { content: text } : { type, content: content.trim() }
}

function parsed(json: string): EventData | undefined {
  try {
    const data: unknown = JSON.parse(json)
    return data && typeof data === 'object' ? (data as EventData) : undefined
  } catch {
    return undefined
  }
}

/** The room's group: its chat lines, and the events that its members tell each other. */
export function createChat(
  { user, room }: Pick<RoomInitData, 'user' | 'room'>,
  credentials: Credentials,
  on: { line: (line: ChatLine, from: string) => void; event: (name: string, data: EventData, from: Sender) => void },
) {
  const groupId = String(room.roomId)
  const isHost = user.type === 'anchor'
  /** only ever added to, and not watched: `count` tells of new ones */
  const danmuData: ChatLine[] = []
  const count = ref(0)
  let lastEvent: { uuid: unknown; at: number } | undefined
  let hasEntered = false

  let isDue = false
  /** In a crowded room many lines come between two pictures: they are drawn together. */
  function add(line: ChatLine): void {
    danmuData.push(line)
    if (isDue) return
    isDue = true
    requestAnimationFrame(() => {
      isDue = false
      count.value = danmuData.length
    })
  }
  if (!isHost && user.type !== 'assistant') add({ content: '欢迎点击关注，下次开播提醒您抢好货！', type: 'welcome' })

  const client = createGroupClient(credentials, {
    ready: () => void onSdkReady().catch(console.warn),
    messages: (list) => list.forEach(receive),
  })

  async function readyGroup(): Promise<void> {
    await client.searchGroup(groupId).catch(() => (isHost ? client.createGroup(groupId, room.name ?? '') : undefined))
    await client.joinGroup(groupId)
  }

  let entering = 0
  /** Viewers may be there before their host has opened the group. Ends with false when the room or the connection does. */
  async function enterGroup(): Promise<boolean> {
    const mine = ++entering
    while (mine === entering) {
      const isIn = await readyGroup().then(() => true, console.warn)
      if (isIn) return true
      await $sleep(TRY_AGAIN)
    }
    return false
  }

  async function onSdkReady(): Promise<void> {
    await client.updateProfile({ nick: user.name || String(user.id), avatar: user.icon })
    if (!(await enterGroup()) || hasEntered) return
    hasEntered = true
    await sendMessage('进入了房间~', 'enter')
  }

  function receive(message: GroupMessage): void {
    if (message.type === 'text') {
      const line = { name: message.nick || message.from, ...processText(String(message.payload?.text ?? '')) }
      add(line)
      return on.line(line, message.from)
    }
    const data = message.type === 'custom' ? parsed(message.payload?.data) : undefined
    if (!data) return
    if (lastEvent && lastEvent.uuid === data.uuid && Date.now() - lastEvent.at < REPEAT_TIME) return console.info('重复消息')
    lastEvent = { uuid: data.uuid, at: Date.now() }
    on.event(message.payload.extension, data, message)
  }

  /** Tells whether the group has it. */
  async function send(message: GroupContent): Promise<boolean> {
    try {
      await client.send(groupId, message).catch(async (error: { code?: number }) => {
        if (error.code !== NOT_IN_GROUP) throw error
        await readyGroup()
        await client.send(groupId, message)
      })
      return true
    } catch (error) {
      console.warn('a message was not sent', error)
      return false
    }
  }

  async function sendMessage(content: string, type = 'text'): Promise<ChatLine | null> {
    if (!(await send({ type: 'text', payload: { text: `[action:${type}]${content}` } }))) return null
    const line = { name: user.name, content, type }
    add(line)
    return line
  }

  const sendEventMessage = (extension: string, data: EventData = {}) =>
    send({ type: 'custom', payload: { extension, data: JSON.stringify({ ...data, uuid: String(Math.random()).slice(2) }) } })

  /** The host's group outlasts a page that merely goes. */
  function cleanup(dismiss: boolean): void {
    entering++
    if (!isHost) client.quitGroup(groupId)
    else if (dismiss) client.dismissGroup(groupId)
    client.destroy()
  }

  return { danmuData, count, sendMessage, sendEventMessage, cleanup }
}
