import { encodePart } from '@/runtime/address-part'
import { mediaVolume, playSound } from '@/runtime/sound'
import { DEFAULT_APIURL } from '@/services/config/config'
import { $wrapUrl } from '@/services/config/url'
import { $toast } from '@/services/dialogs/dialogs'

/** words that have a sound of their own instead of a voice */
const soundPresets: Record<string, string> = { 已扫: '01.mp3', 错误: '04.mp3' }

const FILE_NAME = /^[a-z0-9]+\.[a-z0-9#]+$/i

const speechOf = (text: string) => $wrapUrl(`/utils/tts.mp3?text=${encodePart(text)}`)

function soundAddress(text: string): string {
  const file = Object.hasOwn(soundPresets, text) ? soundPresets[text] : FILE_NAME.test(text) && text
  if (file) return `${DEFAULT_APIURL}/static/wav/${file}`
  return text.includes('://') ? text : speechOf(text)
}

async function start(address: string): Promise<void> {
  playSound(address)
  if ((await mediaVolume()) === 0) void $toast('当前为静音，请增加音量')
}

/** Speaks a text, or plays a sound file given by its name or address. Does not wait for the end. */
export const $ttsSound = (text: string): Promise<void> => start(soundAddress(text))

/** Speaks a text with words of other users, whatever it looks like: no address of theirs is fetched. */
export const speakText = (text: string): Promise<void> => start(speechOf(text))
