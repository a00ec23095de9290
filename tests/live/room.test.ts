/*
 * Runs live rooms with real peer connections between several browser phones and measures what
 * arrives: video frames drawn, voices heard and devices still capturing. A test signs its users
 * in, calls enter for each phone that joins, then works the buttons and polls the measures. They
 * read spied, an object that enter plants in the browser before the page loads, so they fail on a
 * page that was not opened that way. Media takes time to start and stop, hence the polling and the
 * long timeouts.
 */
import { once } from 'node:events'
import { WebSocket } from 'ws'
import { expect, fullBrowser, test, type Device } from '../support/device'

// The browser's fake devices replace cameras and microphones, and loopback lets phones on the same
// machine connect to one another.
test.use(fullBrowser('--use-fake-device-for-media-stream=device-count=3', '--allow-loopback-in-peer-connection'))

interface Spied {
  connections: RTCPeerConnection[]
  tracks: MediaStreamTrack[]
}
/**
 * This exists in the browser, not in Node: functions given to evaluate find it on window, where
 * enter has put it.
 */
declare const spied: Spied

/** opening cameras and microphones takes long on a busy machine */
const DEVICES = { timeout: 25_000 }
const button = (device: Device, name: string) => device.top.getByRole('button', { name, exact: true })
/**
 * The question is sought on the whole page, and the click waits until it appears.
 */
const agree = (device: Device) => device.page.getByRole('button', { name: '确定' }).click()

/** Enters a room, with an eye on the phone's connections and on its cameras and microphones. */
async function enter(device: Device, { rid = 1, permitted = true, from = '' } = {}): Promise<void> {
  await device.page.context().grantPermissions(permitted ? ['camera', 'microphone'] : [])
  // An init script runs before the page's own scripts, so it must be added before the room is
  // opened. Otherwise the app could take the untouched browser functions.
  await device.page.addInitScript(() => {
    const spied: Spied = { connections: [], tracks: [] }
    // The original is kept bound to mediaDevices, because it throws when called without its owner.
    const getUserMedia = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
    // a small picture spares the machine
    navigator.mediaDevices.getUserMedia = async (wanted) => {
      // What the app asks for is replaced, not merged: a request with video gets a small picture
      // and no sound. Sound is left unfiltered so that the test beep is not suppressed.
      const stream = await getUserMedia(
        wanted?.video
          ? { video: { width: 160, height: 120, frameRate: 10 } }
          : { audio: { noiseSuppression: false, echoCancellation: false } },
      )
      spied.tracks.push(...stream.getTracks())
      return stream
    }
    // Behaves like the browser's own connection but notes itself in the list, which is how the
    // measures find senders and receivers.
    class Watched extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration)
        spied.connections.push(this)
      }
    }
    Object.assign(window, { spied, RTCPeerConnection: Watched })
  })
  if (from) await device.open(from)
  await device.open(`/pages/live/live?rid=${rid}`)
  // More than one such line may stand in the chat as people arrive, and without first a second
  // match would be an error.
  await expect(device.top.getByText('进入了房间~').first()).toBeVisible(DEVICES)
}

/**
 * A camera and a microphone count as 2; a stopped track stays in the list but no longer counts.
 */
const capturing = (device: Device) => device.page.evaluate(() => spied.tracks.filter(({ readyState }) => readyState === 'live').length)
const frames = (device: Device) =>
  device.top.locator('video').evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames)

/** How many voices a phone hears within the time in which a test microphone beeps at least once. */
const voices = (device: Device) =>
  device.page.evaluate(async () => {
    const receivers = spied.connections.flatMap((each) => each.getReceivers()).filter(({ track }) => track.kind === 'audio')
    const energies = () =>
      Promise.all(
        receivers.map(
          async (each) => [...(await each.getStats()).values()].find(({ type }) => type === 'inbound-rtp')?.totalAudioEnergy ?? 0,
        ),
      )
    const before = await energies()
    await new Promise((resolve) => setTimeout(resolve, 1300))
    // Both readings follow the same list of receivers, so they pair by position. From 0.2 and 0.5
    // to 0.3 and 0.5, one voice was heard.
    return (await energies()).filter((energy, at) => energy - before[at]! > 1e-4).length
  })
/**
 * One measurement takes over a second, so a timeout of a few seconds would allow hardly any
 * repeats.
 */
const hears = (device: Device, count: number) => expect.poll(() => voices(device), { timeout: 20_000 }).toBe(count)

test('a host is seen and heard by two viewers, a co-host by the others; muting silences, and leaving switches all off', async ({
  device: host,
  another,
}) => {
  test.setTimeout(150_000)
  await host.steer('signIn', 'host')
  const [guest, viewer] = [await another('buyer'), await another('florist')]
  await enter(host)
  // The viewer gets no permission for devices, which shows that watching needs none.
  await Promise.all([enter(guest), enter(viewer, { permitted: false })])
  for (const each of [guest, viewer]) await expect.poll(() => frames(each), { timeout: 20_000 }).toBeGreaterThan(3)
  await Promise.all([hears(guest, 1), hears(viewer, 1)])

  await button(host, '翻转摄像头').click()
  // The old camera has ended, the microphone goes on, and the new camera was added third.
  await expect.poll(() => host.page.evaluate(() => spied.tracks.map(({ readyState }) => readyState))).toEqual(['ended', 'live', 'live'])
  const seen = await frames(viewer)
  // The count has to go on rising after the switch; a frozen picture would keep it where it was.
  await expect.poll(() => frames(viewer)).toBeGreaterThan(seen + 5)

  await button(guest, '开麦咨询').click()
  await agree(guest)
  await expect(host.page.getByText('用户春天里花艺向你发起连麦请求')).toBeVisible()
  await agree(host)
  // The host hears the guest, and the viewer hears both of them.
  await Promise.all([hears(host, 1), hears(viewer, 2)])
  expect(await capturing(viewer)).toBe(0)

  await button(host, '关闭麦克风').click()
  // With the host silent, the guest hears nobody and the viewer still hears the guest.
  await Promise.all([hears(guest, 0), hears(viewer, 1)])
  await button(host, '成员').click()
  await button(host, '春天里花艺的麦克风').click()
  await agree(host)
  await hears(viewer, 0)
  // Muted by the host, the guest's phone stops capturing altogether rather than sending silence.
  expect(await capturing(guest)).toBe(0)
  await button(host, '关闭').click()

  await button(host, '商品').click()
  await button(host, '推送').first().click()
  await expect(viewer.top.getByLabel('推荐商品')).toBeVisible()
  await expect(viewer.top.getByRole('log')).toContainText('向你推荐')

  // one viewer is elsewhere when the room closes
  await button(viewer, '去购买').click()
  await button(host, '退出直播间').click()
  await agree(host)
  await expect.poll(() => capturing(host)).toBe(0)
  await expect(guest.page.getByText('当前直播间已关闭！')).toBeVisible()
  await agree(guest)
  await expect(guest.page).not.toHaveURL(/live/)
  await expect(viewer.page).toHaveURL(/mall\/detail/)
  await viewer.page.goBack()
  // The viewer was on a product page when the room closed, so he is told on his return.
  await expect(viewer.page.getByText('当前直播间已关闭！')).toBeVisible()
  // One leave per phone: neither a second call nor none is accepted.
  for (const each of [host, guest]) await expect.poll(() => each.calls('live/leaveLiveRoom')).toHaveLength(1)
})

test('a co-host who enters his room again is back in it, and another room ends it', async ({ device: host, another }) => {
  test.setTimeout(120_000)
  await host.steer('signIn', 'host')
  const guest = await another('buyer')
  await enter(host)
  await enter(guest, { from: '/pages/live/list' })
  await button(guest, '开麦咨询').click()
  await agree(guest)
  await agree(host)
  await hears(host, 1)

  await guest.open('/pages/social/search')
  await guest.open('/pages/live/live?rid=1')
  await expect(button(guest, '关闭麦克风')).toBeVisible()
  // The room was kept while he was on the search page, so coming back did not ask the server for
  // it again.
  await expect.poll(() => guest.calls('live/getRoomInitData')).toHaveLength(1)

  await guest.steer('putOnAir', 3)
  await guest.open('/pages/live/live?rid=3')
  // In room 3 he is a plain viewer again, and his microphone in room 1 has gone off.
  await expect(button(guest, '开麦咨询')).toBeVisible()
  expect(await capturing(guest)).toBe(0)
  await hears(host, 0)
  await button(guest, '退出直播间').click()
  await agree(guest)
  await expect(guest.page).toHaveURL(/live\/list/)
})

test("the host's volumes, music and quality reach a viewer", async ({ device: host, another }) => {
  test.setTimeout(120_000)
  await host.steer('signIn', 'host')
  const viewer = await another('buyer')
  await enter(host)
  await enter(viewer, { permitted: false })
  await hears(viewer, 1)

  // A click 1 from the slider's left end sets it close to its lowest value.
  const turnDown = (name: string) =>
    host.top
      .getByRole('group', { name })
      .locator('.van-slider')
      .click({ position: { x: 1, y: 3 } })
  async function save(change: () => Promise<unknown>): Promise<void> {
    await button(host, '设置').click()
    await change()
    await button(host, '保存').click()
  }

  // This runs in the browser, so it may use page globals such as spied but nothing from this test.
  // It reads the size asked of the camera and the bitrate limit of the video being sent.
  const sent = () => {
    const sender = spied.connections.flatMap((each) => each.getSenders()).find(({ track }) => track?.kind === 'video')!
    const { width, height } = sender.track!.getConstraints()
    return [width, height, sender.getParameters().encodings[0]!.maxBitrate]
  }
  // the marked preset is the one in force: from the start, and after a choice that was not saved
  expect((await host.page.evaluate(sent))[2]).toBe(3_000_000)
  await button(host, '设置').click()
  await host.top.getByRole('radio', { name: '标清' }).click()
  await button(host, '关闭').click()
  await save(() => expect(host.top.getByRole('radio', { name: '2K' })).toBeChecked())

  await save(() => turnDown('人声音量'))
  // The viewer has a single sender to hear, so 0 means the voice is down and the 1 that follows is
  // the music.
  await hears(viewer, 0)
  await save(async () => {
    await button(host, '选择歌曲').click()
    await button(host, '选择春风十里').click()
  })
  await hears(viewer, 1)
  await save(() => button(host, '暂停播放').click())
  await hears(viewer, 0)
  await save(() => button(host, '继续播放').click())
  await hears(viewer, 1)
  // Both changes go through one save: the music falls silent and the video drops to 640 by 360.
  await save(async () => {
    await turnDown('音乐音量')
    await host.top.getByRole('radio', { name: '标清' }).click()
  })
  await hears(viewer, 0)
  await expect.poll(() => host.page.evaluate(sent)).toEqual([640, 360, 900_000])
})

test('a refused camera is told; a step back switches the devices off', async ({ device }) => {
  await device.steer('signIn', 'host')
  await enter(device, { permitted: false, from: '/pages/live/list' })
  await expect(device.page.getByText('未获得摄像头权限')).toBeVisible()
  // The two messages come one after the other, and the second shows once the first is answered.
  await agree(device)
  await expect(device.page.getByText('未获得麦克风权限')).toBeVisible()
  await agree(device)
  await device.page.context().grantPermissions(['camera', 'microphone'])
  await button(device, '摄像头未开启，点击重试').click()
  await button(device, '开麦讲解').click()
  // Camera and microphone make 2. The permission was granted without a reload, so the retry has to
  // ask for the devices again.
  await expect.poll(() => capturing(device)).toBe(2)
  await device.page.goBack()
  await expect.poll(() => capturing(device)).toBe(0)
})

test('what a phone call has stopped goes on at the next tap, or is said to be off', async ({ device }) => {
  test.slow()
  await device.steer('signIn', 'host')
  // This must come before enter, which loads the page; it keeps a list of the sound contexts the
  // app creates.
  await device.page.addInitScript(() => {
    const sounds: AudioContext[] = []
    class Watched extends AudioContext {
      constructor() {
        super()
        sounds.push(this)
      }
    }
    Object.assign(window, { sounds, AudioContext: Watched })
  })
  await enter(device)
  await expect(button(device, '关闭麦克风')).toBeVisible(DEVICES)
  const call = () =>
    device.page.evaluate(async () => {
      await Promise.all((window as unknown as { sounds: AudioContext[] }).sounds.map((sound) => sound.suspend()))
      // Emptying the list means that capturing afterwards counts just the devices opened anew. A
      // track ended by stop() sends no ended event, so the app is not told that way.
      for (const track of spied.tracks.splice(0)) {
        track.stop()
        Object.defineProperty(track, 'readyState', { value: 'ended' })
      }
    })
  const playing = () => device.page.evaluate(() => (window as unknown as { sounds: AudioContext[] }).sounds.map(({ state }) => state))
  await call()
  // Any button would do: the tap is what lets the app resume its sound and reopen its devices.
  await button(device, '隐藏聊天').click()
  await expect.poll(() => capturing(device), DEVICES).toBe(2)
  await expect.poll(playing).toEqual(['running'])
  await expect(button(device, '关闭麦克风')).toBeVisible()

  await call()
  // From here on the browser refuses the devices, so the next tap has to end in two messages and a
  // microphone shown as off.
  await device.page.evaluate(() => (navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error('in use'))))
  await button(device, '显示聊天').click()
  await expect(device.page.getByText('无法打开摄像头')).toBeVisible()
  await agree(device)
  await expect(device.page.getByText('无法打开麦克风')).toBeVisible()
  await agree(device)
  await expect(button(device, '开麦讲解')).toBeVisible()
})

test('a room that its host leaves before it stands is not on air', async ({ device }) => {
  const status = async () => (await device.api('live/getLiveRoomList')).items.find(({ id }: { id: number }) => id === 1).status
  await device.steer('signIn', 'host')
  const before = await status()
  await device.open('/pages/live/list')
  let answer = () => {}
  await device.page.route('**/live/getRoomInitData', async (route) => {
    const response = await route.fetch()
    // The server has already handled the request; its answer is held back until the test calls
    // answer. This gives time to leave the room in between.
    await new Promise<void>((resolve) => (answer = resolve))
    await route.fulfill({ response })
  })
  await device.open('/pages/live/live?rid=1')
  await expect.poll(status).not.toBe(before)
  await device.page.goBack()
  await expect(device.page).toHaveURL(/live\/list/)
  answer()
  // The late answer reaches a page that has been left, and the room must go back to its former
  // status.
  await expect.poll(status).toBe(before)
})

test('a room that is shown to another user begins anew, after the old engine has ended', async ({ device }) => {
  test.slow()
  await device.steer('signIn', 'host')
  await enter(device)
  await expect.poll(() => capturing(device)).toBe(2)
  await device.steer('signIn', 'buyer')
  await device.open('/pages/social/search')
  await device.page.evaluate(() => {
    const { $pinia } = (document.querySelector('#app') as any).__vue_app__.config.globalProperties
    // The user is exchanged inside the running app's store, without a reload, so the room page
    // left behind stays as it was.
    $pinia.state.value.user.user.id = 1
  })
  await device.page.goBack()
  await expect.poll(() => capturing(device)).toBe(0)
  // The second request belongs to the new user's start. It is polled for after the old devices are
  // off, and no leave call may have been sent by then.
  await expect.poll(async () => (await device.calls('live/getRoomInitData')).length, { timeout: 15_000 }).toBe(2)
  expect(await device.calls('live/leaveLiveRoom')).toEqual([])
})

test('only the staff of a room brings a product onto the screens', async ({ device, another }) => {
  test.slow()
  const [host, guest] = [await another('host'), await another('buyer')]
  const groupId = (await host.api('live/getRoomInitData', { rid: 1 })).room.roomId
  /** pushes past the pages, as a member might by hand */
  async function push(member: Device, pid: number): Promise<void> {
    const { rtc } = await member.api('live/getRoomInitData', { rid: 1 })
    const socket = new WebSocket(`${member.origin.replace(/^http/, 'ws')}bus/live`)
    await once(socket, 'open')
    const payload = { extension: 'PUSH_PRODUCT', data: JSON.stringify({ pid, uuid: String(pid) }) }
    // The steps are sent in the order written here, since string keys keep their order: log in,
    // create the group, join it, then send. Each waits for a message before the next goes out.
    const steps = { login: rtc, createGroup: { groupId }, joinGroup: { groupId }, send: { groupId, type: 'custom', payload } }
    for (const [tag, data] of Object.entries(steps)) {
      socket.send(JSON.stringify({ type: 'method', tag, data, _seq: 1 }))
      await once(socket, 'message')
    }
    socket.close()
  }
  const [before, forged, pushed] = (await host.api('live/getProductList', { rid: 1 })).items
  // with this the group stands
  await push(host, before.pid)
  await device.steer('signIn', 'florist')
  await enter(device, { permitted: false })
  // The guest's push goes before the host's, so by the time the host's product shows, the other
  // has had its chance to appear.
  await push(guest, forged.pid)
  await push(host, pushed.pid)
  await expect(device.top.getByLabel('推荐商品')).toContainText(pushed.name)
  // A single detail request shows that the phone did not even look up the guest's product.
  await expect.poll(async () => (await device.calls('live/getProductDetail')).map(({ request }) => request.pid)).toEqual([pushed.pid])
})

test('the chat draws few of 5,000 lines, and a refused line stays in its field', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('putOnAir', 3)
  await enter(device, { rid: 3, permitted: false })
  await device.steer('crowdRoom', { rid: 3, lines: 5000 })
  await expect(device.top.getByText('第5000条')).toBeInViewport({ timeout: 20_000 })
  // 5,000 lines drawn in full would need at least 5,000 elements, so the log has to keep just
  // those near the view.
  expect(await device.top.getByRole('log').locator('*').count()).toBeLessThan(300)

  await button(device, '和商家聊聊…').click()
  await button(device, '表情与快捷语').click()
  await device.top.getByRole('tab', { name: '快捷语' }).click()
  await button(device, '今天能发货吗？').click()
  await button(device, '发送').click()
  await expect(device.top.getByRole('log')).toContainText('今天能发货吗？')

  // From now on the server refuses this user's lines; the one above was accepted.
  await device.steer('muteInRoom', 3)
  await button(device, '和商家聊聊…').click()
  await device.top.getByLabel('聊天内容').fill('还在吗')
  await button(device, '发送').click()
  await expect(device.page.getByText('发送失败')).toBeVisible()
  // The field is not emptied on failure, so the text can be sent again.
  await expect(device.top.getByLabel('聊天内容')).toHaveValue('还在吗')
})
