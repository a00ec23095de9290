import { unzipSync } from 'fflate'
import { h } from 'vue'
import { openPopup } from '../popup'
import { networkTimeout } from '../request'
import { canKeepFiles, keepAs, keptFile } from './kept-files'
import MiniProgram from './mini-program.vue'

/** A package is a zip file of plain web files, with an "index.html" at its top. */
const unpack = async (file: Blob) => unzipSync(new Uint8Array(await file.arrayBuffer()))

let running: { id: string; close(): void } | undefined

export async function download(url: string): Promise<Blob | undefined> {
  try {
    const response = await fetch(url, { credentials: 'omit', signal: networkTimeout() })
    return response.status === 200 ? await response.blob() : undefined
  } catch {
    return undefined
  }
}

/** Closes the program that runs under this id, and puts the package in its place. False for a broken one. */
export async function install(id: string, file: Blob): Promise<boolean> {
  if (running?.id === id) running.close()
  if (!canKeepFiles()) return true
  try {
    await unpack(file)
    await keepAs(`package ${id}`, file)
    return true
  } catch (error) {
    console.warn('a mini-program could not be installed', error)
    return false
  }
}

export const isInstalled = async (id: string): Promise<boolean> => !canKeepFiles() || !!(await keptFile(`package ${id}`))

/** Downloads an icon; answers the name under which it is kept. */
export async function keepIcon(url: string): Promise<string | undefined> {
  const [name, file] = [`icon ${url}`, await download(url)]
  return (
    file &&
    keepAs(name, file).then(
      () => name,
      () => undefined,
    )
  )
}

export interface Opening {
  id: string
  path: string
  extraData: object
  /** as `keepIcon` has answered */
  icon?: string
}

/** Shows the program over the app. False for one that cannot run here. */
export async function open({ id, icon, ...start }: Opening): Promise<boolean> {
  const file = await keptFile(`package ${id}`)
  const files = file && (await unpack(file))
  if (!files?.['index.html']) return false
  const picture = icon ? await keptFile(icon) : undefined
  running?.close()
  void openPopup((popup) => {
    if (popup.show) running = { id, close: () => popup['onUpdate:show'](false) }
    return h(MiniProgram, { ...popup, ...start, files, icon: picture })
  })
  return true
}
