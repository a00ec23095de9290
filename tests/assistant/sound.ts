const RATE = 16_000

/** A second of WAV: a tone that swells four times like syllables, since a microphone's noise filter takes a steady one out. */
export function hum(pitch: number): Buffer {
  const file = Buffer.alloc(44 + 2 * RATE)
  file.write('RIFF', 0)
  file.writeUInt32LE(file.length - 8, 4)
  file.write('WAVEfmt ', 8)
  // length of the format; PCM with one channel; samples and bytes a second; 2 bytes and 16 bits a sample
  for (const [at, value] of [16, 0x1_0001, RATE, 2 * RATE, 0x10_0002].entries()) file.writeUInt32LE(value, 16 + 4 * at)
  file.write('data', 36)
  file.writeUInt32LE(2 * RATE, 40)
  for (let at = 0; at < RATE; at++) {
    const turn = (2 * Math.PI * at) / RATE
    file.writeInt16LE(Math.round(20_000 * Math.max(0, Math.sin(4 * turn)) * Math.sin(pitch * turn)), 44 + 2 * at)
  }
  return file
}

/** Runs in the page: the strongest pitch of a sound file, to 50 Hz. */
export async function pitchOf(file: Blob): Promise<number> {
  const rate = 8000
  const sound = await new OfflineAudioContext(1, 1, rate).decodeAudioData(await file.arrayBuffer())
  const samples = sound.getChannelData(0)
  const piece = rate / 50
  const strengths = Array.from({ length: 40 }, (_, step) => {
    let strength = 0
    for (let from = 0; from + piece <= samples.length; from += piece) {
      const part = (wave: (turn: number) => number) =>
        samples.subarray(from, from + piece).reduce((sum, sample, at) => sum + sample * wave((2 * Math.PI * step * at) / piece), 0)
      strength += Math.hypot(part(Math.sin), part(Math.cos))
    }
    return strength
  })
  return 50 * strengths.indexOf(Math.max(...strengths))
}
