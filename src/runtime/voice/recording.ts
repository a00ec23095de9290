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

/** Opens the microphone and records. Rejects when there is none, or no leave to use it. */
export async function recordVoice(settings: VoiceSettings): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const release = () => stream.getTracks().forEach((track) => track.stop())
  try {
    const recorder = new MediaRecorder(stream)
    const pieces: Blob[] = []
    recorder.ondataavailable = ({ data }) => pieces.push(data)
    const ended = new Promise((resolve) => (recorder.onstop = resolve))
    recorder.start()
    return {
      stop() {
        if (recorder.state !== 'inactive') recorder.stop()
        release()
      },
      async file() {
        const [mp3] = await Promise.all([needCode(() => import('./mp3')), ended])
        if (!mp3) throw new Error('加载失败')
        return mp3.asMp3(new Blob(pieces), settings.sampleRate, settings.numberOfChannels)
      },
    }
  } catch (error) {
    release()
    throw error
  }
}
