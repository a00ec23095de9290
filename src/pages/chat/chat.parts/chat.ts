/*
 * Keeps reactive chat state over one connection. Until a user is known, an opening of the line
 * runs start(), which introduces the user, enters a given room and loads the list of rooms; after
 * that an opening only catches up. Messages come from loadMessages(), from pushes and from the
 * reply to send(); those of the open room end in list(), which merges them by id and asks for
 * translations. state.room and showroomlist together decide which room counts as read and whether
 * presence is polled.
 */
import { computed, onScopeDispose, reactive, watch } from 'vue'
import { asList } from '@/services/format/list'
import { MESSAGE_TYPES, type ChatApp, type ChatConstants, type ChatMessage, type ChatOpening } from '@/types/chat/chat'
import type { ChatRoom, ChatUser, Translation } from '@/types/chat/chat'
import { connectChat, type Access } from './connection'
import { lineOf, type Line } from './content'

const ROOMS = 1000
const MESSAGES = 50
const FIRST_POLL = 1000
const POLL_PERIOD = 30_000

type Fetch = 'loading' | 'failed' | 'done'

export type Chat = ReturnType<typeof useChat>

/** The user's rooms and the messages of the open one, kept in step with the chat service. */
export function useChat(access: () => Access & { baseurl: string; rawdata: ChatOpening }, onUnread: (room: ChatRoom) => void) {
  const state = reactive({
    app: null as ChatApp | null,
    global: {} as ChatConstants,
    user: null as ChatUser | null,
    failed: false,
    rooms: [] as ChatRoom[],
    roomsFetch: 'loading' as Fetch,
    room: null as ChatRoom | null,
    /** of the open room, oldest first */
    msglist: [] as Line[],
    msglistFetch: 'loading' as Fetch,
    /** id of the room with which the chat began */
    firstRoom: undefined as number | undefined,
    showroomlist: true,
    onlinecount: 0,
    onlineuserids: [] as number[],
    sendding: false,
  })
  const setting = computed(() => state.app?.setting ?? {})
  // Sorts a copy, as sort() works in place and would change the state from within a computed. A
  // room without a last message counts as 0 and comes last.
  const rooms = computed(() => [...state.rooms].sort((a, b) => (b.lastmsg?.id ?? 0) - (a.lastmsg?.id ?? 0)))
  const msgcount = computed(() => state.rooms.reduce((sum, room) => sum + room.msgcount, 0))
  const imageUrl = (path?: string | null) => (path?.startsWith('/') ? access().baseurl + path : (path ?? ''))
  const facesets = computed(() => asList(setting.value.facesets))
  const faceMap = computed(
    () => new Map(facesets.value.flatMap(({ faces }) => asList(faces)).map(({ title, url }) => [title, imageUrl(url)])),
  )

  const { call, attach, reconnect } = connectChat(access, {
    subscribe: { message: arrive, translated: takeTranslation, event: () => {} },
    onOpen: () => void (state.user ? catchUp() : start()),
    onError() {
      state.failed = true
      for (const fetch of ['roomsFetch', 'msglistFetch'] as const) if (state[fetch] === 'loading') state[fetch] = 'failed'
    },
  })
  watch(
    () => access().lang,
    (lang) => attach({ lang }),
  )

  // start() may add a timeout to this list. Timeouts and intervals share one set of ids in a
  // browser, so clearInterval ends both.
  const polls = [setInterval(pollPresence, POLL_PERIOD)]
  onScopeDispose(() => polls.forEach(clearInterval))

  async function start(): Promise<void> {
    const { token, rawdata } = access()
    state.failed = false
    const init = await call('init', {})
    // A target wins over a roomid: with both set, makePair is called. A failed init skips this
    // call.
    const setup = init && (await call(rawdata.target ? 'makePair' : rawdata.roomid ? 'joinRoom' : 'setup', { token, ...rawdata }))
    // After a failure user stays null, so the next opening of the line runs start() again.
    state.failed = !setup?.user
    if (!init || !setup?.user) return
    Object.assign(state, { app: init.app ?? {}, global: init.global ?? {}, user: setup.user, firstRoom: setup.room?.id })
    attach({ user_id: setup.user.id })
    if (setup.room) {
      enter(setup.room)
      polls.push(setTimeout(pollPresence, FIRST_POLL))
    }
    // Comes after enter(), so that isShown() already holds for the entered room and its count is
    // set to 0.
    await loadRooms()
  }

  /** A new connection fetches whatever is missing. */
  function retry(): void {
    Object.assign(state, { failed: false, roomsFetch: 'loading', msglistFetch: 'loading' })
    reconnect()
  }

  /** Fetches what was said while the line was down. */
  async function catchUp(): Promise<void> {
    await Promise.all([loadRooms(), state.room && !state.showroomlist && loadMessages(state.room.id)])
  }

  // Both tests are needed: nothing here clears state.room when the list of rooms is on view.
  const isShown = (roomid: number) => state.room?.id === roomid && !state.showroomlist

  async function loadRooms(): Promise<void> {
    const data = await call('getRooms', { size: ROOMS }, true)
    state.roomsFetch = data ? 'done' : 'failed'
    if (data) state.rooms = asList(data.items).map((room) => ({ ...room, msgcount: isShown(room.id) ? 0 : Number(room.msgcount) || 0 }))
  }

  function enter(room: ChatRoom): void {
    // Entering the same room again keeps its lines while the answer is awaited.
    if (room.id !== state.room?.id) state.msglist = []
    state.room = room
    state.showroomlist = false
    attach({ room_id: room.id })
    void loadMessages(room.id)
  }

  function openRoom(room: ChatRoom): void {
    enter(room)
    void pollPresence()
  }

  async function loadMessages(roomid: number): Promise<void> {
    state.msglistFetch = 'loading'
    const data = await call('getMessages', { roomid, size: MESSAGES })
    // The user may have opened another room meanwhile; the late answer must touch neither its
    // messages nor its fetch state.
    if (state.room?.id !== roomid) return
    state.msglistFetch = data ? 'done' : 'failed'
    if (!data) return
    list(asList(data.items))
    // Searched by id, since loadRooms() replaces the entries with copies and state.room need not
    // be one of them.
    for (const room of state.rooms) if (room.id === roomid) room.msgcount = 0
  }

  /** Adds to the open room what it does not hold yet. */
  function list(messages: ChatMessage[]): void {
    const { lang } = access()
    // With 5 and 7 held, an answer of 6 and 7 adds only 6, and the sorted list is 5, 6, 7.
    const lines = messages.filter(({ id, type }) => type !== 'ticks' && !state.msglist.some((line) => line.id === id)).map(lineOf)
    state.msglist = [...state.msglist, ...lines].sort((a, b) => a.id - b.id)
    const msgids = lines.filter((line) => line.type === MESSAGE_TYPES.text && line.lang !== lang).map(({ id }) => id)
    if (msgids.length) void call('transMessages', { msgids, lang }, true).then((all) => asList(all).forEach(takeTranslation))
  }

  function takeTranslation({ id, translation }: Translation): void {
    for (const line of state.msglist) if (line.id === id) line.translation = translation
  }

  /** ids; what the user sends arrives twice, as a reply and as a push */
  const arrived = new Set<number>()

  function arrive(message?: ChatMessage): void {
    if (!message || message.type === 'ticks' || arrived.has(message.id)) return
    arrived.add(message.id)
    if (message.room_id === state.room?.id) list([message])
    const room = state.rooms.find(({ id }) => id === message.room_id)
    // A room not yet listed comes with its count from the service, so nothing is counted here and
    // onUnread is not called.
    if (!room) return void loadRooms()
    // An older message that comes late does not replace a newer one: with 12 as the last, 11
    // leaves it in place.
    if (message.id > (room.lastmsg?.id ?? 0)) room.lastmsg = lineOf(message)
    if (isShown(room.id)) return
    room.msgcount++
    onUnread(room)
  }

  async function pollPresence(): Promise<void> {
    const data = state.room && !state.showroomlist ? await call('getOnlineCount', { roomid: state.room.id }, true) : undefined
    if (data && data.count !== state.onlinecount) Object.assign(state, { onlinecount: data.count, onlineuserids: data.userids })
  }

  /** Whether it was saved. One message is under way at a time. */
  async function send(content: string | object, msgtype = 'text', roomid = state.room?.id): Promise<boolean> {
    if (state.sendding || roomid === undefined) return false
    state.sendding = true
    const text = typeof content === 'string' ? content : JSON.stringify(content)
    const message = await call('sendMessage', { content: text, msgtype, roomid, lang: access().lang })
    // call() answers a failure with undefined, so this line is reached then too and the next
    // message can be sent.
    state.sendding = false
    // If the push came first, arrived already holds the id and nothing is added or counted twice.
    arrive(message)
    return !!message
  }

  function reportTyping(content: string): void {
    if (!state.room || !setting.value.rtinput || state.user?.type === state.global.usertype?.service) return
    const roomid = state.room.id
    void call('sendRoomEvent', { roomid, eventype: 'input', data: { content, roomid } }, true)
  }

  return { state, setting, rooms, msgcount, facesets, faceMap, imageUrl, call, retry, openRoom, send, reportTyping }
}
