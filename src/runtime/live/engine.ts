import { createCapture } from './capture'
import { joinMesh } from './mesh'
import { createMixer, type Mixer } from './mixer'
import type { Credentials } from './relay'

export interface Quality {
  /** kbit a second */
  maxBitrate: number
  minBitrate: number
  videoWidth: number
  videoHeight: number
}

export interface EngineEvents {
  userVideoAvailable: (userId: string, available: boolean) => void
  remoteUserLeft: (userId: string) => void
  /** the own entry has an empty user id; 0 to 100 */
  userVoiceVolume: (userVolumes: { userId: string; volume: number }[]) => void
  /** the browser gives no sound before a tap, which has to unmute the remote audio */
  soundBlocked: () => void
  /** the system has taken the device away, as for a phone call, and the user is back */
  deviceLost: (device: 'camera' | 'microphone') => void
}

/** The audio and video of a live room: one of the two seams at which a cloud service can take the relay's place. */
export interface Engine {
  enterRoom(entry: Credentials & { roomId: number; role: 'anchor' | 'audience'; iceServers?: RTCIceServer[] }): void
  /** lets a member of the audience send sound */
  switchToPublishing(): void
  /** these three fail when the device is refused or missing */
  startLocalPreview(front: boolean, view: HTMLVideoElement): Promise<void>
  switchCamera(front: boolean): Promise<void>
  startLocalAudio(): Promise<void>
  stopLocalAudio(): void
  muteLocalAudio(muted: boolean): void
  reportVolumes(everyMs: number): void
  startRemoteView(userId: string, view: HTMLVideoElement): void
  muteAllRemoteAudio(muted: boolean): void
  setQuality(quality: Quality): void
  readonly music: Pick<Mixer, 'setVolumes' | 'playMusic' | 'pauseMusic'>
  /** switches camera and microphone off and leaves the room; no event comes after it */
  destroy(): void
}

export function createEngine(on: EngineEvents): Engine {
  const [camera, microphone] = [createCapture(), createCapture()]
  const pictures = new Map<string, MediaStreamTrack>()
  const voices = new Map<string, { peer: number; player: HTMLAudioElement }>()
  let mesh: ReturnType<typeof joinMesh> | undefined
  let mixer: Mixer | undefined
  let preview: HTMLVideoElement | undefined
  let [picture, voice]: (MediaStreamTrack | undefined)[] = []
  /** a camera's own sides are those of a phone that lies across */
  let size = { width: 1280, height: 720 }
  /** bits a second */
  let videoLimit: number | undefined
  let [isMuted, remoteMuted] = [false, false]
  let reports: ReturnType<typeof setInterval> | undefined
  const views = new Set<HTMLMediaElement>()

  function show(view: HTMLMediaElement, track: MediaStreamTrack): Promise<void> {
    views.add(view)
    view.srcObject = new MediaStream([track])
    return view.play()
  }

  /** Music is sent also where the microphone was refused. */
  function mixed(): Mixer {
    mixer ??= createMixer()
    mesh?.setTrack('audio', mixer.track)
    return mixer
  }

  const whenBlocked = ({ name }: Error) => name === 'NotAllowedError' && on.soundBlocked()

  /** A phone call stops sounds, pictures and devices, and the system gives back only some of them. */
  function revive(): void {
    if (document.visibilityState === 'hidden') return
    mixer?.resume()
    for (const view of views) if (view.paused && view.srcObject) view.play().catch(whenBlocked)
    if (camera.isLost()) on.deviceLost('camera')
    if (microphone.isLost()) on.deviceLost('microphone')
  }
  const returns = ['visibilitychange', 'click']
  for (const type of returns) document.addEventListener(type, revive, true)

  function receive({ peer, userId }: { peer: number; userId: string }, track: MediaStreamTrack): void {
    if (track.kind === 'video') {
      pictures.set(userId, track)
      return on.userVideoAvailable(userId, true)
    }
    const player = voices.get(userId)?.player ?? new Audio()
    voices.set(userId, { peer, player })
    player.muted = remoteMuted
    show(player, track).catch(whenBlocked)
  }

  function drop({ peer, userId }: { peer: number; userId: string }): void {
    const heard = voices.get(userId)
    if (heard?.peer !== peer) return
    heard.player.srcObject = null
    voices.delete(userId)
    if (pictures.delete(userId)) on.userVideoAvailable(userId, false)
  }

  async function switchCamera(front: boolean): Promise<void> {
    const track = await camera.start({ video: { ...size, facingMode: front ? 'user' : 'environment' } })
    if (!track) return
    mesh?.setTrack('video', (picture = track))
    if (preview) show(preview, track).catch(console.warn)
  }

  return {
    enterRoom({ roomId, role, iceServers = [], ...credentials }) {
      mesh = joinMesh(credentials, roomId, iceServers, { track: receive, dropped: drop, left: on.remoteUserLeft })
      if (videoLimit) mesh.limitVideo(videoLimit)
      if (role === 'anchor') mesh.publish(['audio', 'video'])
    },
    switchToPublishing: () => mesh?.publish(['audio']),
    startLocalPreview(front, view) {
      preview = view
      return switchCamera(front)
    },
    switchCamera,
    async startLocalAudio() {
      const track = await microphone.start({ audio: { echoCancellation: true } })
      if (!track) return
      track.enabled = !isMuted
      mixed().setMicrophone((voice = track))
    },
    stopLocalAudio() {
      microphone.stop()
      mixer?.setMicrophone()
    },
    muteLocalAudio(muted) {
      isMuted = muted
      if (voice) voice.enabled = !muted
    },
    reportVolumes(everyMs) {
      clearInterval(reports)
      reports = setInterval(() => on.userVoiceVolume(mixer ? [{ userId: '', volume: mixer.level() }] : []), everyMs)
    },
    startRemoteView(userId, view) {
      const track = pictures.get(userId)
      if (track) show(view, track).catch(console.warn)
    },
    muteAllRemoteAudio(muted) {
      remoteMuted = muted
      for (const { player } of voices.values()) {
        player.muted = muted
        if (!muted) player.play().catch(whenBlocked)
      }
    },
    setQuality({ maxBitrate, videoWidth, videoHeight }) {
      size = { width: videoHeight, height: videoWidth }
      picture?.applyConstraints(size).catch(console.warn)
      videoLimit = maxBitrate * 1000
      mesh?.limitVideo(videoLimit)
    },
    get music() {
      return mixed()
    },
    destroy() {
      clearInterval(reports)
      for (const type of returns) document.removeEventListener(type, revive, true)
      camera.stop()
      microphone.stop()
      mixer?.close()
      mesh?.close()
      for (const { player } of voices.values()) player.srcObject = null
      voices.clear()
      mesh = mixer = undefined
    },
  }
}
