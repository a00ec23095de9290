import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { needCode } from '../need-code'
import { loadReader, readCode, type ScannedCode } from './code-reader'

const PAUSE = 60
const PAUSE_AFTER_FAILURE = 1000
const wanted: MediaStreamConstraints = { video: { facingMode: 'environment', width: { ideal: 1920 }, height: { ideal: 1080 } } }

export interface CodeCamera {
  /** why there is no picture: the user refused, or there is no camera */
  problem: Ref<'' | 'refused' | 'missing'>
  /** whether the light is on; undefined where the camera has none */
  light: Ref<boolean | undefined>
  switchLight: () => Promise<void>
}

/**
 * Shows the camera in a video element and reads codes from its picture. `onCode` gets one code at a time; the
 * next one is looked for when its promise has settled. The camera is off while the app is in the background, and ends
 * with the component.
 */
export function useCodeCamera(video: Readonly<Ref<HTMLVideoElement | null>>, onCode: (code: ScannedCode) => unknown): CodeCamera {
  const problem: CodeCamera['problem'] = ref('')
  const light = ref<boolean>()
  let track: MediaStreamTrack | undefined
  let round = 0

  async function start(): Promise<void> {
    const mine = ++round
    try {
      const stream = await navigator.mediaDevices.getUserMedia(wanted)
      const [newTrack] = stream.getVideoTracks()
      if (mine !== round || !video.value) return newTrack!.stop()
      track = newTrack!
      light.value = 'torch' in (track.getCapabilities?.() ?? {}) ? false : undefined
      problem.value = ''
      video.value.srcObject = stream
      await video.value.play()
      // the user hears of a reader that stays away; each look at the picture asks for it again
      await needCode(loadReader)
      await readOn(() => mine === round)
    } catch (error) {
      if (mine === round) problem.value = (error as Error).name === 'NotAllowedError' ? 'refused' : 'missing'
    }
  }

  async function readOn(goesOn: () => boolean): Promise<void> {
    while (goesOn()) {
      let pause = PAUSE
      try {
        const code = video.value?.videoWidth ? await readCode(video.value, video.value.videoWidth, video.value.videoHeight) : undefined
        if (code && goesOn()) await onCode(code)
      } catch (error) {
        console.warn('no code could be read', error)
        pause = PAUSE_AFTER_FAILURE
      }
      await new Promise((resolve) => setTimeout(resolve, pause))
    }
  }

  function stop(): void {
    round++
    track?.stop()
    track = undefined
  }

  async function switchLight(): Promise<void> {
    const torch = !light.value
    await track?.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] })
    light.value = torch
  }

  const follow = () => (document.visibilityState === 'visible' ? void start() : stop())
  document.addEventListener('visibilitychange', follow)
  watch(video, (element) => element && void start())
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', follow)
    stop()
  })
  return { problem, light, switchLight }
}
