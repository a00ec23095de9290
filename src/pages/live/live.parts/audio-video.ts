/*
 * Runs the live room's audio and video engine and turns its callbacks into refs for picture,
 * camera, microphone, volume and blocked sound. The host starts his camera and then his microphone
 * after `enter`; others watch the host's stream and may open a microphone themselves. The engine
 * exists from the first call until `release` clears the variable, after which the `engine?.` calls
 * do nothing. `micTurn` numbers the wishes for the microphone, so that one overtaken by a newer
 * one gives up.
 */
import { ref, watch, type Ref } from 'vue'
import { createEngine, type Engine } from '@/runtime/live/engine'
import type { Credentials } from '@/runtime/live/relay'
import { usePage } from '@/runtime/pages'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import type { RoomHost, RoomInitData } from '@/types/live/room'

interface Setting {
  initData: RoomInitData
  credentials: Credentials
  mcinfo: Partial<RoomHost>
  view: Readonly<Ref<HTMLVideoElement | null>>
  onHostLeft: () => void
  onMicChange: (open: boolean) => void
}

export type AudioVideo = ReturnType<typeof useAudioVideo>

const REPORT_EVERY = 300

const whyNot = (device: string, { name }: Error) =>
  name === 'NotAllowedError' ? `未获得${device}权限，请在设置中允许后重试` : `无法打开${device}，请检查设备后重试`

/** All that the room does with its audio and video engine. */
export function useAudioVideo({ initData: { user, room, rtc }, credentials, mcinfo, view, onHostLeft, onMicChange }: Setting) {
  const page = usePage()
  const isHost = user.type === 'anchor'
  const isFrontCamera = ref(false)
  const hasPicture = ref(false)
  const cameraFailed = ref(false)
  const micOpen = ref(false)
  const volume = ref(0)
  const soundBlocked = ref(false)

  /** nothing once it is released: steps that were waiting then do nothing */
  let engine: Engine | undefined = createEngine({
    userVideoAvailable(userId, available) {
      if (isHost) return
      if (!mcinfo.userID) return void (available && $toast('无远端用户'))
      if (userId !== mcinfo.userID) return
      hasPicture.value = available
      if (available && view.value) engine?.startRemoteView(userId, view.value)
    },
    remoteUserLeft: (userId) => userId === mcinfo.userID && onHostLeft(),
    userVoiceVolume(volumes) {
      // The first entry present wins, whatever its volume: with the user's own at 0 and the host's
      // at 60 the result is 0.
      const own = [user.userId, mcinfo.userID, ''].map((id) => volumes.find(({ userId }) => userId === id)).find(Boolean)
      volume.value = Math.min(100, Math.max(0, Number(own?.volume) || 0))
    },
    soundBlocked: () => (soundBlocked.value = true),
    deviceLost: (device) => void (device === 'camera' ? startCamera() : micOpen.value && setMic(true)),
  })

  async function useCamera(start: Promise<void> | undefined): Promise<void> {
    try {
      await start
      cameraFailed.value = false
      hasPicture.value = true
    } catch (error) {
      cameraFailed.value = true
      hasPicture.value = false
      // After a release the failure is still recorded, but the user is no longer told.
      if (engine) void $msg(whyNot('摄像头', error as Error))
    }
  }

  const startCamera = () => useCamera(engine?.startLocalPreview(isFrontCamera.value, view.value!))
  // The flag turns before the camera does and a failure does not turn it back, so a later
  // `startCamera` tries the side last asked for.
  const flipCamera = () => useCamera(engine?.switchCamera((isFrontCamera.value = !isFrontCamera.value)))

  let micTurn = 0
  /** The newest wish holds; closing never waits. */
  async function setMic(open: boolean): Promise<void> {
    // If opening takes turn 1 and the user closes while the browser still asks, closing takes turn
    // 2 and finishes at once; turn 1 then finds itself outdated and leaves `micOpen` alone.
    const turn = ++micTurn
    const isWanted = () => turn === micTurn && !!engine
    if (open) {
      // A viewer has entered as audience and has to change over first; the host is an anchor from
      // the start.
      if (!isHost) engine?.switchToPublishing()
      engine?.reportVolumes(REPORT_EVERY)
      try {
        await engine?.startLocalAudio()
      } catch (error) {
        if (!isWanted()) return
        // one that was open is so no more
        if (micOpen.value) onMicChange(false)
        micOpen.value = false
        return void $msg(whyNot('麦克风', error as Error))
      }
      if (!isWanted()) return
    } else engine?.stopLocalAudio()
    engine?.muteLocalAudio(!open)
    micOpen.value = open
    if (engine) onMicChange(open)
  }

  async function enter(): Promise<void> {
    // A release during this pause clears the engine, and then no room is entered.
    await $sleep(200)
    try {
      engine?.enterRoom({
        ...credentials,
        userID: user.userId,
        roomId: Number(room.roomId),
        role: isHost ? 'anchor' : 'audience',
        iceServers: rtc.iceServers,
      })
    } catch (error) {
      console.error('the audio and video room was not entered', error)
    }
    // the browser's questions for leave may stand for long: the room goes on meanwhile
    if (isHost && engine) void startCamera().then(() => (micTurn ? undefined : setMic(true)))
  }

  function hear(): void {
    soundBlocked.value = false
    // Only a viewer is muted while the page is hidden; the host goes on hearing the others.
    engine?.muteAllRemoteAudio(!isHost && !page.shown)
  }
  watch(() => page.shown, hear, { immediate: true })

  function silence(): void {
    // Outdates an opening that still waits, and keeps `enter` from opening the host's microphone
    // after his camera. Unlike `setMic(false)`, this does not call `onMicChange`.
    micTurn++
    engine?.stopLocalAudio()
    micOpen.value = false
  }

  function release(): void {
    // Comes first, while there is still an engine whose audio can be stopped.
    silence()
    engine?.destroy()
    engine = undefined
    hasPicture.value = false
  }

  return {
    isFrontCamera,
    hasPicture,
    cameraFailed,
    micOpen,
    volume,
    soundBlocked,
    enter,
    startCamera,
    flipCamera,
    setMic,
    hear,
    silence,
    release,
    // A function, because a plain property would go on holding the destroyed engine after
    // `release`.
    engine: () => engine,
  }
}
