import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, relative } from 'node:path'
import type { CSSOptions } from 'vite'
import { ICON_FONT_FOLDER } from './icon-font'

type PostcssPlugin = NonNullable<Exclude<CSSOptions['postcss'], string | undefined>['plugins']>[number]

const FILE = `${ICON_FONT_FOLDER}/controls.woff2`

/**
 * The controls bring their icon font inside their styles, where it is half of what holds up the first page, and name a
 * copy on a foreign server. As a file of its own it is fetched when one of its icons is first shown.
 */
export const controlsFontApart: PostcssPlugin = {
  postcssPlugin: 'controls-font',
  Once(root) {
    root.walkDecls('src', (source) => {
      const font = /^url\(data:font\/woff2;[^,]*,([^)]+)\)/.exec(source.value)?.[1]
      if (!font) return
      mkdirSync(ICON_FONT_FOLDER, { recursive: true })
      writeFileSync(FILE, font, 'base64')
      source.value = `url('${relative(dirname(root.source!.input.file!), FILE).replaceAll('\\', '/')}') format('woff2')`
    })
  },
}
