import { ref } from 'vue'
import type { PageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { RoomHost, RoomMember, RoomUser } from '@/types/live/room'
import type { Chat, EventData } from './chat'

interface Setting {
  user: RoomUser
  mcinfo: Partial<RoomHost>
  chat: Pick<Chat, 'sendEventMessage'>
  setMic: (open: boolean) => Promise<void>
  /** tells the host of a request */
  ring: () => unknown
}

/** How members come to speak: they ask the host, or the host asks them. Every message reaches the whole group. */
export function createCoHosting({ $query }: PageActions, { user, mcinfo, chat, setMic, ring }: Setting) {
  const isHost = user.type === 'anchor'
  /** while the list is open */
  const memberList = ref<RoomMember[]>()
  let isAsking = false
  /** user ids of those whom the host has asked, and who have not answered yet */
  const asked = new Set<string>()

  async function send(name: string, data: EventData, done?: string): Promise<void> {
    const isSent = await chat.sendEventMessage(name, data)
    if (!isSent || done) void $toast(isSent ? done! : '发送失败，请重试')
  }

  async function askToSpeak(): Promise<void> {
    if (isHost) return setMic(true)
    if (!(await $query('请问是否向主播发起连线请求?'))) return
    isAsking = true
    await send('USER_REQ_MIC', { id: user.id, userId: user.userId, name: user.name, icon: user.icon }, '已发出请求，请等待主播同意')
  }

  async function toggleMember({ id, userId, name, mic }: RoomMember): Promise<void> {
    if (!(await $query(`是否需要${mic ? '关闭' : '打开'}用户${name}的麦克风`))) return
    if (!mic) asked.add(userId)
    await send('REQ_USER_MIC', { id, userId, open: !mic })
  }

  const answerRequest = oneAtATime(
    async (from: string, name: unknown) => {
      ring()
      await send('USER_REQ_MIC_RES', { ok: await $query(`用户${name}向你发起连麦请求，是否同意连麦？`), userId: from })
    },
    (from) => from,
  )

  async function takeAnswer({ ok, userId }: EventData): Promise<void> {
    if (!isAsking || (userId && userId !== user.userId)) return
    isAsking = false
    await (ok ? setMic(true) : $msg('主播拒绝了你的连麦请求!'))
  }

  async function obey({ open, force }: EventData): Promise<void> {
    if (!open) return void (await Promise.all([setMic(false), $toast('主播关闭了你的麦克风！')]))
    const ok = !!force || (await $query('主播向你发起连麦请求，是否同意连麦？'))
    void send('REQ_USER_MIC_RES', { name: user.name, ok })
    if (ok) await setMic(true)
  }

  /** Members speak for themselves, and of their microphone only. */
  function noteState({ id, mic }: EventData, from: string): void {
    if (id === mcinfo.id && from === mcinfo.userID) mcinfo.mic = !!mic
    for (const member of memberList.value ?? []) if (member.id === id && member.userId === from) member.mic = !!mic
  }

  async function onEventData(name: string, data: EventData, from: string): Promise<unknown> {
    if (name === 'USER_STATE_CHANGE') return noteState(data, from)
    if (isHost) {
      if (name === 'USER_REQ_MIC') return answerRequest(from, data.name)
      if (name === 'REQ_USER_MIC_RES' && asked.delete(from)) return $toast(`用户${data.name}${data.ok ? '同意' : '拒绝'}了你的连麦请求!`)
    } else if (from === mcinfo.userID) {
      if (name === 'USER_REQ_MIC_RES') return takeAnswer(data)
      if (name === 'REQ_USER_MIC' && data.userId === user.userId) return obey(data)
    }
  }

  return { memberList, askToSpeak, toggleMember, onEventData }
}
