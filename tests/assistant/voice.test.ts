/*
 * Feeds the browser's fake microphone a generated tone and checks what leaves the page after three
 * presses of the talk bar. Hooks on the page's own audio and request prototypes tell `speak` when
 * recording has begun and keep the uploaded files. The first two presses must upload nothing; the
 * third must upload one file whose strongest pitch is the one fed in.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { expect, fullBrowser, test } from '../support/device'
import { hum, pitchOf } from './sound'

const PITCH = 650
const SOUND = resolve('.test/hum.wav')

test.use({
  ...fullBrowser('--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', `--use-file-for-fake-audio-capture=${SOUND}`),
  permissions: ['microphone'],
})

test('what is spoken is recorded as MP3 and asked; a short or cancelled recording is not', async ({ device }) => {
  const { top, page } = device
  mkdirSync(dirname(SOUND), { recursive: true })
  // The file has to be written before the bar is pressed, because the browser's fake capture reads
  // it from this path.
  writeFileSync(SOUND, hum(PITCH))
  await device.steer('signIn', 'buyer')
  await device.open('/pages/zai/index')
  await top.getByLabel('语音输入').click()

  // the test's own view of a request holds no files
  const seen = await page.evaluateHandle(() => {
    const seen = { recordings: 0, context: undefined as BaseAudioContext | undefined, uploads: [] as Blob[] }
    const { createMediaStreamSource } = AudioContext.prototype
    const { send } = XMLHttpRequest.prototype
    AudioContext.prototype.createMediaStreamSource = function (stream) {
      seen.recordings++
      // The context is kept because its `currentTime` tells how much sound has passed.
      seen.context = this
      return createMediaStreamSource.call(this, stream)
    }
    XMLHttpRequest.prototype.send = function (body) {
      if (body instanceof FormData) seen.uploads.push(body.get('file') as Blob)
      send.call(this, body)
    }
    return seen
  })

  /** Holds the bar for `ms` by the page's clock, while the microphone hears `heard` seconds. */
  async function speak(ms: number, { slide = 0, heard = 0 } = {}): Promise<void> {
    const recordings = () => seen.evaluate((now) => now.recordings)
    const [before, begin] = [await recordings(), Date.now()]
    const bar = top.getByLabel('按住说话')
    // A fixed clock makes the press exactly `ms` long for the page, however long the steps in
    // between take.
    await page.clock.setFixedTime(begin)
    await bar.hover()
    await page.mouse.down()
    await expect(top.getByText('松开发送，上滑取消')).toBeVisible()
    await expect.poll(recordings).toBe(before + 1)
    // Audio time runs on while the page clock stands still, so the last press hears 1.5 seconds
    // though it counts as 1200 ms.
    await expect.poll(() => seen.evaluate(({ context }) => context!.currentTime)).toBeGreaterThan(heard)
    await page.clock.setFixedTime(begin + ms)
    const { x, y, height } = (await bar.boundingBox())!
    // Measured from the middle of the bar: 25 pixels up cancels, 15 still sends.
    await page.mouse.move(x + 50, y + height / 2 - slide)
    await page.mouse.up()
  }

  await speak(1100)
  await expect(page.getByText('录音时长太短')).toBeVisible()
  await speak(2000, { slide: 25 })
  await speak(1200, { slide: 15, heard: 1.5 })
  await expect(top.getByText('今日行情')).toBeVisible({ timeout: 15_000 })
  expect(await seen.evaluate(({ uploads }) => uploads.length)).toBe(1)
  const upload = await seen.evaluateHandle(({ uploads }) => uploads[0]!)
  expect(await upload.evaluate(pitchOf)).toBe(PITCH)
})
