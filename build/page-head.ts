import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'
import { FIRST_PAGES, HOME } from '../src/app/first-pages'
import { stylesOf } from './first-styles'

const FIRST_CALLS = '/src/app/first-calls.ts'
/** in index.html */
const PLACE = /<!-- what the app starts with.*-->/
/** what Vite has put in: it asks for a file that only imports the start file */
const FILES_OF_ENTRY = /\s*<(script type="module"|link rel="(modulepreload|stylesheet)") crossorigin[^>]*>(<\/script>)?/g

const chunkNamed = (name: string, files: Rolldown.OutputBundle) =>
  Object.values(files).find((file): file is Rolldown.OutputChunk => file.type === 'chunk' && file.name === name)!
const startOf = (files: Rolldown.OutputBundle) => chunkNamed('start', files)

/** The code that a page is drawn with: its own, all that it imports, and the start of the app. */
function codeOf(page: string, files: Rolldown.OutputBundle): string {
  const own = Object.values(files).filter((file) => file.type === 'chunk' && file.facadeModuleId?.endsWith(`/src/${page}.vue`))
  const needed = new Set([startOf(files), ...(own as Rolldown.OutputChunk[])])
  for (const { imports } of needed) for (const name of imports) needed.add(files[name] as Rolldown.OutputChunk)
  // they know no style but their own
  needed.delete(chunkNamed('libraries', files))
  return [...needed].map(({ code }) => code).join('\n')
}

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
 * A first page needs few of them; it names the file of all, which follows. To any page but the home page its code comes
 * beside the start file, and a failure shows when the page's frame asks for the same.
 */
const fetchByPage = (ownStyles: [page: string, file: string][], all: string, firstViews: string, views: string) => `
      (function () {
        var page = location.hash.slice(2).split('?')[0] || '${HOME}'
        var own = new Map(${JSON.stringify(ownStyles)}).get(page)
        var styles = document.createElement('link')
        if (own) Object.assign(styles.dataset, { page, all: './${all}' })
        if (page !== '${HOME}')
          import(own ? './${firstViews}' : './${views}').then(({ pageFiles }) => pageFiles['../' + page + '.vue']()).catch(() => {})
        styles.dataset.start = ''
        document.head.append(
          Object.assign(styles, { rel: 'stylesheet', media: 'print', crossOrigin: '', fetchPriority: 'high', href: './' + (own || '${all}') }),
        )
      })()
    `

/**
 * What the head of the page asks for. The first calls stand in it as a script: they leave while the page is still being
 * read, where a module would wait for the styles and for all other code. The start screen knows the files by their mark.
 */
export function pageHead(): Plugin[] {
  let config: ResolvedConfig
  /** the file of all that the app itself is drawn with */
  let allStyles: string
  const ownStyles: [page: string, file: string][] = []
  const stylesApart: Plugin = {
    name: 'styles-apart',
    generateBundle: {
      order: 'pre',
      // `fetchCode` waits for them: code that is fetched ahead of the first page need not bring them along
      handler(_options, files) {
        const { importedCss } = startOf(files).viteMetadata!
        allStyles = [...importedCss][0]!
        importedCss.clear()
      },
    },
  }
  const head: Plugin = {
    name: 'page-head',
    configResolved: (resolved) => void (config = resolved),
    generateBundle(_options, files) {
      const styles = files[allStyles] as Rolldown.OutputAsset
      for (const page of FIRST_PAGES) {
        const source = stylesOf(codeOf(page, files), String(styles.source))
        ownStyles.push([page, this.getFileName(this.emitFile({ type: 'asset', name: `first-${page.split('/').pop()}.css`, source }))])
      }
    },
    transformIndexHtml: {
      order: 'post',
      async handler(html, { bundle: files }) {
        if (!files) return html.replace(PLACE, `<script type="module" src="${FIRST_CALLS}"></script>`)
        const start = startOf(files)
        const [firstViews, views] = ['first-views', 'views'].map((name) => chunkNamed(name, files).fileName)
        const tags = [
          `<script>${fetchByPage(ownStyles, allStyles, firstViews!, views!)}</script>`,
          `<script>${await bundle(FIRST_CALLS, config)}</script>`,
          `<script type="module" crossorigin src="./${start.fileName}" data-start></script>`,
          ...start.imports.map((file) => `<link rel="modulepreload" crossorigin href="./${file}">`),
        ]
        return html.replace(FILES_OF_ENTRY, '').replace(PLACE, () => tags.join('\n    '))
      },
    },
  }
  return [stylesApart, head]
}
