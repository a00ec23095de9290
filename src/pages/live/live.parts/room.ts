import { onMounted, onScopeDispose, reactive, ref, shallowRef, type Ref } from 'vue'
import { toggleMark } from '@/features/live/mark-room'
import { onBackPress, onShow, onUnload, usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $apiurl } from '@/services/config/config'
import { $ttsSound, speakText } from '@/services/device/sounds'
import { $msg } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import type { ProductPanel, RoomHost, RoomInitData, RoomRole } from '@/types/live/room'
import { ON_AIR } from '@/types/social/social'
import { useAudioVideo } from './audio-video'
import { createChat } from './chat'
import { createCoHosting } from './co-hosting'
import { useHeartbeat } from './heartbeat'
import { useProducts } from './products'
import { useSettings } from './settings'

export type LiveSession = ReturnType<typeof useRoom>

const isStaffRole = (role: RoomRole) => role === 'anchor' || role === 'assistant'

/** One stay in a room, from entering to leaving. */
export function useRoom(initData: RoomInitData, view: Readonly<Ref<HTMLVideoElement | null>>) {
  const actions = usePageActions()
  const { $back, $busy, $callapi, $query } = actions
  const page = usePage()
  const { user, rtc } = initData
  const room = reactive({ ...initData.room })
  const mcinfo = reactive<Partial<RoomHost>>({ ...initData.mc })
  const rid = room.id
  const isHost = user.type === 'anchor'
  const isStaff = isStaffRole(user.type)
  const credentials = {
    server: `${$apiurl.replace(/^http/, 'ws')}/bus/live`,
    sdkAppID: rtc.sdkAppID,
    userID: rtc.userID,
    userSig: rtc.userSig,
  }
  const shopCart = shallowRef<ProductPanel | null>()
  const hasEnded = ref(false)

  const av = useAudioVideo({ initData, credentials, mcinfo, view, onHostLeft: () => void closedByHost(), onMicChange })
  const settings = useSettings(av, initData.musics)
  const { setupObj } = settings
  const chat = createChat(initData, credentials, {
    line({ name, content, type }, from) {
      if (isStaff && type === 'enter' && from !== user.userId && setupObj.audienceVolume === 'open') void $ttsSound('02.mp3')
      if (isHost && setupObj.voiceBroadcast) void speakText(`${name}${content}`)
    },
    event(name, data, { from, role }) {
      if (name !== 'PUSH_PRODUCT') void coHosting.onEventData(name, data, from)
      else if (isStaffRole(role)) void products.show(data.pid as number, true)
    },
  })
  const products = useProducts(rid, chat, isStaff)
  const coHosting = createCoHosting(actions, {
    user,
    mcinfo,
    chat,
    setMic: av.setMic,
    ring: () => setupObj.micVolume === 'bell' && $ttsSound('10.mp3'),
  })

  const reportMic = (mic: boolean) => void $callapi('live/updateUserState', { rid, stated: { id: user.id, mic } })

  function onMicChange(mic: boolean): void {
    void chat.sendEventMessage('USER_STATE_CHANGE', { id: user.id, mic })
    reportMic(mic)
  }

  useHeartbeat(isHost ? 5000 : 30_000, async () => {
    const state = hasEnded.value ? undefined : (await $callapi('live/roomHeartBeat', { rid, utype: user.type }))?.data
    if (!state || hasEnded.value) return
    Object.assign(room, state.room)
    Object.assign(mcinfo, state.mc)
    if (Number(room.status) !== ON_AIR) void leave()
    else if (av.micOpen.value) reportMic(true)
  })

  let entering: Promise<void> | undefined
  /** Tells the server of the stay, which answers with the products; once more where that has failed. */
  const enter = () =>
    (entering ??= (async () => {
      shopCart.value = (await $callapi('live/enterLiveRoom', { rid, utype: user.type }))?.data?.shopCart
      entering = undefined
    })())

  onMounted(async () => {
    await av.enter()
    if (!hasEnded.value) await enter()
  })

  /** Ends the engine and the chat; tells whether they still ran. */
  function release(dismiss = true): boolean {
    if (hasEnded.value) return false
    hasEnded.value = true
    av.release()
    chat.cleanup(dismiss)
    return true
  }

  const exit = (close?: boolean) => void (release(close !== undefined) && $callapi('live/leaveLiveRoom', { rid, close }))

  let isLeaving = false
  /** a notice waits until the room is on top again */
  let onReturn: (() => void) | undefined
  const whenOnTop = () => new Promise<void>((resolve) => (page.shown ? resolve() : (onReturn = resolve)))
  onShow(() => onReturn?.())

  async function leave(notice?: string): Promise<void> {
    if (isLeaving || hasEnded.value) return
    isLeaving = true
    if (isHost) {
      av.silence()
      void chat.sendEventMessage('ROOM_CLOSE')
      await $busy(() => $sleep(1000))
    }
    exit(isHost)
    if (notice) await whenOnTop().then(() => $msg(notice))
    $back()
  }

  const closedByHost = () => leave('当前直播间已关闭！')

  async function quit(): Promise<void> {
    if (await $query(isHost ? '请问是否确定关闭直播间' : '请问是否确定退出直播间?')) await leave()
  }

  async function follow(): Promise<void> {
    if ((await toggleMark(actions, room)) && room.ismarked) void chat.sendMessage('关注了直播间')
  }

  onBackPress(() => {
    const stays = !hasEnded.value
    void leave()
    return stays
  })
  onUnload(() => exit())
  onScopeDispose(() => exit())

  const isRunning = () => !isLeaving && !hasEnded.value

  return { room, mcinfo, isHost, isStaff, shopCart, enter, av, chat, products, coHosting, settings, follow, quit, release, isRunning }
}
