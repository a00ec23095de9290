import type { ServerResponse } from 'node:http'
import sharp from 'sharp'

/** The sizes in which the media store serves a picture, by the word behind "!" in its address; px. */
const WIDTHS: Record<string, number> = { small: 120, box: 240, bbox: 480, normal: 750, wide: 1125 }
const MOST_KEPT = 2000

const kept = new Map<string, Promise<Buffer>>()

/** A size makes no small picture large. */
const widthOf = (url: URL, full: number): number => Math.min(full, WIDTHS[/!(\w+)$/.exec(url.href)?.[1] ?? ''] ?? full)

/** Sends a drawing as a picture file, which a phone shows far sooner than a drawing. Each is made once. */
export async function sendPicture(response: ServerResponse, url: URL, draw: (width: number) => string, fullWidth = 750): Promise<void> {
  const key = url.pathname + url.search
  if (!kept.has(key)) {
    kept.set(
      key,
      sharp(Buffer.from(draw(widthOf(url, fullWidth))))
        .webp({ quality: 78 })
        .toBuffer(),
    )
    if (kept.size > MOST_KEPT) kept.delete(kept.keys().next().value!)
  }
  const picture = await kept.get(key)!
  response.setHeader('Content-Type', 'image/webp')
  response.setHeader('Cache-Control', 'max-age=86400')
  response.end(picture)
}
