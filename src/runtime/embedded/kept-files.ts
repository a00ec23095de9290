import { encodePart } from '../address-part'

/** Packages and icons of mini-programs, kept by name on the device. Only encrypted sites, and localhost, may keep any. */
export const canKeepFiles = (): boolean => 'caches' in window

const shelf = () => caches.open('mini-programs')
const keyOf = (name: string) => `/mini-programs/${encodePart(name)}`

export const keepAs = async (name: string, file: Blob): Promise<void> => (await shelf()).put(keyOf(name), new Response(file))

/** Nothing also where the browser has cleared it away. */
export async function keptFile(name: string): Promise<Blob | undefined> {
  try {
    return await (await (await shelf()).match(keyOf(name)))?.blob()
  } catch {
    return undefined
  }
}
