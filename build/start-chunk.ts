interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

/** Controls that the first page stands on. Their package's index names all of them, and so tells nothing. */
const CONTROLS =
  /\/vant\/es\/(action-sheet|badge|button|composables|config-provider|dialog|icon|loading|overlay|popup|pull-refresh|swipe|swipe-item|toast|utils)\//
/** what fetches a file on demand, with its styles */
const LOADER = /vite\/preload-helper|rolldown\/runtime/
/** small things that nearly every further page needs: one file in place of twenty */
export const KIT =
  /\/src\/(components\/((panel|shape|list|filter|search|frame)\/|input\/qx-(search-field|quantity|tabs|choice)\.)|features\/product\/(reviews\/|vdr-pickproduct|tier-chips)|services\/timing\/)/
const INDEX = /\/vant\/es\/index\.\w+$/
/** their styles stay with those of the app */
const LIBRARY = /\/node_modules\/(?!.*(\/style\/|\.css))/

/**
 * Puts everything that the app needs for its first page into two files, which arrive and are read side by side: a file
 * that only another one names would cost a phone a round trip. What is imported only when it is wanted stays apart.
 */
export function startChunk(main: string): (id: string, modules: Modules) => string | null {
  let start: Set<string> | undefined
  return (id, modules) => {
    start ??= allImports(main, modules)
    if (LOADER.test(id)) return 'first'
    if (!start.has(id) && !CONTROLS.test(id)) return null
    return LIBRARY.test(id) ? 'libraries' : 'start'
  }
}

function allImports(entry: string, modules: Modules): Set<string> {
  const found = new Set([entry])
  for (const id of found) {
    if (!INDEX.test(id)) for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) found.add(imported)
  }
  return found
}
