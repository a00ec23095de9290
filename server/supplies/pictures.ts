/*
 * Draws the product pictures on request as SVG, from a shape and a tone named in the address.
 * supplyPicture writes such addresses and the handler at the end reads them back, so both must
 * agree on the pattern. Small helpers return SVG text that the shapes join together; what comes
 * later in the text covers what came before. A shape gets its colour through a function bound to
 * the tone, so any shape can be drawn in any tone.
 */
import { serveFiles } from '../core/files'
import { colours, shade, type Colour } from '../core/pictures/colours'
import { sendPicture } from '../core/raster'

/**
 * Adds three tones to the shared colours; kraft also serves as the fallback for unknown names, so
 * it has to stay.
 */
const tones: Record<string, Colour> = { ...colours, kraft: [30, 42, 62], pine: [155, 38, 30], grey: [215, 8, 40] }
const STEEL = '#c3c9d1'

const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
const line = (d: string, stroke: string, width: number) =>
  path(d, 'none', `stroke="${stroke}" stroke-width="${width}" stroke-linecap="round"`)
const oval = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`
const turned = (degrees: number, drawing: string, about = '50 50') => `<g transform="rotate(${degrees} ${about})">${drawing}</g>`
/**
 * Reflects about the middle line x = 50 and keeps the original: a point at 20 also appears at 80.
 * Half a symmetrical thing is enough.
 */
const mirrored = (drawing: string) => `${drawing}<g transform="translate(100 0) scale(-1 1)">${drawing}</g>`
/**
 * Straight sides with a rounded bottom, centred on x = 50: a radius of 18 spans 32 to 68. The top
 * edge is flat, so callers lay an oval over it.
 */
const tube = (top: number, bottom: number, r: number, fill: string) =>
  path(`M${50 - r} ${top}V${bottom}a${r} ${r / 4} 0 0 0 ${2 * r} 0V${top}Z`, fill)
/**
 * Three copies turned about a point near the bottom edge, from left to right. The draw function
 * gets 0, 1 or 2, and copy 2 lies on top.
 */
const fan = (draw: (at: number) => string, step: number) => [-1, 0, 1].map((side, at) => turned(side * step, draw(at), '50 96')).join('')

/** Each draws into a square of 100; `c` gives the thing's colour, lighter or darker. */
const shapes = {
  // The sheets get lighter towards the front: -12, -7, -2. The roll is drawn last and lies across
  // them.
  paper: (c) =>
    fan((at) => path('M31 20H69V80H31Z', c(at * 5 - 12)), 13) +
    turned(
      -16,
      path('M16 64H82V77H16Z', c(-16)) + path('M16 66H82V70H16Z', c(-4)) + oval(82, 70.5, 3.5, 6.5, c(6)) + oval(82, 70.5, 1.5, 3, c(-30)),
    ),
  // The loose end comes first so that the roll hides where it starts. Shrinking discs in
  // alternating shades leave visible rings, like wound layers.
  ribbon: (c) =>
    line('M44 74C62 78 62 58 74 62S76 80 88 78', c(-8), 7) +
    [28, 25, 22, 19].map((r, at) => oval(42, 48, r, r, c(at % 2 ? -8 : -2))).join('') +
    oval(42, 48, 13, 13, '#f6efe3') +
    oval(42, 48, 5, 5, '#b9a98f'),
  // One handle is drawn before the bag and the other after it, which puts them behind and in
  // front.
  bag: (c) =>
    line('M42 36C40 12 66 12 64 36', c(-34), 1.6) +
    path('M68 34L78 30L81 79L71 84Z', c(-18)) +
    path('M25 34H68L71 84H22Z', c(-4)) +
    line('M36 41C34 14 60 14 58 41', c(-30), 2) +
    oval(46.5, 61, 10, 10, '#ffffffb0'),
  // The lid has a radius of 27 against 25 for the body, so it juts out over it.
  box: (c) =>
    tube(34, 77, 25, c(-8)) +
    tube(30, 39, 27, c(-16)) +
    oval(50, 30, 27, 7, c(0)) +
    line('M50 46V82', '#d9b56a', 4) +
    mirrored(path('M50 28C36 10 28 28 50 29Z', '#d9b56a')),
  // One blade with its grip is mirrored into a pair; the pivot stays outside the mirroring so that
  // it is drawn once, over both.
  scissors: (c) =>
    turned(
      28,
      mirrored(
        path('M36 12Q52 30 55 56L48 58Q40 36 36 12Z', STEEL) + line('M52 56L58 64C78 62 76 88 62 85C54 82 54 70 58 64', c(-8), 4.5),
      ) + oval(50, 50, 2.6, 2.6, '#6b727c'),
    ),
  stripper: (c) =>
    turned(
      32,
      mirrored(
        line('M50 86Q40 84 40 60L38 22', STEEL, 4) + line('M41 76L39.5 48', c(-6), 8) + path('M36 14L48 17L43 21L48 25L37 28Z', '#98a0ab'),
      ),
    ),
  // The second block is raised by 19, exactly the height of the front face from 62 to 81, so it
  // rests on the first and covers its top.
  foam: (c) =>
    [0, -19]
      .map(
        (y) =>
          `<g transform="translate(0 ${y})">${path('M16 62H64V81H16Z', c(0)) + path('M64 62L84 48V67L64 81Z', c(-8)) + path('M16 62L36 48H84L64 62Z', c(10)) + line('M16 81H64', c(-12), 0.6)}</g>`,
      )
      .join(''),
  // Puts an alpha value before the closing bracket of the colour, which relies on shade returning
  // a colour function that accepts the slash form.
  glass: (c) =>
    tube(20, 80, 18, c(-12).replace(')', ' / 0.4)')) +
    tube(50, 79, 16, '#8fc3d966') +
    oval(50, 50, 16, 4, '#d9eef7') +
    oval(50, 20, 18, 4.5, c(-22)) +
    oval(50, 20, 16.5, 3.5, c(10)) +
    [38, 44, 50, 56, 62].map((x) => line(`M${x} 28V78`, '#ffffff77', x === 38 ? 2.4 : 1)).join(''),
  vase: (c) =>
    path('M41 18C45 38 26 42 26 62Q28 82 40 84H60Q72 82 74 62C74 42 55 38 59 18Z', c(-9)) +
    oval(50, 18, 9, 2.6, c(-34)) +
    line('M39 46Q31 58 35 72', '#ffffff99', 2.6),
  // Only the front card, number 2, is cream with a heart and lines; the two behind it are plain.
  card: (c) =>
    fan(
      (at) =>
        path('M33 26H67V78H33Z', at === 2 ? '#fffdf8' : c(-at * 8)) +
        (at === 2 ? mirrored(path('M50 54C34 44 43 33 50 42Z', c(-14))) + line('M41 63H59M44 69H56', '#c9c2b4', 1.2) : ''),
      16,
    ),
  // A control point 22 below the ends makes the wire sag by 11 in the middle. The bulb offsets of
  // 6 and 12 follow that curve and need to change with it.
  lights: (c) =>
    [24, 44, 64]
      .map(
        (y) =>
          line(`M12 ${y}Q50 ${y + 22} 88 ${y}`, '#a9763e', 0.9) +
          [
            [22, 6],
            [40, 12],
            [60, 12],
            [78, 6],
          ]
            .map(([x, dy]) => oval(x!, y + dy!, 6, 6, '#fff7cc') + oval(x!, y + dy!, 2.6, 3.4, c(-4)))
            .join(''),
      )
      .join(''),
  sachet: (c) =>
    fan(
      (at) =>
        path('M35 26H65V78H35Z', c(at * 6 - 14)) +
        path('M35 40H65V66H35Z', '#ffffffdd') +
        path('M50 44C40 56 46 61 50 61S60 56 50 44Z', c(-18)),
      17,
    ),
} satisfies Record<string, (c: (lighter: number) => string) => string>

/**
 * Taken from the keys of shapes, so a new drawing becomes a valid name by itself.
 */
export type Shape = keyof typeof shapes

/**
 * Names may contain only letters, digits and underscores, as the handler splits them at the
 * hyphen.
 */
export const supplyPicture = (origin: string, shape: Shape, tone: string): string => `${origin}/supply-pictures/${shape}-${tone}.webp`

serveFiles(/^\/supply-pictures\//, (url, response) => {
  // An address that doesn't fit leaves both names empty, and the fallbacks below then draw a kraft
  // box.
  const [, shape = '', tone = ''] = /\/(\w+)-(\w+)\.webp/.exec(url.pathname) ?? []
  // Own keys only: a name such as "constructor" would otherwise find an inherited member instead
  // of a colour.
  const colour = Object.hasOwn(tones, tone) ? tones[tone]! : tones.kraft!
  const draw = Object.hasOwn(shapes, shape) ? shapes[shape as Shape] : shapes.box
  // Backdrop, floor and shadow go under the shape. The first two keep the tone's first number and
  // fix the others, so they stay pale whatever the tone.
  const ground =
    path('M0 0H100V100H0Z', shade([colour[0], 22, 95])) +
    path('M0 72H100V100H0Z', shade([colour[0], 18, 91])) +
    oval(50, 84, 32, 4, '#00000012')
  // Only the outer size follows the requested width. The view box stays at 100, so shapes never
  // need to know the size.
  return sendPicture(
    response,
    url,
    (width) =>
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${width}" viewBox="0 0 100 100">${ground}${draw((lighter) => shade(colour, lighter))}</svg>`,
  )
})
