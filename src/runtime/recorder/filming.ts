/*
 * Turns a live camera stream into a video file of a fixed size. A timer paints the camera's
 * picture onto the canvas, and a recorder takes the canvas's pictures together with the
 * microphone's sound. The same timer measures the time and ends a recording at its greatest
 * length. The recorder's stop handler then makes the file and sets `take`, which freezes the
 * canvas while it is set.
 */
import { onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import type { RecorderOptions, Take } from './options'

const FPS = 30
const BITS_A_PIXEL: Record<string, number> = { SSD: 4, HD: 2.8, SD: 1.8, LD: 1 }
/** what every phone plays comes first */
const KINDS = ['video/mp4;codecs=avc1,mp4a.40.2', 'video/mp4;codecs=avc1', 'video/webm', 'video/mp4']

function sizeOf({ setResolutionMode, setRatioMode }: RecorderOptions): { width: number; height: number } {
  const side = parseInt(setResolutionMode, 10) || 720
  const [across = 9, down = 16] = setRatioMode.split('/').map(Number)
  // Rounds to even numbers: "480p" at "9/16" gives 480 by 854, from 853.3.
  const even = (share: number) => 2 * Math.round((side * share) / Math.min(across, down) / 2)
  return { width: even(across), height: even(down) }
}

/**
 * Shows the camera on a canvas and records that: so the video has the asked size whichever way a phone turns and
 * crops its camera's picture. All of it ends with the component.
 */
export function useFilming(canvas: Readonly<Ref<HTMLCanvasElement | null>>, options: RecorderOptions, side: Ref<'back' | 'front'>) {
  const size = sizeOf(options)
  const state = ref<'starting' | 'ready' | 'recording' | 'refused' | 'missing'>('starting')
  /** ms recorded so far */
  const elapsed = ref(0)
  const take = shallowRef<Take>()
  const camera = Object.assign(document.createElement('video'), { muted: true, playsInline: true })
  let stream: MediaStream | undefined
  let recorder: MediaRecorder | undefined
  let startedAt = 0
  // Raised by each `release`, so that an `open` still waiting for its camera can tell that it has
  // been overtaken or the component has ended.
  let round = 0

  function release(): void {
    round++
    for (const track of stream?.getTracks() ?? []) track.stop()
  }

  async function open(): Promise<void> {
    release()
    const mine = round
    state.value = 'starting'
    const longer = Math.max(size.width, size.height)
    const video = { facingMode: side.value === 'front' ? 'user' : 'environment', width: { ideal: longer } }
    try {
      const ask = (audio: boolean) => navigator.mediaDevices.getUserMedia({ video, audio })
      // without a microphone the video is silent
      const opened = await ask(true).catch(() => ask(false))
      // `stream` never held this one, so no later `release` would stop it.
      if (mine !== round) return opened.getTracks().forEach((track) => track.stop())
      camera.srcObject = stream = opened
      await camera.play()
      state.value = 'ready'
    } catch (error) {
      if (mine === round) state.value = (error as Error).name === 'NotAllowedError' ? 'refused' : 'missing'
    }
  }

  function draw(): void {
    if (state.value === 'recording') elapsed.value = Math.min(performance.now() - startedAt, options.setMaxDuration)
    if (elapsed.value >= options.setMaxDuration) stop()
    const { videoWidth, videoHeight } = camera
    if (!videoWidth || take.value) return
    // The larger scale fills the canvas and crops the rest: 1280 by 720 onto 720 by 1280 scales by
    // 1.78 to about 2276 by 1280, with some 778 cut off at the left and right.
    const scale = Math.max(size.width / videoWidth, size.height / videoHeight)
    const [width, height] = [videoWidth * scale, videoHeight * scale]
    canvas.value?.getContext('2d')!.drawImage(camera, (size.width - width) / 2, (size.height - height) / 2, width, height)
  }

  function start(): void {
    if (state.value !== 'ready' || !canvas.value) return
    const pictures = canvas.value.captureStream(FPS)
    const parts: Blob[] = []
    const mimeType = KINDS.find((kind) => MediaRecorder.isTypeSupported(kind))
    // HD at 720 by 1280 asks for 921600 * 2.8 = 2580480 bits a second; an unknown quality counts
    // as HD.
    recorder = new MediaRecorder(new MediaStream([...pictures.getTracks(), ...stream!.getAudioTracks()]), {
      mimeType,
      videoBitsPerSecond: size.width * size.height * (BITS_A_PIXEL[options.setVideoQualit] ?? BITS_A_PIXEL.HD!),
      videoKeyFrameIntervalCount: options.setGop,
    } as MediaRecorderOptions)
    recorder.ondataavailable = ({ data }) => parts.push(data)
    recorder.onstop = () => {
      // Only the canvas's tracks end here; the microphone's belong to `stream` and serve the next
      // recording.
      for (const track of pictures.getTracks()) track.stop()
      const type = mimeType?.split(';')[0] ?? 'video/webm'
      const file = new File(parts, `video.${type.split('/')[1]}`, { type })
      // Must read `elapsed` before it is reset below.
      if (file.size && elapsed.value >= options.setMinDuration) take.value = { file, duration: elapsed.value / 1000, ...size }
      elapsed.value = 0
      state.value = 'ready'
    }
    recorder.start()
    startedAt = performance.now()
    state.value = 'recording'
  }

  /** What is shorter than the least length is dropped. */
  function stop(): void {
    // `draw` may call this again before `onstop` has reset `elapsed`; the check makes that
    // harmless.
    if (recorder?.state === 'recording') recorder.stop()
  }

  const timer = setInterval(draw, 1000 / FPS)
  // a phone gives an app in the background no pictures
  document.addEventListener('visibilitychange', stop)
  watch(side, open, { immediate: true })
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', stop)
    clearInterval(timer)
    stop()
    release()
  })
  return { size, state, elapsed, take, start, stop }
}
