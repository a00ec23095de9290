/*
 * Takes claims on past orders through their forms and threads: filing with photos and a video,
 * talking with the seller, and withdrawing. Most tests begin with `openClaim`, which brings an
 * order into the wanted state and opens one of its pages. They then provoke failures, refused
 * input or double taps, and compare what the page still shows with the calls that the server
 * received.
 */
import { readFileSync } from 'node:fs'
import { $encodeData } from '../../src/services/format/encode'
import { pastOrder } from '../orders/sample-orders'
import { expect, test, type Device } from '../support/device'
import { doubleTap } from '../support/taps'
import { pickPhotos } from './photos'

const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
const ok = ({ page }: Device) => page.getByRole('button', { name: '确定', exact: true }).click()

/**
 * The order is fetched after signing in, and its two ids go into the address. `more` is appended
 * as it stands, so it has to begin with `&`.
 */
async function openClaim(device: Device, state: 'sent' | 'claimed', page: string, more = ''): Promise<void> {
  await device.steer('signIn', 'buyer')
  const { id, itemid } = await pastOrder(device, state)
  await device.open(`/pages/me/order/${page}?id=${id}&itemid=${itemid}${more}`)
}

test('a claim needs its evidence; a failed upload or save loses nothing and uploads nothing twice', async ({ device }) => {
  const { top, page } = device
  // The form is filled through the address, with a quantity far beyond what was bought so that the
  // limit is reached later.
  await openClaim(device, 'sent', 'aftersales', `&endata=${$encodeData({ describe: '断头', expect: '退款', quantity: '9999' })}`)
  await top.getByRole('checkbox', { name: '花头受损' }).tap()
  await pickPhotos(device, '上传图片', 2)
  await expect(top.getByLabel(/查看照片/)).toHaveCount(2)
  const submit = button(device, '提交申请')
  await submit.tap()
  await expect(page.getByText('售后图片不足3张')).toBeVisible()
  await ok(device)
  // One more photo is added to the two already there, which makes the three that are required.
  await pickPhotos(device, '上传图片', 1)
  await expect(top.getByLabel(/查看照片/)).toHaveCount(3)
  await submit.tap()
  await expect(page.getByText('数量超过11枝')).toBeVisible()
  await ok(device)
  // The wait has to begin before the taps, or the event could pass unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await button(device, '上传视频').tap()
  await page.getByText('从相册选择视频').click()
  await (await chooser).setFiles({ name: 'a.webm', mimeType: 'video/webm', buffer: readFileSync('server/core/videos/bunch.webm') })
  await expect(top.getByLabel('删除视频')).toBeVisible()

  let uploads = 0
  // The first try sends three photos and then the video, which is request 4 and is cut off. The
  // second try may send the video alone, which makes 5; sending the photos again would make 8.
  await page.route('**/upload', (route) => (++uploads === 4 ? route.abort() : route.continue()))
  await submit.tap()
  await expect(page.getByText('视频上传失败，')).toBeVisible()
  await ok(device)
  await submit.tap()
  await expect(page.getByText('您的售后信息已提交')).toBeVisible()
  expect(uploads).toBe(5)
  const { datajson } = (await device.calls('user/saveApply'))[0]!.request
  expect(datajson).toMatchObject({ describe: '断头', aftersalereason: ['1'], video: expect.stringMatching(/^http/) })
  // The saved claim holds each of the three photos as an uploaded address, and a quantity below
  // the 9999 that was filled in.
  expect([datajson.images.match(/\/uploads\//g).length, datajson.quantity < 9999]).toEqual([3, true])
})

test('the return key begins a line, and only the button sends; a reader who has scrolled up stays there', async ({ device }) => {
  const { top, page } = device
  // The low window makes the thread longer than its view, so that there is something to scroll.
  await page.setViewportSize({ width: 390, height: 480 })
  await openClaim(device, 'claimed', 'aftersales_connect')
  await expect(button(device, '同意')).toBeInViewport()
  const log = top.getByRole('log')
  await log.evaluate((list) => list.scrollTo(0, 0))
  await expect(top.getByLabel('回到最新消息')).toBeVisible()
  await button(device, '继续沟通').tap()
  const field = top.getByRole('textbox')
  await field.fill('太少了')
  await field.press('Enter')
  await field.pressSequentially('再加些')
  await expect(field).toHaveValue('太少了\n再加些')
  // Neither opening the field nor typing may pull the reader down, and the return key must not
  // have sent anything.
  expect(await log.evaluate((list) => list.scrollTop)).toBe(0)
  expect(await device.calls('user/changeAftersales')).toEqual([])
  await button(device, '发送').tap()
  // Sending, unlike typing, does bring the thread down to the new message.
  await expect(log.getByText('太少了')).toBeInViewport()
  await expect(button(device, '同意')).toBeHidden()
})

test('on the older page a refused message stays in the form, not in the thread; the whole record is saved', async ({ device }) => {
  const { top, page } = device
  await openClaim(device, 'claimed', 'aftersales_deprecate')
  const field = top.getByPlaceholder('若客服回答没解决')
  await field.fill('请尽快')
  // The failure is limited to one call, so the second tap sends the same text successfully: the
  // thread stays at 3 entries, then grows to 4.
  await device.steer('bend', { api: 'user/changeAftersales', status: 502, times: 1 })
  await button(device, '继续沟通').tap()
  await expect(page.getByText('请求失败502')).toBeVisible()
  await expect(top.getByRole('article')).toHaveCount(3)
  await button(device, '继续沟通').tap()
  await expect(top.getByRole('article')).toHaveCount(4)
  await expect(field).toHaveValue('')

  await top.getByRole('tab', { name: '售后信息' }).tap()
  for (const label of ['全部损耗', '损耗花材细节']) {
    await pickPhotos(device, label, 1)
    // A label disappears once its place holds a picture, so this waits for the photo before the
    // next one is picked.
    await expect(top.getByText(label)).toBeHidden()
  }
  await button(device, '提交申请').tap()
  await expect(page.getByText('您的售后信息已提交')).toBeVisible()
  await expect
    .poll(async () => (await device.calls('user/saveApply'))[0]?.request.datajson)
    .toMatchObject({
      aftersalereason: ['1'],
      item: { name: expect.any(String) },
    })
})

test('who has to watch the example gets to the form after ten seconds', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('user', { realname: {} })
  // The clock must be installed before the page starts its countdown, so that the ten seconds can
  // be run off at once.
  await device.page.clock.install()
  const { id, itemid } = await pastOrder(device, 'sent')
  await device.open(`/pages/me/order/aftersales?id=${id}&itemid=${itemid}`)
  const seen = device.page.getByRole('button', { name: '已观看' })
  await expect(seen).toBeDisabled()
  await device.page.clock.runFor(10_000)
  await seen.tap()
  await expect(seen).toBeHidden()
})

test('a claim can be read and withdrawn though its problem types failed to load', async ({ device }) => {
  // No number of times is given here, unlike the single failure above; the claim itself must load
  // regardless.
  await device.steer('bend', { api: 'pre/getDataDicSet', status: 502 })
  await openClaim(device, 'claimed', 'aftersales')
  await expect(button(device, '加载失败，重新加载')).toBeVisible()
  await expect(button(device, '撤销申请')).toBeVisible()
})

test('a tap on a problem type leaves a reason that is not on offer', async ({ device }) => {
  const filled = { describe: '少货', expect: '退款', quantity: '1', aftersalereason: [987, 506] }
  await openClaim(device, 'sent', 'aftersales', `&endata=${$encodeData(filled)}`)
  await device.top.getByRole('checkbox', { name: '花头受损' }).tap()
  await button(device, '提交申请').tap()
  await expect(device.page.getByText('您的售后信息已提交')).toBeVisible()
  // The tap adds 1 for damaged heads behind the two reasons from the address, which stay although
  // the form has no box for them.
  await expect.poll(async () => (await device.calls('user/saveApply'))[0]?.request.datajson.aftersalereason).toEqual(['987', '506', '1'])
})

test('a double tap neither sends the unsent message that it brings back nor removes a second picture', async ({ device }) => {
  const { top } = device
  await openClaim(device, 'claimed', 'aftersales_connect')
  await button(device, '继续沟通').tap()
  await top.getByRole('textbox').fill('还没写完')
  await pickPhotos(device, '添加', 2)
  // After the first tap the second picture moves up and takes over the label 删除图片1, so the second
  // tap could hit it.
  await doubleTap(device, top.getByLabel('删除图片1'))
  await expect(top.getByLabel(/^删除图片/)).toHaveCount(1)
  await button(device, '取消').tap()
  // Cancelling keeps the draft, and this button brings it back. The second tap may then fall on
  // the send button that appears.
  await doubleTap(device, button(device, '继续沟通'))
  // A trial tap waits until the button could be tapped but doesn't press it, so the form is known
  // to be open when the calls are counted.
  await button(device, '发送').tap({ trial: true })
  expect(await device.calls('user/changeAftersales')).toEqual([])
})
