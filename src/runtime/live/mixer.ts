/**
 * Mixes through a Web Audio graph with two gains: the voice passes a meter into the outgoing
 * stream, while the music goes both into that stream and to the phone's own loudspeaker. The voice
 * is not played locally, so the speaker does not hear himself. The outgoing track stays the same
 * when the microphone is changed or taken away, so whoever sends it need not swap it.
 */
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
  let musicPlays = false

  function musicPlayer(): HTMLAudioElement {
    if (player) return player
    player = Object.assign(new Audio(), { crossOrigin: 'anonymous' })
    // An element can be given to only one source node, so a single player is made at first need
    // and reused for every piece of music.
    context.createMediaElementSource(player).connect(music)
    return player
  }

  /** Goes on after a phone call, which stops every sound. */
  function resume(): void {
    if (context.state !== 'running' && context.state !== 'closed') context.resume().catch(console.info)
    if (musicPlays && player?.paused && !player.ended) player.play().catch(console.warn)
  }

  return {
    resume,
    track: output.stream.getAudioTracks()[0]!,
    setMicrophone(track?: MediaStreamTrack): void {
      // The old source is unhooked first, or both microphones would be heard; without a track the
      // voice falls silent.
      microphone?.disconnect()
      microphone = track && context.createMediaStreamSource(new MediaStream([track]))
      microphone?.connect(voice)
      if (track) resume()
    },
    setVolumes(volumes: { voice: number; music: number }): void {
      voice.gain.value = volumes.voice
      music.gain.value = volumes.music
    },
    /** of the voice, 0 to 100 */
    level(): number {
      meter.getFloatTimeDomainData(samples)
      // The root lifts quiet voices: a peak of 0.25 gives 50, not 25. The meter sits behind the
      // voice's gain, so the volume counts too.
      return Math.min(100, Math.round(Math.sqrt(Math.max(...samples.map(Math.abs))) * 100))
    },
    playMusic(url: string, onEnd: () => void): void {
      musicPlays = true
      Object.assign(musicPlayer(), { src: url, onended: onEnd }).play().catch(console.warn)
    },
    pauseMusic(paused: boolean): void {
      musicPlays = !paused
      if (paused) player?.pause()
      else player?.play().catch(console.warn)
    },
    close(): void {
      musicPlays = false
      player?.pause()
      void context.close()
    },
  }
}
