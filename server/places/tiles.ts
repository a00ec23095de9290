import { serveFiles } from '../core/files'

/** Tiles of a town that has no end: streets, parks and ponds that go on from tile to tile and from scale to scale. */
const SIZE = 256
const NAMES = [
  ['春融街', '金桂街', '花市街', '锦绣大街', '兰茂路', '海棠街'],
  ['斗南路', '人民路', '翠湖南路', '彩云路', '迎宾大道', '梧桐路'],
]
/** lanes, streets and highways, by the px between two of a kind */
const roadLook = (gap: number) =>
  gap < 128 ? { width: 2, fill: '#fff' } : gap < 512 ? { width: 7, fill: '#fff' } : { width: 11, fill: '#fde3a7' }

function chance(a: number, b: number): number {
  const wave = Math.sin((a % 9973) * 12.9898 + (b % 9967) * 78.233) * 43758.5453
  return wave - Math.floor(wave)
}

/** The numbers of the steps of that length which come near a tile. */
function stepsNear(from: number, gap: number): number[] {
  const first = Math.floor(from / gap) - 1
  return Array.from({ length: Math.ceil(SIZE / gap) + 3 }, (_, at) => first + at)
}

function grounds(corner: number[], gap: number): string[] {
  return stepsNear(corner[0]!, gap).flatMap((column) =>
    stepsNear(corner[1]!, gap).map((row) => {
      const fill = ['#cfe8c9', '#c3def3', '#e9e5dc', '#e9e5dc', '#cfe8c9'][Math.floor(chance(column, row) * 22)]
      const [x, y] = [(column + 0.1) * gap - corner[0]!, (row + 0.1) * gap - corner[1]!]
      return fill ? `<rect x="${x}" y="${y}" width="${gap * 0.8}" height="${gap * 0.8}" rx="${gap / 8}" fill="${fill}"/>` : ''
    }),
  )
}

/** `across` is 0 for the roads from north to south, 1 for the others. */
function roads(corner: number[], gap: number, across: number): string[] {
  const { width, fill } = roadLook(gap)
  return stepsNear(corner[across]!, gap).map((number) => {
    const pointAt = (along: number) => {
      const bend = Math.sin((corner[1 - across]! + along) / gap / 1.3 + chance(number, across) * 6) * gap * 0.12
      const aside = (number * gap + bend - corner[across]!).toFixed(1)
      return across ? `${along} ${aside}` : `${aside} ${along}`
    }
    const line = `<path d="M${Array.from({ length: 11 }, (_, at) => pointAt((at - 1) * 32)).join('L')}" fill="none"`
    if (gap < 128) return `${line} stroke="${fill}" stroke-width="${width}"/>`
    const name = `<text transform="translate(${pointAt(across ? 60 : 170)})" ${across ? 'dy="4"' : 'writing-mode="tb"'}>${NAMES[across]![Math.abs(number) % 6]}</text>`
    return `${line} stroke="#dcd8cf" stroke-width="${width + 2}"/>${line} stroke="${fill}" stroke-width="${width}"/>${gap < 512 ? name : ''}`
  })
}

serveFiles(/^\/tiles\/\d+\/\d+\/\d+\.svg$/, (url, response) => {
  const [scale, ...tile] = url.pathname.match(/\d+/g)!.map(Number)
  const corner = tile.map((number) => number * SIZE)
  const lane = scale! % 2 ? 96 : 48
  const drawing = [
    ...grounds(corner, lane),
    ...[1, 4, 16].flatMap((times) => [0, 1].flatMap((across) => roads(corner, lane * times, across))),
  ]
  response.writeHead(200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=86400' })
  response.end(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}" font-family="sans-serif" font-size="11" fill="#77736b" text-anchor="middle">` +
      `<rect width="${SIZE}" height="${SIZE}" fill="#f3f1ec"/>${drawing.join('')}</svg>`,
  )
})
