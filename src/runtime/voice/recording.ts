import { needCode } from '../need-code'

export interface VoiceSettings {
  format: 'mp3'
  sampleRate: number
  numberOfChannels: number
}

export interface Recording {
  /** Ends it and lets go of the microphone. */
  stop(): void
  /** What was recorded, once it has ended. */
  file(): Promise<File>
}

/** Hands over what goes through it. Runs beside the page, which has no address for it to be fetched from. */
const TAP = `registerProcessor('tap', class extends AudioWorkletProcessor {
  process([sound]) {
    if (sound.length) this.port.postMessage(sound)
    return true
  }
})`

/**
 * Opens the microphone and records. Rejects when there is none, or no leave to use it. The samples themselves are kept:
 * not every browser can read again what its own recorder writes.
 */
export async function recordVoice({ sampleRate, numberOfChannels }: VoiceSettings): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  let context: AudioContext | undefined
  function stop(): void {
    stream.getTracks().forEach((track) => track.stop())
    context?.close().catch(() => {})
    context = undefined
  }
  try {
    // while the microphone is open it may run, however long ago the last tap was
    context = new AudioContext()
    const address = URL.createObjectURL(new Blob([TAP], { type: 'text/javascript' }))
    await context.audioWorklet.addModule(address).finally(() => URL.revokeObjectURL(address))
    const tap = new AudioWorkletNode(context, 'tap', { channelCount: numberOfChannels, channelCountMode: 'explicit' })
    const pieces: Float32Array<ArrayBuffer>[][] = []
    tap.port.onmessage = ({ data }) => pieces.push(data)
    // tones that the lower rate cannot hold would come back as noise
    const [soften, softenMore] = [1, 2].map(() => new BiquadFilterNode(context!, { frequency: 0.42 * sampleRate }))
    context.createMediaStreamSource(stream).connect(soften!).connect(softenMore!).connect(tap).connect(context.destination)
    context.resume().catch(() => {})
    const recordedRate = context.sampleRate
    return {
      stop,
      async file() {
        const mp3 = await needCode(() => import('./mp3'))
        if (!mp3) throw new Error('加载失败')
        return mp3.asMp3(pieces, recordedRate, sampleRate, numberOfChannels)
      },
    }
  } catch (error) {
    stop()
    throw error
  }
}
