/*
 * Draws a four-digit picture for a key and checks answers against it. Nothing is stored between
 * the two: both sides work the digits out from the key with codeOf(), so a change there affects
 * picture and check alike.
 */
import { createHash } from 'node:crypto'
import type { FileHandler } from './files'

/**
 * The first four bytes of the hash, modulo 10000, padded so that 42 becomes "0042".
 */
const codeOf = (key: string) => String(createHash('sha256').update(key).digest().readUInt32BE() % 10_000).padStart(4, '0')

/** Four digits that belong to the key, a little out of line. */
export const drawCaptcha: FileHandler = ({ searchParams }, response) => {
  const digits = [...codeOf(searchParams.get('hvkey') ?? '')].map((digit, i) => {
    // Gives -20 to 19 degrees: a 9 in the last place has (63 + 33) % 40 - 20 = -4.
    const turn = ((Number(digit) * 7 + i * 11) % 40) - 20
    return `<text x="${16 + i * 26}" y="30" transform="rotate(${turn} ${22 + i * 26} 22)">${digit}</text>`
  })
  response.setHeader('Content-Type', 'image/svg+xml')
  response.end(
    `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44" viewBox="0 0 120 44"><rect width="120" height="44" fill="#eef6f0"/>` +
      `<path d="M0 30Q30 6 60 24T120 14" fill="none" stroke="#9fceb0" stroke-width="2"/>` +
      `<g font-family="monospace" font-size="28" font-weight="700" fill="#0a8f40">${digits.join('')}</g></svg>`,
  )
}

/** Whether an answer, "key:digits", names the digits of its picture. */
export function isSolved(answer: unknown): boolean {
  // Digits are compared as text, so leading zeros count. An answer without a key fails.
  const [key, digits] = String(answer ?? '').split(':')
  return !!key && digits === codeOf(key)
}
