interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

/** Controls that the first page stands on. Their package's index names all of them, and so tells nothing. */
const CONTROLS = /\/vant\/es\/(badge|button|composables|config-provider|dialog|icon|loading|overlay|popup|pull-refresh|swipe|swipe-item|toast|utils)\//
const INDEX = /\/vant\/es\/index\.\w+$/

/**
 * Puts everything that the app needs for its first page into one file: each further one would cost a phone a round
 * trip. What is imported only when it is wanted stays apart.
 */
export function startChunk(entry: string): (id: string, modules: Modules) => string | null {
  let needed: Set<string> | undefined
  return (id, modules) => {
    needed ??= allImports(entry, modules)
    return needed.has(id) || CONTROLS.test(id) ? 'start' : null
  }
}

function allImports(entry: string, modules: Modules): Set<string> {
  const found = new Set([entry])
  for (const id of found) {
    if (!INDEX.test(id)) for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) found.add(imported)
  }
  return found
}
