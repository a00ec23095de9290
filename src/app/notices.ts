import { emitEvent } from '@/runtime/events'
import { APP } from '@/runtime/pages'
import { $ttsSound } from '@/services/device/sounds'
import { $goto } from '@/services/links/goto'

/** A notice of the server. Pages hear each of its members as an app-wide event of that name. */
export interface PushPayload {
  title?: string
  content?: string
  /** "link" opens `link` */
  type?: string
  link?: string
  /** words to speak, or a sound file */
  sound?: string
  [name: string]: unknown
}

/** Notices come as records or as JSON text; anything else is none. */
export function readNotice(payload: unknown): PushPayload | null {
  let notice = payload
  if (typeof payload === 'string') {
    try {
      notice = JSON.parse(payload)
    } catch {
      return null
    }
  }
  return notice && typeof notice === 'object' && !Array.isArray(notice) ? (notice as PushPayload) : null
}

export function handleNotify(payload: unknown): void {
  const notice = readNotice(payload)
  console.info('notice', notice)
  if (!notice) return
  const { sound, type, link } = notice
  if (sound) $ttsSound(String(sound)).catch((error) => console.error('a notice could not be heard', error))
  if (type === 'link' && link) $goto(APP, String(link)).catch((error) => console.error('the link of a notice could not be opened', error))
  for (const [name, value] of Object.entries(notice)) emitEvent(name, value)
}
