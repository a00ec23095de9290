/*
 * Tries what WebKit ties to a user's gesture: file pickers, the clipboard, new windows, the share
 * sheet, sound and recording, and lastly the height of the message field. Where the result lies
 * outside the page, a browser function is replaced before the deciding tap, and the replacement
 * leaves its finding in the document's title, which the test then polls. Some tests first wait
 * until the activation of earlier taps has run out, so that a pass cannot rest on an old tap.
 */
import { $encodeData } from '../../src/services/format/encode'
import { shownText } from './in-page'
import { expect, test, type IPhone } from './iphone'

/**
 * Throws while the page has no `seen`, so it is for use after `open`.
 */
const pickers = async (iphone: IPhone) => (await iphone.seen())!.pickers

test('the picker opens at every tap, for the album and for the camera', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/me/setinfo')
  // `before` is the number of pickers opened so far: 0 at the first line, where one is expected,
  // and 3 at the last, where four are. A tap that opens none leaves the count short, and the poll
  // fails.
  for (const [before, line] of ['从相册选择', '拍照', '从相册选择', '拍照'].entries()) {
    await iphone.tap('点击修改头像')
    await iphone.tap(line)
    await expect.poll(() => pickers(iphone)).toHaveLength(before + 1)
  }
})

test('the picker opens after two sheets in a row', async ({ iphone }) => {
  await iphone.steer('signIn', 'vlogger')
  await iphone.open('/pages/social/edit')
  await iphone.tap('添加')
  await iphone.tap('图片')
  await iphone.tap('从相册选择')
  await expect.poll(() => pickers(iphone)).toEqual(['image/*'])
})

test('a link that is chosen in a sheet is copied', async ({ iphone }) => {
  await iphone.open('/pages/utils/test?show=contact')
  await iphone.tap('分享网页')
  await iphone.tap('分享链接')
  await expect.poll(() => iphone.clipboard()).toContain('/h5/market')
})

test('a long press copies a question', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/zai/index')
  await iphone.tap('发消息...')
  await iphone.type('怎么养护？')
  await iphone.tap('发送')
  await iphone.shows('花店保鲜手册')
  // The tap on the send button leaves the page active for a while. The long press must start
  // without that, or a copy made too early could succeed on the old activation.
  await expect.poll(() => iphone.browser.look(() => navigator.userActivation.isActive)).toBe(false)
  // The check runs while the finger is still down, 1.5 seconds into the press; the pointer goes up
  // when this callback has ended.
  await iphone.tap('怎么养护？', async () => {
    await new Promise((resolve) => setTimeout(resolve, 1500))
    expect(await iphone.browser.look(shownText), 'the clipboard opens only when the finger lifts').not.toContain('已复制')
  })
  await iphone.shows('已复制')
  await expect.poll(() => iphone.clipboard()).toBe('怎么养护？')
})

test('an invoice is saved, and opens in a window at a further tap', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/me/order/invoice/list')
  await iphone.browser.evaluate(() => {
    // this browser would wait for a folder to save to
    HTMLAnchorElement.prototype.click = () => {}
    const { open } = window
    // `open` returns null when the browser refuses the window, so the title tells the two cases
    // apart. The window is closed at once, and the page still gets the real result.
    window.open = (...given) => {
      const opened = open(...given)
      document.title = opened ? 'opened' : 'refused'
      opened?.close()
      return opened
    }
  })
  await iphone.tap('点击下载pdf')
  await iphone.shows('已保存到')
  await iphone.tap('确定')
  await expect.poll(() => iphone.browser.look(() => document.title)).toBe('opened')
})

test('a poster is ready before the tap that hands it to the share sheet, which leads to the album', async ({ iphone }) => {
  await iphone.open(`/pages/other/share?data=${$encodeData({ title: '鲜花', path: '/pages/mall/index' })}`)
  await iphone.tap('海报')
  await iphone.browser.evaluate(() => {
    // The title keeps whether the page was active at the moment of the call, and the type of the
    // first file. A call without a file would give "true undefined", which the last check does not
    // accept.
    navigator.canShare = () => true
    // it opens only within a tap
    navigator.share = async (given) => void (document.title = `${navigator.userActivation.isActive} ${given?.files?.[0]?.type}`)
  })
  await iphone.tap('保存海报')
  await iphone.shows('存储图像')
  // Once the first tap's activation is gone, a title that starts with "true" can come from the
  // next tap alone.
  await expect.poll(() => iphone.browser.look(() => navigator.userActivation.isActive)).toBe(false)
  await iphone.tap('确定')
  await expect.poll(() => iphone.browser.look(() => document.title)).toMatch(/^true image/)
})

test('a sound that comes long after a tap may play', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/home/me')
  await iphone.browser.evaluate(() => {
    const { play } = HTMLMediaElement.prototype
    // This has to be a `function` and not an arrow, since `this` is the media element that is
    // played.
    HTMLMediaElement.prototype.play = function () {
      const playing = play.call(this)
      // a refusal leaves it paused at once; whether this machine can make a sound does not matter
      document.title = this.paused ? 'refused' : 'allowed'
      return playing
    }
  })
  await iphone.tap('首页')
  await expect.poll(() => iphone.browser.look(() => navigator.userActivation.isActive)).toBe(false)
  // The notice is sent anew at each try until the server answers with a number above 0.
  await expect.poll(() => iphone.steer('notice', { sound: '已扫' })).toBeGreaterThan(0)
  await expect.poll(() => iphone.browser.look(() => document.title)).toBe('allowed')
})

test('what is spoken is recorded, and asked', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/zai/index')
  await iphone.tap('语音输入')
  await iphone.browser.evaluate(() => {
    MediaDevices.prototype.getUserMedia = async () => new MediaStream()
    // a tone takes the place of the microphone, and none is played: without a sound device this browser can lock up
    class Silent extends OfflineAudioContext {
      constructor() {
        // 2 * 44,100 frames at 44,100 a second make two seconds of sound.
        super({ length: 2 * 44_100, sampleRate: 44_100 })
      }
      /**
       * The stream that the page passes is ignored. The tone's node can be connected in place of a
       * microphone's, and the title tells the test that recording has begun.
       */
      createMediaStreamSource() {
        document.title = 'recording'
        const tone = new OscillatorNode(this)
        tone.start()
        return tone
      }
      /**
       * An offline context produces its sound by rendering, so resuming starts that. It can be
       * rendered once, which is enough for a single recording.
       */
      override async resume() {
        await this.startRendering()
      }
      /**
       * An offline context has no `close` of its own, so a page that closes its context needs this
       * one.
       */
      async close() {}
    }
    Object.assign(window, { AudioContext: Silent })
  })
  // The wait starts when the title says that recording runs, not at the touch, so the time it
  // takes to set up does not shorten the recording.
  await iphone.tap('按住说话', async () => {
    await expect.poll(() => iphone.browser.look(() => document.title)).toBe('recording')
    // the shortest recording that counts
    await new Promise((resolve) => setTimeout(resolve, 1300))
  })
  await iphone.shows('今日行情')
})

test('the message field grows with its text, and is small again when that is sent', async ({ iphone }) => {
  const height = () => iphone.browser.look(() => document.querySelector('textarea')!.offsetHeight)
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/chat/chat?target=9001')
  await iphone.tap('消息')
  // Measured before typing, as the height that the field must return to exactly.
  const empty = await height()
  // 11 characters four times make 44, enough to need more than one line on a screen 390 pixels
  // wide.
  await iphone.type('请问卡罗拉明天到货吗？'.repeat(4))
  await expect.poll(height).toBeGreaterThan(empty + 20)
  await iphone.tap('发送')
  await expect.poll(height).toBe(empty)
})
