import { charactersOf } from '@/services/format/text'

export interface Segment {
  tag: 'text' | 'emoji'
  /** for a face, the address of its picture */
  text: string
  isName?: boolean
}

export interface DisplayLine {
  segments: Segment[]
  /** units used; an ideograph is one */
  charCount: number
}

/** units on a line of a bubble; the first has two less */
const BUDGET = 17
const FACE_WIDTH = 1.2

const isPunctuation = (character = '') => /[~、。，；：？！—…]/.test(character)

function calculateCharWidth(character: string): number {
  if (/[\u4E00-\u9FFF\u3040-\u30FF\uAC00-\uD7AF]/.test(character)) return 1
  if (/[A-Za-z\d]/.test(character)) return 0.35
  // beyond the basic plane each half counts
  return character === ' ' ? 0.2 : isPunctuation(character) ? 0.25 : 0.3 * character.length
}

const widthOf = (text: string) => charactersOf(text).reduce((sum, character) => sum + calculateCharWidth(character), 0)
export const calculateEffectiveLength = (text: string): number => Math.ceil(widthOf(text) * 100) / 100

function parseTextWithEmojis(content: string, faces: Map<string, string>): Segment[] {
  return content.split(/(\[.*?\])/).flatMap((text, at): Segment[] => {
    const face = at % 2 ? faces.get(text.slice(1, -1)) : undefined
    return face ? [{ tag: 'emoji', text: face }] : text ? [{ tag: 'text', text }] : []
  })
}

/** How many of the characters go into the room that a line has left: one at least, and a mark that follows them. */
function fitting(characters: string[], room: number): number {
  let [taken, width] = [0, 0]
  while (taken < characters.length && (width += calculateCharWidth(characters[taken]!)) <= room - 0.1) taken++
  if (taken > 1 && isPunctuation(characters[taken]) && calculateEffectiveLength(characters.slice(0, taken + 1).join('')) <= room) taken++
  return Math.max(1, taken)
}

/** Breaks a chat line into the lines of its bubble. `faces` gives the picture of each title. */
export function getCombinedLines(name: string | undefined, content: string, faces: Map<string, string>): DisplayLine[] {
  const lines: DisplayLine[] = []
  let line: DisplayLine = { segments: [], charCount: 0 }

  function close(): void {
    lines.push(line)
    line = { segments: [], charCount: 0 }
  }

  function put(segment: Segment, width: number, budget: number): void {
    line.segments.push(segment)
    line.charCount += width
    if (line.charCount >= budget - 0.3) close()
  }

  if (name) put({ tag: 'text', text: `${name}：`, isName: true }, calculateEffectiveLength(`${name}：`), Infinity)
  for (const segment of parseTextWithEmojis(content, faces)) {
    const budget = lines.length ? BUDGET : BUDGET - 2
    if (segment.tag === 'emoji') {
      if (FACE_WIDTH > budget - line.charCount && line.segments.length) close()
      put(segment, FACE_WIDTH, budget)
      continue
    }
    for (const rest = charactersOf(segment.text); rest.length;) {
      if (line.charCount >= budget) close()
      const text = rest.splice(0, fitting(rest, budget - line.charCount)).join('')
      put({ tag: 'text', text }, calculateEffectiveLength(text), budget)
    }
  }
  return line.segments.length || !lines.length ? [...lines, line] : lines
}
