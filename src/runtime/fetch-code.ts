/** Fetches code on demand. A browser remembers a file that failed to come, so a further try asks under another name. */
export async function fetchCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load()
  } catch (error) {
    const file = /^Failed to fetch dynamically imported module: (\S+)/.exec((error as Error).message)?.[1]
    if (!file) throw error
    return (await import(/* @vite-ignore */ `${file}?again=${Date.now()}`)) as T
  }
}
