import type { Plugin } from 'vite'

interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

/** Controls that the first page stands on. Their package's index names all of them, and so tells nothing. */
const CONTROLS =
  /\/vant\/es\/(action-sheet|badge|button|composables|config-provider|dialog|icon|loading|overlay|popup|pull-refresh|swipe|swipe-item|toast|utils)\//
/** what fetches a file on demand, with its styles */
const LOADER = /vite\/preload-helper/
/** small things that nearly every further page needs: one file in place of twenty */
export const KIT =
  /\/src\/(components\/((panel|shape|list|filter|search|frame)\/|input\/qx-(search-field|quantity|tabs|choice)\.)|features\/product\/(reviews\/|vdr-pickproduct|tier-chips)|services\/timing\/)/
const INDEX = /\/vant\/es\/index\.\w+$/

/**
 * Puts what the first calls need into one small file, and everything else that the app needs for its first page into
 * another: each further one would cost a phone a round trip. What is imported only when it is wanted stays apart.
 */
export function startChunk(firstCalls: string, main: string): (id: string, modules: Modules) => string | null {
  let first: Set<string> | undefined
  let start: Set<string> | undefined
  return (id, modules) => {
    first ??= allImports(firstCalls, modules)
    start ??= allImports(main, modules)
    if (first.has(id) || LOADER.test(id)) return 'first'
    return start.has(id) || CONTROLS.test(id) ? 'start' : null
  }
}

function allImports(entry: string, modules: Modules): Set<string> {
  const found = new Set([entry])
  for (const id of found) {
    if (!INDEX.test(id)) for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) found.add(imported)
  }
  return found
}

const link = (rel: string, file: string) => ({
  tag: 'link',
  attrs: { rel, crossorigin: true, href: `./${file}`, 'data-start': true },
  injectTo: 'head' as const,
})

/** A link to any page but the home page needs the list of page files first: it comes beside the start file, not after it. */
const pageListForLinks = (file: string) => ({
  tag: 'script',
  children:
    `if (/^#\\/pages\\/(?!home\\/home\\b)/.test(location.hash)) ` +
    `document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: './${file}' }))`,
  injectTo: 'head-prepend' as const,
})

/** Names the start file and its styles in the page itself, so that they are fetched at once. The start screen knows them by their mark. */
export const startLinks = (): Plugin => ({
  name: 'start-links',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { bundle }) {
      const chunks = Object.values(bundle ?? {}).filter((file) => file.type === 'chunk' && ['start', 'main'].includes(file.name))
      const links = chunks.flatMap((chunk) => [
        link('modulepreload', chunk.fileName),
        ...[...(chunk.viteMetadata?.importedCss ?? [])].map((file) => link('stylesheet', file)),
      ])
      const pageList = Object.values(bundle ?? {}).find((file) => file.type === 'chunk' && file.name === 'views')
      return pageList ? [pageListForLinks(pageList.fileName), ...links] : links
    },
  },
})
