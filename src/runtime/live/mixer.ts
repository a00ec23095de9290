export type Mixer = ReturnType<typeof createMixer>

/** Makes one sound of the microphone and the background music, each at its volume from 0 to 1. */
export function createMixer() {
  const context = new AudioContext()
  const output = context.createMediaStreamDestination()
  const [voice, music, meter] = [context.createGain(), context.createGain(), context.createAnalyser()]
  voice.connect(meter).connect(output)
  music.connect(output)
  music.connect(context.destination)
  const samples = new Float32Array(meter.fftSize)
  let microphone: MediaStreamAudioSourceNode | undefined
  let player: HTMLAudioElement | undefined

  function musicPlayer(): HTMLAudioElement {
    if (player) return player
    player = Object.assign(new Audio(), { crossOrigin: 'anonymous' })
    context.createMediaElementSource(player).connect(music)
    return player
  }

  return {
    track: output.stream.getAudioTracks()[0]!,
    setMicrophone(track?: MediaStreamTrack): void {
      microphone?.disconnect()
      microphone = track && context.createMediaStreamSource(new MediaStream([track]))
      microphone?.connect(voice)
      if (track) void context.resume()
    },
    setVolumes(volumes: { voice: number; music: number }): void {
      voice.gain.value = volumes.voice
      music.gain.value = volumes.music
    },
    /** of the voice, 0 to 100 */
    level(): number {
      meter.getFloatTimeDomainData(samples)
      return Math.min(100, Math.round(Math.sqrt(Math.max(...samples.map(Math.abs))) * 100))
    },
    playMusic(url: string, onEnd: () => void): void {
      Object.assign(musicPlayer(), { src: url, onended: onEnd }).play().catch(console.warn)
    },
    pauseMusic: (paused: boolean) => void (paused ? player?.pause() : player?.play().catch(console.warn)),
    close(): void {
      player?.pause()
      void context.close()
    },
  }
}
