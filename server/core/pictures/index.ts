import { serveFiles, type FileHandler } from '../files'
import { sendPicture } from '../raster'
import { colours, shade, type Colour } from './colours'
import { heads } from './heads'
import { randomFrom } from './random'

/** places of the heads in a bunch, from back to front */
const BUNCH = [
  [50, 20, 0.3],
  [27, 27, 0.31],
  [73, 26, 0.31],
  [40, 36, 0.33],
  [62, 38, 0.33],
  [20, 46, 0.31],
  [81, 45, 0.31],
  [50, 54, 0.36],
] as const

const leaf = (x: number, y: number, turn: number, tone: string) =>
  `<path d="M0 0C-9-8-8-22 0-30C8-22 9-8 0 0Z" transform="translate(${x} ${y}) rotate(${turn})" fill="${tone}"/>`

/** A bunch of one flower, wrapped in paper, as a seller photographs it. */
function bunch(variety: string, colour: Colour, name: string): string {
  const random = randomFrom(name)
  const head = heads[variety] ?? heads.rose!
  let leaves = ''
  for (let i = 0; i < 9; i++)
    leaves += leaf(14 + i * 9, 52 - Math.sin((i / 8) * Math.PI) * 30, -64 + i * 16, shade([112, 30, 34], random() * 12))
  // two heads drawn once, turned and placed several times, keep the picture small
  const drawn = [0, 1].map((i) => `<g id="${name}${i}">${head(colour, random)}</g>`).join('')
  const flowers = BUNCH.map(
    ([x, y, size], i) =>
      `<use href="#${name}${i % 2}" transform="translate(${(x + random() * 4 - 2).toFixed(1)} ${(y + random() * 4 - 2).toFixed(1)}) rotate(${(random() * 50 - 25).toFixed(0)}) scale(${size})"/>`,
  )
  const paper = shade([colour[0], 16, 92])
  const wrap =
    `<path d="M8 52L50 70L92 52L68 100H32Z" fill="${paper}"/><path d="M8 52L50 70L38 100H32Z" fill="#fff" opacity="0.5"/>` +
    `<path d="M92 52L50 70L62 100H68Z" fill="#000" opacity="0.06"/><path d="M36 88Q50 93 64 88L63 92Q50 97 37 92Z" fill="${shade(colour, -12)}"/>`
  return `<defs>${drawn}</defs>${leaves}${flowers.join('')}${wrap}`
}

/** Words on the free side of a banner, in lines that are parted by "|". */
function lettering(text: string, height: number, colour: Colour): string {
  // on a high picture they stand at the top
  const high = Math.min(height, 70)
  return text
    .split('|')
    .map((line, i) => {
      const size = high * (i ? 0.13 : 0.2)
      const y = high * (i ? 0.64 : 0.46)
      return `<text x="7" y="${y}" font-size="${size}" font-weight="${i ? 400 : 700}" font-family="PingFang SC, Noto Sans CJK SC, sans-serif" fill="${shade([colour[0], 40, i ? 40 : 24])}">${line.replace(/[<&]/g, '')}</text>`
    })
    .join('')
}

/** a moving picture, as of somebody who shows the flowers to a camera */
const SWAY =
  '<animateTransform attributeName="transform" type="rotate" values="-7 50 100;7 50 100;-7 50 100" dur="2s" repeatCount="indefinite"/>'

/** Any picture of the market by its name: "rose-red.webp"; a banner with "?w=750&h=300&text=年货节|满减进行中". */
const drawPicture: FileHandler = (url, response) => {
  // what moves is sent as the drawing that it is
  if (url.pathname.endsWith('.gif')) response.setHeader('Content-Type', 'image/svg+xml').end(drawing(url, 300))
  else return sendPicture(response, url, (width) => drawing(url, width), Number(url.searchParams.get('w')) || undefined)
}

function drawing({ pathname, search }: URL, drawnWidth: number): string {
  const wanted = new URLSearchParams(search.replace(/!\w+$/, ''))
  const name = /\/pictures\/([\w-]+)/.exec(pathname)?.[1] ?? 'rose-red'
  const [variety = '', colourName = ''] = name.split('-')
  const colour = colours[colourName] ?? colours.red!
  const width = Number(wanted.get('w')) || 100
  const height = Number(wanted.get('h')) || 100
  const high = (100 * height) / width
  const random = randomFrom(`${name} place`)
  const wide = width > height * 1.4
  const size = wide ? high * 1.25 : 100
  const copies = wide
    ? [0.7, 0.92].map(
        (x, i) =>
          `<svg x="${x * 100 - size / 2}" y="${-high * 0.06 + i * 4 + random()}" width="${size}" height="${size}" viewBox="0 0 100 100" overflow="visible">${bunch(variety, colour, name + i)}</svg>`,
      )
    : [
        `<svg y="${(high - 100) / 2}" width="100" height="100" viewBox="0 0 100 100" overflow="visible">${bunch(variety, colour, name)}</svg>`,
      ]
  const text = wanted.get('text') ?? ''
  // keeps the words readable where flowers lie behind them
  const veil = `<linearGradient id="v"><stop offset="0.3" stop-color="${shade([colour[0], 34, 95])}" stop-opacity="0.9"/><stop offset="0.75" stop-color="#fff" stop-opacity="0"/></linearGradient><rect width="100" height="${high}" fill="url(#v)"/>`
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${drawnWidth}" height="${(drawnWidth * high) / 100}" viewBox="0 0 100 ${high}">` +
    `<defs><linearGradient id="b" x2="0.4" y2="1"><stop stop-color="${shade([colour[0], 34, 95])}"/><stop offset="1" stop-color="${shade([colour[0], 26, 83])}"/></linearGradient></defs>` +
    `<rect width="100" height="${high}" fill="url(#b)"/><g>${pathname.endsWith('.gif') ? SWAY : ''}${copies.join('')}</g>${text && veil}${lettering(text, high, colour)}</svg>`
  )
}

serveFiles(/^\/pictures\//, drawPicture)
