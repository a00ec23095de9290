/*
 * Answers with a picture or a one-page PDF of an address that this server itself serves. The
 * handler fetches the address through ownFile and passes an image on unchanged. An HTML page is
 * reduced to its words by wordsOf, cut into lines by linesOf and drawn by sheet or pdf; other
 * content leaves only the address to draw. The posters use the same fetching, line cutting and
 * escaping.
 */
import type { IncomingMessage } from 'node:http'
import { keepFromRunning, serveFiles, type FileHandler } from '../core/files'

const LINE = 20
const MOST_LINES = 24

/** Fetches what this server itself serves; nothing for any other address. */
export async function ownFile(address: string, { origin }: URL, request: IncomingMessage): Promise<Response | undefined> {
  // A relative address such as /a.png takes the request's origin and so passes the test below; an
  // absolute one keeps its own.
  const url = URL.canParse(address, origin) ? new URL(address, origin) : undefined
  // An empty address would resolve to the root of this server, so it needs its own test.
  if (!address || url?.origin !== origin) return undefined
  const reply = await fetch(`http://localhost:${request.socket.localPort}${url.pathname}${url.search}`)
  return reply.ok ? reply : undefined
}

/** A text in lines that fit a picture. */
export const linesOf = (text: string, length = LINE): string[] => text.match(new RegExp(`.{1,${length}}`, 'gu')) ?? []

/**
 * One pass replaces all three signs, so the & of a new reference is not escaped again: < becomes
 * &#60;.
 */
export const escaped = (text: string) => text.replace(/[<&"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** A picture as it is, whatever the size; of a web page its words, as a picture or as a PDF. */
const takeSnapshot: FileHandler = async (url, response, request) => {
  const address = url.searchParams.get('url') ?? ''
  const file = await ownFile(address, url, request)
  const type = file?.headers.get('Content-Type') ?? ''
  if (type.startsWith('image/'))
    return void keepFromRunning(response)
      .setHeader('Content-Type', type)
      .end(Buffer.from(await file!.arrayBuffer()))

  const words = type.startsWith('text/html') ? wordsOf(await file!.text()) : []
  // The address comes last and is the first to be cut when a page has many words.
  const lines = [...words.flatMap((part) => linesOf(part)), ...linesOf(address, 2 * LINE)].slice(0, MOST_LINES)
  const isPdf = url.searchParams.get('format') === 'pdf'
  response.setHeader('Content-Type', isPdf ? 'application/pdf' : 'image/svg+xml').end(isPdf ? pdf(lines) : sheet(lines))
}

const wordsOf = (html: string): string[] =>
  html
    .replace(/<(style|title).*?<\/\1>/gs, '')
    .split(/<[^>]*>|\n/)
    .map((part) => part.trim())
    .filter(Boolean)

function sheet(lines: string[]): string {
  const text = lines.map((line, i) => `<text x="24" y="${52 + i * 30}">${escaped(line)}</text>`)
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="375" height="600" font-family="PingFang SC, Noto Sans CJK SC, sans-serif" font-size="16" fill="#1f2329">` +
    `<rect width="375" height="600" fill="#fff"/>${text.join('')}</svg>`
  )
}

/** One page in a font that readers bring along, its texts in UTF-16. */
function pdf(lines: string[]): string {
  // Node encodes UTF-16 with the low byte first and the font's encoding wants the high one first:
  // A has to become 0041.
  const hex = (line: string) => Buffer.from(line, 'utf16le').swap16().toString('hex')
  const text = `BT /F 16 Tf 30 TL 40 780 Td ${lines.map((line) => `<${hex(line)}> Tj T*`).join(' ')} ET`
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UTF16-H/DescendantFonts[6 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/FontDescriptor 7 0 R>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
  ]
  // The cross-reference table needs byte offsets. String length serves because everything here is
  // ASCII, the texts being hex digits.
  let file = '%PDF-1.4\n'
  // The offset is taken before the object is appended, so the first one is 9, the length of the
  // header. Each table entry must be exactly 20 bytes, which is why a space stands before its line
  // break.
  const places = objects.map((object, i) => {
    const place = file.length
    file += `${i + 1} 0 obj${object}endobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const size = objects.length + 1
  return `${file}xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`
}

serveFiles(/^\/utils\/urlimg\//, takeSnapshot)
