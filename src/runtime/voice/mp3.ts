import { registerMp3Encoder } from '@mediabunny/mp3-encoder'
import { AudioBufferSource, BufferTarget, Mp3OutputFormat, Output, Quality } from 'mediabunny'

// browsers write no MP3 themselves; this is the LAME encoder (https://lame.sourceforge.io, LGPL)
registerMp3Encoder()

const BITRATE = 32_000

type Samples = Float32Array<ArrayBuffer>

/** Pieces of sound, each with its samples by channel, as one. */
function joined(pieces: Samples[][], sampleRate: number, numberOfChannels: number): AudioBuffer {
  const length = pieces.reduce((sum, [first]) => sum + first!.length, 0)
  const sound = new AudioBuffer({ length: length || 1, sampleRate, numberOfChannels })
  let at = 0
  for (const piece of pieces) {
    piece.forEach((samples, channel) => sound.copyToChannel(samples, channel, at))
    at += piece[0]!.length
  }
  return sound
}

/** Samples that were recorded at one rate, as MP3 with another. */
export async function asMp3(pieces: Samples[][], recordedRate: number, sampleRate: number, channels: number): Promise<File> {
  const recorded = joined(pieces, recordedRate, channels)
  const mixer = new OfflineAudioContext(channels, Math.ceil(recorded.duration * sampleRate), sampleRate)
  const player = new AudioBufferSourceNode(mixer, { buffer: recorded })
  player.connect(mixer.destination)
  player.start()

  const output = new Output({ format: new Mp3OutputFormat({ xingHeader: false }), target: new BufferTarget() })
  const source = new AudioBufferSource({ codec: 'mp3', quality: new Quality({ bitrate: BITRATE }) })
  output.addAudioTrack(source)
  await output.start()
  await source.add(await mixer.startRendering())
  await output.finalize()
  return new File([output.target.buffer!], 'voice.mp3', { type: 'audio/mpeg' })
}
