import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'

const FIRST_CALLS = '/src/app/first-calls.ts'
/** in index.html */
const PLACE = /<!-- what the app starts with.*-->/
/** what Vite has put in: it asks for a file that only imports the start file */
const FILES_OF_ENTRY = /\s*<(script type="module"|link rel="(modulepreload|stylesheet)") crossorigin[^>]*>(<\/script>)?/g

/** A script of its own, with all that it imports. */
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
  return (result as Rolldown.RolldownOutput).output[0].code.trim()
}

/** The code of a page that a link opens comes beside the start file. A failure shows when the page's frame asks for the same. */
const fetchLinkedPage = (views: string) =>
  `if (/^#\\/pages\\/(?!home\\/home\\b)/.test(location.hash)) import('./${views}')` +
  `.then(({ pageFiles }) => pageFiles['..' + location.hash.slice(1).split('?')[0] + '.vue']()).catch(() => {})`

/**
 * Styles that hold nothing up: the start screen is drawn without them, and the app puts them in force (`app/styles.ts`).
 * They stand before those of the pages, which have the last word.
 */
const styleTags = (file: string) => [
  `<link rel="preload" as="style" crossorigin href="./${file}">`,
  `<link rel="stylesheet" media="print" crossorigin href="./${file}" data-start>`,
]

/**
 * What the head of the page asks for. The first calls stand in it as a script: they leave while the page is still being
 * read, where a module would wait for the styles and for all other code. The start screen knows the files by their mark.
 */
export function pageHead(): Plugin {
  let config: ResolvedConfig
  return {
    name: 'page-head',
    configResolved: (resolved) => void (config = resolved),
    transformIndexHtml: {
      order: 'post',
      async handler(html, { bundle: files }) {
        if (!files) return html.replace(PLACE, `<script type="module" src="${FIRST_CALLS}"></script>`)
        const chunks = Object.values(files).filter((file) => file.type === 'chunk')
        const named = (name: string) => chunks.find((chunk) => chunk.name === name)!
        const start = named('start')
        const tags = [
          `<script>${await bundle(FIRST_CALLS, config)}</script>`,
          `<script>${fetchLinkedPage(named('views').fileName)}</script>`,
          `<script type="module" crossorigin src="./${start.fileName}" data-start></script>`,
          ...start.imports.map((file) => `<link rel="modulepreload" crossorigin href="./${file}">`),
          ...[...start.viteMetadata!.importedCss].flatMap(styleTags),
        ]
        return html.replace(FILES_OF_ENTRY, '').replace(PLACE, () => tags.join('\n    '))
      },
    },
  }
}
