import { listenToTags } from '@/runtime/hardware/nfc'
import { pageOf, type Actor } from '@/runtime/pages'
import { platform } from '@/runtime/system'
import { $toast } from '@/services/dialogs/dialogs'

const NO_NFC = '设备不支持NFC！'

/** What a tag is known by: the first four bytes of its id, the lowest first, as ten digits. */
export const tagNumber = (id: number[]): string =>
  String(id.slice(0, 4).reduce((sum, byte, index) => sum + byte * 256 ** index, 0)).padStart(10, '0')

/** the app has one reader; who starts it takes it over */
let reader: AbortController | undefined

/**
 * Tells the number of every tag until `$stopNfc`, or until the page has gone. True when it listens; false on an iPhone;
 * else the user has been told why not. To read one tag, a page holds `<qx-nfcscan>`.
 */
export async function $startNfc(by: Actor, callback: (tag: string) => void): Promise<boolean | undefined> {
  $stopNfc()
  if (platform !== 'android') return false
  const mine = (reader = new AbortController())
  const stop = () => mine.abort()
  const unload = pageOf(by)?.hooks.unload.add(stop)
  mine.signal.addEventListener('abort', () => unload?.delete(stop))
  const state = await listenToTags((id) => callback(tagNumber(id)), mine.signal)
  if (state === 'listening') return true
  if (state !== 'ended') void $toast(state === 'missing' ? NO_NFC : '请在系统设置中先启用NFC功能！')
  return undefined
}

export function $stopNfc(): void {
  reader?.abort()
  reader = undefined
}

/** The number of the next tag; null when none comes in time, there is no reader, or it is stopped meanwhile. */
export function $readNfc(by: Actor, wait = 10_000): Promise<string | null> {
  return new Promise((resolve) => {
    const started = $startNfc(by, (tag) => end(tag))
    const mine = reader
    let timer: ReturnType<typeof setTimeout> | undefined
    function end(tag: string | null): void {
      resolve(tag)
      clearTimeout(timer)
      mine?.abort()
    }
    mine?.signal.addEventListener('abort', () => end(null))
    void started.then((listens) => {
      if (listens === false) void $toast(NO_NFC)
      if (listens) timer = setTimeout(() => end(null), wait)
      else end(null)
    })
  })
}
