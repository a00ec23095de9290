/*
 * Holds one page's conversation: requests go out through call, and answers arrive both in replies
 * and as frames pushed over the connection, merged into state.messages by _add_messages. Showing
 * the page runs readySetup, which obtains the ck and then lets setup load the chat and open the
 * connection. A reply can arrive after the user has moved to another chat, so merging is tied to
 * the chat or message it was asked for. catchUp fetches the list again wherever pushes may have
 * been missed.
 */
import { computed, reactive } from 'vue'
import { onShow, onUnload, usePage } from '@/runtime/pages'
import { shieldTap } from '@/runtime/pages/tap-shield'
import { ANSWER_TIME } from '@/runtime/socket'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { AI_HOST } from '@/services/config/config'
import { $toast } from '@/services/dialogs/dialogs'
import { $QXWS, type EventBus } from '@/services/events/event-bus'
import { recordIn } from '@/services/format/value'
import { $setInterval } from '@/services/navigation/interval'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { AssistantBus, AssistantCalls, AssistantChat, AssistantDefine } from '@/types/assistant/assistant'
import type { AssistantMessage, MessageFrame, Question } from '@/types/assistant/assistant'
import { isBeingWritten, mergeMessages, type Reader, type ShownMessage } from './messages'

export const LIST_SIZE = 100
const SERVICE = `${AI_HOST}/zai/`

const presentation = (): AssistantDefine => ({
  title: 'AI助手-Mirva',
  hi: '嗨！我是您的AI助手 Mirva',
  logo: './static/images/assistant.svg',
  intro: '您可以问我任何问题哦~',
  colors: ['#f8a000', '#10BC56', '#20cc56', '#ff7214', 'orangered', 'darkorchid', '#fe7f68', '#ffa500'],
  plugins: ['photo', 'picture', 'filex', 'history'],
  tips: [],
})

type Messages = AssistantCalls['getChatMessages']['data']
export type Session = ReturnType<typeof useSession>

/** A page's talk with the AI service: the open chat, its messages, and the one connection over which they grow. */
export function useSession() {
  const actions = usePageActions()
  const { $back, $busy, $callapi, callAny } = actions
  const page = usePage()
  const state = reactive({
    define: presentation(),
    ck: '',
    url: SERVICE,
    chatid: (page.options.chatid ?? 0) as number | string,
    tip: page.options.tip,
    me: null as Reader['me'],
    chat: null as AssistantChat | null,
    messages: [] as ShownMessage[],
    setuped: false,
    refused: false,
    ws_connected: false,
    sendding: false,
    canVoice: true,
    canBack: true,
    maxPictureCount: 9,
    message_choices_show_length: 5,
  })
  // Covers the request under way and an answer still being written. Only the last message is
  // looked at, which relies on the list being sorted by id.
  const waiting = computed(() => state.sendding || isBeingWritten(state.messages.at(-1)))
  let ws: EventBus | undefined

  async function call<N extends keyof AssistantCalls>(name: N, request: AssistantCalls[N]['request']) {
    const reply = await callAny((state.url || SERVICE) + name, { ...request, _token: state.ck })
    return reply?.data as AssistantCalls[N]['data'] | undefined
  }

  const isOpen = (chatid: unknown) => !!state.chat && String(chatid) === String(state.chat.id)
  const _add_messages = (records?: AssistantMessage[]) => mergeMessages(state.messages, records, state)

  // The default is worked out before state.chat changes, so it compares with the chat being left:
  // the same chat keeps its messages, another one starts empty.
  function open(chat: AssistantChat, messages = isOpen(chat.id) ? state.messages : []): void {
    state.messages = messages
    state.chat = chat
    state.chatid = chat.id || 0
  }

  const readySetup = oneAtATime(async () => {
    // Assigning undefined changes nothing, so a failed request leaves ck empty and the next line
    // marks the refusal. On later shows the ck is there and only setup runs again.
    if (!state.ck) Object.assign(state, (await $busy(() => $callapi('readyAIChat')))?.data)
    state.refused = !state.ck
    if (state.ck && !page.gone) await setup()
  })

  async function setup(): Promise<void> {
    const { chatid } = state
    const data = await call('initChat', chatid && chatid !== '0' ? { chatid } : {})
    // a talk that stands is not lost with one request at a return
    if (page.gone || (!data && state.setuped)) return
    if (!data) {
      await $toast('初始化会话失败!')
      $back()
      return
    }
    state.me = data.me
    state.define = { ...state.define, ...data.define }
    // the user may have gone to another chat meanwhile
    if (chatid === state.chatid) {
      // Opening comes before merging, since opening another chat empties the list and would take
      // the merged messages with it.
      if (data.chat) open(data.chat)
      _add_messages(data.messages)
    }
    if (data.ws) _init_ws(data.ws)
    state.setuped = true
  }

  function _init_ws({ url, channel, topic, attach }: AssistantBus): void {
    // Each return to the page sets up again; closing the old connection keeps two of them from
    // feeding onFrame.
    ws?.close()
    try {
      ws = $QXWS({ wsurl: url, channel, subscribe: { [topic]: onFrame }, onOpen })
      if (attach) ws.attach(attach)
    } catch (error) {
      console.error('the assistant has no connection', error)
      void $toast('WS连接失败,请退出后重新进入!')
    }
  }

  function onFrame(data: MessageFrame | string): void {
    // Even a frame for another chat, or one that cannot be read, shows that the line is alive.
    isHeard = true
    const frame = typeof data === 'string' ? recordIn<MessageFrame>(data) : data
    if (frame?.type === 'msgs' && isOpen(frame.chatid)) _add_messages(frame.msgs)
  }

  function onOpen(): void {
    // Tested before the flag is set: a first opening with no answer awaited fetches nothing, as
    // setup has just loaded the messages.
    if (state.ws_connected || waiting.value) void catchUp()
    state.ws_connected = true
  }

  /** Fetches what was pushed while nobody listened. */
  async function catchUp(): Promise<void> {
    const chatid = state.chat?.id
    if (!chatid) return
    const request = { chatid, size: LIST_SIZE, _token: state.ck }
    const data = (await askQuietly(actions, `${state.url || SERVICE}getChatMessages`, request))?.data as Messages | undefined
    if (isOpen(chatid)) _add_messages(data?.items)
  }

  /** since the last look */
  let isHeard = false
  // the pushes of an answer stay away where the line has died unseen, or cannot stand
  $setInterval(async () => {
    const isSilent = !isHeard
    isHeard = false
    // Silence means a whole interval without a frame. While a question is still being sent, there
    // is no answer to miss.
    if (!isSilent || !waiting.value || state.sendding) return
    await catchUp()
    // If the fetch has brought the finished answer, the connection is left as it is.
    if (!waiting.value) ws?.renew()
  }, ANSWER_TIME)

  /** Whether the service has taken the question. */
  async function _send_message(question: Question): Promise<boolean> {
    // An id of 0 becomes undefined as well, so a chat not yet created compares equal before and
    // after the request.
    const chatid = state.chat?.id || undefined
    state.sendding = true
    const data = await call('sendMessage', { chatid, ...question })
    state.sendding = false
    if (data && chatid === (state.chat?.id || undefined)) {
      // The list is passed on explicitly: a first question brings a new chat id, for which the
      // default would be an empty list.
      if (data.chat) open({ ...state.chat, ...data.chat }, state.messages)
      _add_messages(data.messages)
      // until now nothing told which pushes are this chat's
      if (!chatid) void catchUp()
    }
    return !!data
  }

  async function switchChat(chat: AssistantChat, silent = false): Promise<boolean> {
    // If message 7 stood at version 2 and a push made it 3 during the load, it is kept. If it
    // still stands at 2, it goes and returns only with the loaded list.
    const versions = new Map(state.messages.map(({ id, v }) => [id, v ?? 0]))
    const load = () => call('getChatMessages', { chatid: chat.id, size: LIST_SIZE })
    const data = await (silent ? load() : $busy(load))
    // A silent load gives way to a chat opened meanwhile; an ordinary one is itself the move to
    // its chat.
    if (!data || (silent && !isOpen(chat.id))) return false
    // the list replaces all but what has come since it was asked for, which may be newer
    open(chat, isOpen(chat.id) ? state.messages.filter(({ id, v }) => versions.get(id) !== (v ?? 0)) : [])
    _add_messages(data.items)
    // onFrame drops frames of chats that are not open, so an answer under way may have moved on
    // since the list was asked for.
    if (!silent && waiting.value) void catchUp()
    return true
  }

  const startNewTalk = oneAtATime(async () => {
    shieldTap()
    const chat = await $busy(() => call('newChat', {}))
    if (chat) open(chat, [])
  })

  async function reanswer({ id }: AssistantMessage): Promise<void> {
    shieldTap()
    const data = await $busy(() => call('reanswer', { m2id: id }))
    // The record comes either nested under message or as the reply itself, which then needs both
    // an id and a message.
    const answer = data?.message?.id ? data.message : data?.message && data.id ? (data as AssistantMessage) : undefined
    if (answer && state.messages.some((message) => message.id === id)) _add_messages([answer])
  }

  const refresh = () => (state.setuped ? state.chat && switchChat(state.chat, true) : readySetup())

  onShow(() => void readySetup())
  onUnload(() => ws?.close())

  return { state, waiting, call, _send_message, switchChat, startNewTalk, reanswer, refresh }
}
