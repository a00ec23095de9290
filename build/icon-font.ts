import { existsSync, mkdirSync, readFileSync, readdirSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { fileURLToPath } from 'node:url'
import svg2ttf from 'svg2ttf'
import svgpath from 'svgpath'
import type { Preset } from 'unocss'
import { symbols } from 'unocss'
import { compress } from 'wawoff2'

/**
 * The icons that the sources name ("i-ph-house", "i-ph-x-bold" …) as small fonts. As pictures of their own, which
 * the preset for icons makes, each would cost a slow phone 25 ms when it is first shown.
 */
const require = createRequire(import.meta.url)
const fileAt = (path: string) => fileURLToPath(new URL(path, import.meta.url))

const { icons } = JSON.parse(readFileSync(require.resolve('@iconify-json/ph/icons.json'), 'utf8')) as {
  icons: Record<string, { body: string }>
}

const SIZE = 256
/** the characters of the font begin in the private range, in the order of all icons that it could hold */
const FIRST = 0xe000
const codes = new Map(
  Object.keys(icons)
    .filter((name) => !/-(duotone|thin|light)$/.test(name))
    .map((name, index) => [name, FIRST + index]),
)

/** Vite's name for the folder in which the font is made. */
export const ICON_FONT_FOLDER = fileAt('../node_modules/.icons')

/** Where the pages find their icons that most visits begin with: these come first, in a file of their own. */
const FIRST_SEEN = /^(app|components|features\/(home|hall|product|purchase-list)|pages\/(home\/home|mall\/(index|detail)))\b/

interface Font {
  name: string
  icons: string[]
  /** the characters for which a browser fetches it */
  range: string
}

function fonts(): Font[] {
  const [first, others] = [new Set<string>(), new Set<string>()]
  for (const file of readdirSync(fileAt('../src'), { recursive: true, encoding: 'utf8' })) {
    if (!/\.(vue|ts)$/.test(file)) continue
    const place = FIRST_SEEN.test(file.replaceAll('\\', '/')) ? first : others
    for (const [, name] of readFileSync(fileAt(`../src/${file}`), 'utf8').matchAll(/\bi-ph-([a-z0-9-]+)/g)) place.add(name!)
  }
  const listed = (names: Iterable<string>) => [...names].filter((name) => codes.has(name)).sort()
  const early = listed(first)
  return [
    { name: 'icons', icons: listed([...others].filter((name) => !first.has(name))), range: 'U+E000-F8FF' },
    // the later one goes before; lines take their measures from the font that has the space
    {
      name: 'first-icons',
      icons: early,
      range: ['20', ...early.map((name) => codes.get(name)!.toString(16))].map((code) => `U+${code}`).join(),
    },
  ]
}

function glyph(name: string): string {
  const d = /\bd="([^"]+)"/.exec(icons[name]!.body)?.[1] ?? ''
  // a font counts upwards
  const upright = svgpath(d).scale(1, -1).translate(0, SIZE).round(1).toString()
  return `<glyph glyph-name="${name}" unicode="&#${codes.get(name)};" d="${upright}"/>`
}

async function woff2({ icons }: Font): Promise<Uint8Array> {
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons" horiz-adv-x="${SIZE}">` +
    `<font-face font-family="icons" units-per-em="${SIZE}" ascent="${SIZE}" descent="0"/><missing-glyph/>${icons.map(glyph).join('')}</font></defs></svg>`
  return compress(svg2ttf(svg, { ts: 0 }).buffer)
}

const face = ({ name, range }: Font) =>
  `@font-face{font-family:icons;src:url('./${name}.woff2') format('woff2');font-display:block;unicode-range:${range}}`

/** Makes the fonts and their styles anew where the icons have changed. */
export async function makeIconFont(): Promise<void> {
  const made = fonts()
  const styles = `${ICON_FONT_FOLDER}/icons.css`
  const list = `${ICON_FONT_FOLDER}/icons.txt`
  const names = made.map(({ icons }) => icons.join()).join('\n')
  if (existsSync(styles) && existsSync(list) && readFileSync(list, 'utf8') === names) return
  mkdirSync(ICON_FONT_FOLDER, { recursive: true })
  for (const font of made) writeFileSync(`${ICON_FONT_FOLDER}/${font.name}.woff2`, await woff2(font))
  writeFileSync(styles, made.map(face).join('\n'))
  writeFileSync(list, names)
}

export const presetIconFont = (): Preset => ({
  name: 'icon-font',
  rules: [
    [
      /^i-ph-([a-z0-9-]+)$/,
      ([, name]) => {
        const code = codes.get(name!)
        if (!code) return undefined
        return [
          { display: 'inline-block', width: '1em', height: '1em', 'flex-shrink': '0', 'vertical-align': 'middle' },
          {
            [symbols.selector]: (selector: string) => `${selector}::before`,
            display: 'block',
            font: 'normal 400 1em/1 icons',
          },
          [
            [symbols.selector, (selector: string) => `${selector}::before`],
            ['content', `"\\${code.toString(16)}"`],
            // readers pass over it
            ['content', `"\\${code.toString(16)}" / ""`],
          ],
        ]
      },
    ],
  ],
})
