/** The small grammar of answers: bold words, headings, list lines and tables. Everything else is text. */
export interface Span {
  text: string
  bold: boolean
}

export type Block =
  | { kind: 'spacer' }
  | { kind: 'line'; spans: Span[]; large: boolean }
  | { kind: 'table'; /** the first is the header */ rows: Span[][][]; /** px */ widths: number[] }

/** px of the window that a table cannot use */
const MARGINS = 52
const CELL_PADDING = 10
const FONT = { header: 13, cell: 12 }

/**
 * Splitting with a capture group puts the captured words at the odd places: a**b**c gives a, b, c,
 * and only b is bold.
 */
const boldParts = (text: string): Span[] => text.split(/\*\*(.*?)\*\*/).map((part, at) => ({ text: part, bold: at % 2 === 1 }))

function spansOf(text: string): Span[] {
  // A heading mark may stand in mid-line: what comes before it keeps its own bold parts, what
  // follows is bold throughout. Without a match, before falls back to the whole text.
  const [, before = text, heading = ''] = /^(.*?)###\s*(.*)$/.exec(text) ?? []
  return [...boldParts(before), ...boldParts(heading).map((span) => ({ ...span, bold: true }))].filter((span) => span.text)
}

function widthOf(cell: Span[], fontSize: number): number {
  const text = cell.map((span) => span.text).join('')
  // Characters from U+0100 up, Chinese among them, count as two units, so 3.5元/支 has 8. The ||
  // applies to the whole sum and gives an empty cell one unit.
  const units = text.length + (text.match(/[\u0100-\uffff]/g)?.length ?? 0) || 1
  return Math.floor(((3 * 1.15 * fontSize) / 5) * units + 0.09)
}

const sumOf = (widths: number[]) => widths.reduce((sum, width) => sum + width, 0)

function stretched(widths: number[], available: number): number[] {
  const sum = sumOf(widths)
  // A table that is too wide is not squeezed. This also keeps the scaling below to a positive
  // factor above 1.
  if (sum >= available) return widths
  const scaled = widths.map((width) => Math.floor((width * available) / sum))
  // Rounding down loses a few pixels; the first column gets them, so the sum fills the available
  // width.
  return scaled.map((width, at) => (at ? width : width + Math.floor(available - sumOf(scaled))))
}

function tableOf(lines: string[], available: number): Block[] {
  // Drops lines of only dashes, bars and blanks, such as the rule below a header. The slice
  // removes the empty pieces outside the outer bars.
  const written = lines.filter((line) => !/^[-\s|]*$/.test(line)).map((line) => line.split('|').slice(1, -1))
  const [header] = written
  if (!header) return []
  // The header sets the number of columns: missing cells become empty, surplus ones are dropped.
  const rows = written.map((cells) => header.map((_, column) => spansOf(cells[column]?.trim() ?? '')))
  const widths = header.map(
    (_, column) => Math.max(...rows.map((cells, at) => widthOf(cells[column]!, at ? FONT.cell : FONT.header))) + CELL_PADDING,
  )
  return [{ kind: 'table', rows, widths: stretched(widths, available) }]
}

/** An answer as far as it is written: a bold mark whose other half is still to come is left out. */
export function asFarAsWritten(text: string): string {
  // Without a line break lastIndexOf gives -1, so the last line starts at 0.
  const lastLine = text.lastIndexOf('\n') + 1
  const parts = text.slice(lastLine).split('**')
  // An even number of parts means an odd number of marks, so the last one is open. Joining the
  // final part without it turns 每扎 **7.5 into 每扎 7.5.
  const isOpen = parts.length % 2 === 0
  return text.slice(0, lastLine) + (isOpen ? parts.slice(0, -1).join('**') + parts.at(-1) : parts.join('**'))
}

/**
 * With the default width the available space is negative, so tables keep their natural widths.
 */
export function parseContent(text: string, windowWidth = 0): Block[] {
  const blocks: Block[] = []
  const pending: string[] = []
  // splice empties pending as it hands the lines over, so a flush with nothing collected adds no
  // block.
  const flush = () => blocks.push(...tableOf(pending.splice(0), windowWidth - MARGINS))
  for (const line of text.split('\n').map((each) => each.trim())) {
    if (line.startsWith('|') && line.endsWith('|')) pending.push(line)
    else {
      flush()
      blocks.push(line ? { kind: 'line', spans: spansOf(line), large: /^(###|- )/.test(line) } : { kind: 'spacer' })
    }
  }
  // A table at the very end has no later line to flush it.
  flush()
  return blocks
}
