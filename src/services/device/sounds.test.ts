/*
 * Checks which address a text is turned into, by what reaches the mocked player. The volume is
 * undefined rather than 0, so no toast about silence appears.
 */
import { expect, test, vi } from 'vitest'
import { playSound } from '@/runtime/sound'
import { DEFAULT_APIURL } from '@/services/config/config'
import { $ttsSound, speakText } from './sounds'

vi.mock('@/runtime/sound', () => ({ playSound: vi.fn(), mediaVolume: async () => undefined }))

// A preset word wins over a file name, and a file name over speech; the slash in "a/b.mp3" does
// not fit the file name pattern, so it is spoken.
test.each([
  ['已扫', '/static/wav/01.mp3'],
  ['错误', '/static/wav/04.mp3'],
  ['ding.wav', '/static/wav/ding.wav'],
  ['收款12.50元', `/utils/tts.mp3?text=${encodeURIComponent('收款12.50元')}`],
  ['a/b.mp3', '/utils/tts.mp3?text=a%2Fb.mp3'],
])('"%s" plays %s', async (text, path) => {
  await $ttsSound(text)
  expect(playSound).toHaveBeenLastCalledWith(DEFAULT_APIURL + path)
})

test('an address is played as it is, but spoken where others have written it', async () => {
  await $ttsSound('https://x.cn/a.mp3')
  expect(playSound).toHaveBeenLastCalledWith('https://x.cn/a.mp3')
  await speakText('https://x.cn/a.mp3')
  expect(playSound).toHaveBeenLastCalledWith(`${DEFAULT_APIURL}/utils/tts.mp3?text=${encodeURIComponent('https://x.cn/a.mp3')}`)
})
