import { allStyles } from './styles'

/** what has come under another name, by its own */
const copies = new Map<string, Promise<object>>()

/** Fetches code on demand, with the styles that it is drawn with. It tells the user nothing: `needCode` does. */
export async function fetchCode<T>(load: () => Promise<T>, styles = allStyles()): Promise<T> {
  // the file's own come behind them
  const [, code] = await Promise.all([styles, fetchFile(load)])
  return code
}

/** With a second try. */
async function fetchFile<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load()
  } catch (error) {
    // Chromium and Firefox name the file, and never ask for it again; WebKit does (see also the script in index.html)
    const file = /dynamically imported module: (\S+)/.exec((error as Error).message)?.[1]
    if (!file) return load()
    const copy = await fetchCopy(file)
    if (isShared(copy)) throw error
    return copy as T
  }
}

function fetchCopy(file: string): Promise<object> {
  const copy = copies.get(file) ?? import(/* @vite-ignore */ `${file}?again=${Date.now()}`)
  copies.set(file, copy)
  copy.catch(() => copies.delete(file))
  return copy
}

/** A file that other files import, too, has its exports under the build's short names: a copy cannot stand in for it. */
const isShared = (exported: object) => Object.keys(exported).some((name) => name.length <= 2)
