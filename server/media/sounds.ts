import { serveFiles, type FileHandler } from '../core/files'

const RATE = 16_000

/** A note: Hertz and milliseconds. */
type Note = [pitch: number, length: number]

const files: Record<string, Note[]> = {
  '01.mp3': [[1320, 110]],
  '04.mp3': [
    [220, 160],
    [0, 60],
    [220, 220],
  ],
}
const scale = [523, 587, 659, 784, 880]

/** The short sounds of the scanning pages. */
const playFile: FileHandler = ({ pathname }, response) => {
  const name = pathname.slice(pathname.lastIndexOf('/') + 1)
  sendSound(
    response,
    files[name] ?? [
      [880, 120],
      [1175, 180],
    ],
  )
}

/** Instead of a voice: one note for each character of the text, so that different texts can be told apart. */
const speak: FileHandler = ({ searchParams }, response) => {
  const characters = [...(searchParams.get('text') ?? '')].slice(0, 40)
  sendSound(
    response,
    characters.map((character): Note => [scale[character.codePointAt(0)! % scale.length]!, 90]),
  )
}

function sendSound(response: Parameters<FileHandler>[1], notes: Note[]): void {
  response.setHeader('Content-Type', 'audio/wav')
  response.end(wave(notes))
}

function wave(notes: Note[]): Buffer {
  const samples = notes.flatMap(([pitch, length]) => {
    const count = Math.round((RATE * length) / 1000)
    // each note fades out, so that it ends without a crack
    return Array.from({ length: count }, (_, i) => Math.sin((2 * Math.PI * pitch * i) / RATE) * 12_000 * (1 - i / count))
  })
  const bytes = Buffer.alloc(44 + samples.length * 2)
  bytes.write('RIFF')
  bytes.writeUInt32LE(36 + samples.length * 2, 4)
  bytes.write('WAVEfmt ', 8)
  bytes.writeUInt32LE(16, 16)
  bytes.writeUInt16LE(1, 20) // PCM
  bytes.writeUInt16LE(1, 22) // one channel
  bytes.writeUInt32LE(RATE, 24)
  bytes.writeUInt32LE(RATE * 2, 28)
  bytes.writeUInt16LE(2, 32)
  bytes.writeUInt16LE(16, 34)
  bytes.write('data', 36)
  bytes.writeUInt32LE(samples.length * 2, 40)
  samples.forEach((sample, i) => bytes.writeInt16LE(Math.round(sample), 44 + i * 2))
  return bytes
}

serveFiles(/^\/static\/wav\//, playFile)
serveFiles(/^\/utils\/tts\.mp3$/, speak)
