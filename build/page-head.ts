import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'
import { HOME_ADDRESS } from '../src/app/home-address'
import { stylesOf } from './first-styles'

const FIRST_CALLS = '/src/app/first-calls.ts'
/** in index.html */
const PLACE = /<!-- what the app starts with.*-->/
/** what Vite has put in: it asks for a file that only imports the start file */
const FILES_OF_ENTRY = /\s*<(script type="module"|link rel="(modulepreload|stylesheet)") crossorigin[^>]*>(<\/script>)?/g

const chunkNamed = (name: string, files: Rolldown.OutputBundle) =>
  Object.values(files).find((file): file is Rolldown.OutputChunk => file.type === 'chunk' && file.name === name)!
const startOf = (files: Rolldown.OutputBundle) => chunkNamed('start', files)
const stylesFile = (start: Rolldown.OutputChunk) => [...start.viteMetadata!.importedCss][0]!

/** A script of its own, with all that it imports: nothing big, since the page is held up by it. */
async function bundle(file: string, { root, mode, resolve, build: { target } }: ResolvedConfig): Promise<string> {
  const result = await build({
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    root,
    mode,
    resolve: { alias: resolve.alias },
    build: { write: false, target, modulePreload: false, rolldownOptions: { input: root + file, output: { format: 'iife' } } },
  })
  const { code, moduleIds } = (result as Rolldown.RolldownOutput).output[0]
  const library = moduleIds.find((id) => id.includes('/node_modules/'))
  if (library) throw new Error(`${file} runs in the head of the page, and may not import ${library}`)
  return code.trim()
}

/**
 * Styles hold nothing up: the start screen is drawn without them, and the app puts them in force (`runtime/styles.ts`).
 * The home page needs few of them; it names the file of all, which follows. To any other page its code comes beside the
 * start file, and a failure shows when the page's frame asks for the same.
 */
const fetchByPage = (first: string, all: string, views: string) => `
      (function (styles, isHome) {
        if (isHome) styles.dataset.all = './${all}'
        else import('./${views}').then(({ pageFiles }) => pageFiles['..' + location.hash.slice(1).split('?')[0] + '.vue']()).catch(() => {})
        styles.dataset.start = ''
        document.head.append(
          Object.assign(styles, { rel: 'stylesheet', media: 'print', crossOrigin: '', fetchPriority: 'high', href: isHome ? './${first}' : './${all}' }),
        )
      })(document.createElement('link'), ${HOME_ADDRESS}.test(location.hash))
    `

/**
 * What the head of the page asks for. The first calls stand in it as a script: they leave while the page is still being
 * read, where a module would wait for the styles and for all other code. The start screen knows the files by their mark.
 */
export function pageHead(): Plugin {
  let config: ResolvedConfig
  let firstStyles: string
  return {
    name: 'page-head',
    configResolved: (resolved) => void (config = resolved),
    generateBundle(_options, files) {
      const start = startOf(files)
      const styles = files[stylesFile(start)] as Rolldown.OutputAsset
      const source = stylesOf(start.code, String(styles.source))
      firstStyles = this.getFileName(this.emitFile({ type: 'asset', name: 'first.css', source }))
    },
    transformIndexHtml: {
      order: 'post',
      async handler(html, { bundle: files }) {
        if (!files) return html.replace(PLACE, `<script type="module" src="${FIRST_CALLS}"></script>`)
        const start = startOf(files)
        const tags = [
          `<script>${fetchByPage(firstStyles, stylesFile(start), chunkNamed('views', files).fileName)}</script>`,
          `<script>${await bundle(FIRST_CALLS, config)}</script>`,
          `<script type="module" crossorigin src="./${start.fileName}" data-start></script>`,
          ...start.imports.map((file) => `<link rel="modulepreload" crossorigin href="./${file}">`),
        ]
        return html.replace(FILES_OF_ENTRY, '').replace(PLACE, () => tags.join('\n    '))
      },
    },
  }
}
