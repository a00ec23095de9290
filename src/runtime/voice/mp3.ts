import { registerMp3Encoder } from '@mediabunny/mp3-encoder'
import { AudioBufferSource, BufferTarget, Mp3OutputFormat, Output, Quality } from 'mediabunny'

// browsers write no MP3 themselves; this is the LAME encoder (https://lame.sourceforge.io, LGPL)
registerMp3Encoder()

const BITRATE = 32_000

/** A recording in any format that the browser plays, as MP3 with that rate and so many channels. */
export async function asMp3(recorded: Blob, sampleRate: number, channels: number): Promise<File> {
  const decoded = await new OfflineAudioContext(channels, 1, sampleRate).decodeAudioData(await recorded.arrayBuffer())
  const mixer = new OfflineAudioContext(channels, decoded.length, sampleRate)
  const player = new AudioBufferSourceNode(mixer, { buffer: decoded })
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
