interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

type ChunkOf = (id: string, modules: Modules) => string | null

/** Controls that the first page stands on. Their package's index names all of them, and so tells nothing. */
const CONTROLS =
  /\/vant\/es\/(action-sheet|badge|button|composables|config-provider|dialog|icon|loading|overlay|popup|pull-refresh|swipe|swipe-item|toast|utils)\//
/** what fetches a file on demand, with its styles */
const LOADER = /vite\/preload-helper|rolldown\/runtime/
/** small things that nearly every further page needs: one file in place of twenty */
const KIT =
  /\/src\/(components\/((panel|shape|list|filter|search|frame)\/|input\/qx-(search-field|quantity|tabs|choice)\.)|features\/product\/(reviews\/|vdr-pickproduct|tier-chips)|services\/timing\/)/
const PAGE = /\/src\/pages\//
const INDEX = /\/vant\/es\/index\.\w+$/
/** their styles stay with those of the app */
const LIBRARY = /\/node_modules\/(?!.*(\/style\/|\.css))/

/**
 * Puts everything that the app needs for its first page into two files, which arrive and are read side by side: a file
 * that only another one names would cost a phone a round trip. What is imported only when it is wanted stays apart.
 */
export function startChunk(main: string): ChunkOf {
  const isOfStart = importedBy([main])
  return (id, modules) => {
    if (LOADER.test(id)) return 'first'
    if (!isOfStart(id, modules) && !CONTROLS.test(id)) return null
    return LIBRARY.test(id) ? 'libraries' : 'start'
  }
}

/** What pages have in common: some for themselves, and the kit for all. */
export function commonChunk(pages: string[]): ChunkOf {
  const isOfPages = importedBy(pages)
  return (id, modules) => (isOfPages(id, modules) && !PAGE.test(id) ? 'common' : KIT.test(id) ? 'kit' : null)
}

function importedBy(entries: string[]): (id: string, modules: Modules) => boolean {
  let found: Set<string> | undefined
  return (id, modules) => (found ??= allImports(entries, modules)).has(id)
}

function allImports(entries: string[], modules: Modules): Set<string> {
  const found = new Set(entries)
  for (const id of found) {
    if (!INDEX.test(id)) for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) found.add(imported)
  }
  return found
}
