import sharp from 'sharp'
import { serveFiles, type FileHandler } from '../core/files'
import { escaped, linesOf, ownFile } from './snapshots'

/** A picture for another one to hold, which cannot load it itself. */
async function embedded(...address: Parameters<typeof ownFile>): Promise<string> {
  const file = await ownFile(...address)
  if (!file) return ''
  const picture = sharp(Buffer.from(await file.arrayBuffer()))
    .autoOrient()
    .resize({ width: 600, withoutEnlargement: true })
  return picture
    .png()
    .toBuffer()
    .then(
      (bytes) => `data:image/png;base64,${bytes.toString('base64')}`,
      () => '',
    )
}

/** What somebody shares, as a card with its picture, its words, who shares it and a code that leads there. */
const drawPoster: FileHandler = async (url, response, request) => {
  const field = (name: string) => url.searchParams.get(name) ?? ''
  const [image, code, logo] = await Promise.all(['image', 'code', 'logo'].map((name) => embedded(field(name), url, request)))
  const picture = (data: string | undefined, place: string) =>
    data ? `<image href="${data}" ${place} preserveAspectRatio="xMidYMid slice"/>` : ''
  const content = linesOf(field('content'), 18).slice(0, 2)
  const drawing =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${Number(field('width')) || 600}" viewBox="0 0 600 900" font-family="PingFang SC, Noto Sans CJK SC, sans-serif" fill="#1f2329">` +
    `<rect width="600" height="900" fill="#fff"/><rect width="600" height="600" fill="#e8f7ee"/>${picture(image, 'width="600" height="600"')}` +
    `<text x="32" y="660" font-size="34" font-weight="700">${escaped(field('title'))}</text>` +
    content.map((line, i) => `<text x="32" y="${702 + i * 30}" font-size="20" fill="#565d67">${escaped(line)}</text>`).join('') +
    `${picture(logo, 'x="32" y="800" width="60" height="60"')}<text x="${logo ? 106 : 32}" y="838" font-size="22">${escaped(field('name'))}</text>` +
    `${picture(code, 'x="412" y="716" width="168" height="168"')}</svg>`
  // what is saved to a phone's album has to be what its name says
  const format = url.pathname.endsWith('.png') ? 'png' : 'jpeg'
  response.setHeader('Content-Type', `image/${format}`).end(await sharp(Buffer.from(drawing)).toFormat(format).toBuffer())
}

serveFiles(/^\/utils\/genposter\.\w+$/, drawPoster)
