import { randomInt } from 'node:crypto'
import { serveFiles, type FileHandler } from '../core/files'
import { steerings } from '../core/steer'

const MOST_PICTURES = 5000
/** the digits of each picture that waits for its answer, by key */
const drawn = new Map<string, string>()

/** Digits as pen strokes, 20 wide and 30 high: nothing in the picture's source spells them. A turned 7 would read as a 1. */
const STROKES: Record<string, string> = {
  0: 'M10 2C3 2 2 9 2 15S3 28 10 28 18 21 18 15 17 2 10 2Z',
  2: 'M3 9C3-1 18 0 17 9 17 15 8 20 3 28H18',
  3: 'M3 5C8 0 17 1 17 8S11 14 8 14C12 14 18 15 18 21S8 31 2 25',
  4: 'M13 28V2L2 20H18',
  5: 'M16 2H5L4 13C9 10 18 11 18 19S8 30 2 25',
  6: 'M15 3C6 4 2 12 2 19S6 28 10 28 18 25 18 19 14 12 10 12 3 14 2 19',
  8: 'M10 14C5 14 3 11 3 8S6 2 10 2 17 5 17 8 15 14 10 14 2 17 2 21 5 28 10 28 18 25 18 21 15 14 10 14Z',
  9: 'M5 27C14 26 18 18 18 11S14 2 10 2 2 5 2 11 6 18 10 18 17 16 18 11',
}
const DIGITS = Object.keys(STROKES)

function digitsFor(key: string): string {
  const digits = drawn.get(key) ?? Array.from({ length: 4 }, () => DIGITS[randomInt(DIGITS.length)]).join('')
  drawn.set(key, digits)
  if (drawn.size > MOST_PICTURES) drawn.delete(drawn.keys().next().value!)
  return digits
}

/** Four digits out of line, behind a few hairs. */
const drawCaptcha: FileHandler = ({ searchParams }, response) => {
  const key = searchParams.get('hvkey')
  if (!key) return void response.writeHead(400).end()
  const digits = [...digitsFor(key)].map(
    (digit, i) =>
      `<path d="${STROKES[digit]}" transform="translate(${10 + i * 27} ${randomInt(5, 10)}) rotate(${randomInt(-16, 17)} 10 15)"/>`,
  )
  const hairs = [0, 1, 2].map(() => `<path d="M0 ${randomInt(44)}Q${randomInt(20, 100)} ${randomInt(44)} 120 ${randomInt(44)}"/>`)
  response.setHeader('Content-Type', 'image/svg+xml')
  response.setHeader('Cache-Control', 'no-store')
  response.end(
    `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44" viewBox="0 0 120 44" fill="none" stroke-linecap="round" stroke-linejoin="round">` +
      `<rect width="120" height="44" fill="#eef6f0"/><g stroke="#8cc4a0">${hairs.join('')}</g><g stroke="#0a8f40" stroke-width="3.2">${digits.join('')}</g></svg>`,
  )
}

/** Whether an answer, "key:digits", names the digits of its picture. Each picture takes one answer. */
export function isSolved(answer: unknown): boolean {
  const [key = '', digits] = String(answer ?? '').split(':')
  const expected = drawn.get(key)
  drawn.delete(key)
  return expected !== undefined && digits === expected
}

/** what the picture of that key shows */
steerings.captcha = (_device, key: string) => drawn.get(key)

serveFiles(/^\/utils\/verifycode\.gif$/, drawCaptcha)
