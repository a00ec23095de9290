/*
 * Covers the personal information form and the certification of a store, up to the consent that
 * depends on it. The tests steer the account into a known state, work through the forms by touch,
 * and then compare the last request sent with what was entered. The certification test plays the
 * reviewer as well, so its steps build on one another and cannot be reordered.
 */
import sharp from 'sharp'
import { expect, test } from '../support/device'
import { doubleTap } from '../support/taps'
import { button, givePicture, lastRequest, toast } from './steps'

// Holds for the whole file. The certification sends a position along, while the personal
// information must leave it out even though the permission is granted.
test.use({ permissions: ['geolocation'], geolocation: { latitude: 24.9, longitude: 102.79 } })

test('an avatar is cropped upright and whole however it is dragged; what was not chosen is not sent', async ({ device, page }) => {
  // red beside blue as the camera stores it, red above blue as it was held
  const halves =
    '<svg width="400" height="200"><rect width="200" height="200" fill="red"/><rect x="200" width="200" height="200" fill="blue"/></svg>'
  const photo = await sharp(Buffer.from(halves)).withMetadata({ orientation: 6 }).jpeg().toBuffer()
  await device.steer('signIn', 'buyer')
  // Work and birthday are filled in, so the missing gender is what stops the first save.
  await device.steer('user', { work: 1, birthday: { date: '1990-05-20' } })
  await device.open('/pages/me/setinfo')
  await button(device, '保存').tap()
  await toast(device, '请选择性别')
  await expect(button(device, '手动选择')).toHaveCount(0)
  await device.top.getByRole('radio', { name: '女' }).tap()

  await givePicture(device, '点击修改头像', photo)
  await expect(button(device, '确定')).toBeEnabled()
  const box = (await page.locator('cropper-canvas').boundingBox())!
  await page.mouse.move(box.x + 20, box.y + 20)
  await page.mouse.down()
  // Moves 260 px to the right and 75 down. Sideways the picture has no room to spare, so it must
  // be held back there instead of leaving a blank strip; the samples near both edges below would
  // show one.
  await page.mouse.move(box.x + 280, box.y + 95, { steps: 15 })
  await page.mouse.up()
  await button(device, '确定').tap()
  await expect(button(device, '点击修改头像').locator('img')).toBeVisible()
  await button(device, '保存').tap()
  await toast(device, '保存成功')

  // The birthday arrived as an object with a `date` and goes back as the bare date.
  const sent = (await lastRequest(device, 'user/saveUserInfo'))!
  expect(sent).toMatchObject({ gender: 2, work: 1, birthday: '1990-05-20', area_id: 530100 })
  expect(sent).not.toHaveProperty('latitude')
  const { data, info } = await sharp(await (await page.request.get(sent.icon)).body())
    .raw()
    .toBuffer({ resolveWithObject: true })
  // Reads three bytes a pixel, so it needs a picture without an alpha channel. At a width of 256
  // the pixel (5, 220) starts at byte (220 × 256 + 5) × 3 = 168975. Rounding each part to 0 or 1
  // hides compression noise: 254, 3, 0 becomes "100".
  const colourAt = (x: number, y: number) =>
    [...data.subarray((y * info.width + x) * 3).subarray(0, 3)].map((part) => Math.round(part / 255)).join('')
  // dragged down by a quarter, three quarters are red
  expect([colourAt(5, 5), colourAt(255, 170), colourAt(5, 220), colourAt(255, 255)]).toEqual(['100', '100', '001', '001'])
})

test('a store is certified from the consent form, goes through both reviews, and backs the consent', async ({ device, page }) => {
  // Triples the time limit, as two applications and their reviews run in one test.
  test.slow()
  await device.steer('signIn', 'newcomer')
  await device.steer('user', { area: { id: 530100 } })
  await device.open('/pages/other/appauth?tag=partnerapp')
  await button(device, '去认证').tap()
  await expect(button(device, /^下一步/)).toBeDisabled()
  await device.top.getByLabel('姓名').fill('林小满')
  await device.top.getByLabel('联系方式').fill('13800000008')
  await device.top.getByLabel('身份证号').fill('530100199001010000')
  await button(device, /^经营地址/).tap()
  // Confirming has to wait until the places nearby are listed.
  await expect(device.top.getByText('农贸市场').first()).toBeVisible()
  await button(device, '确定').tap()
  await button(device, /^下一步/).tap()

  for (const name of ['店内场景', '门头合照', '人像面', '国徽面', '营业执照']) await givePicture(device, new RegExp(name))
  // Nobody typed this number; it has to come from the picture of the licence.
  await expect(device.top.getByLabel('统一社会信用代码')).toHaveValue(/^9253/)
  // The coordinates the address was looked up with must be the very ones saved.
  const { latitude, longitude } = (await lastRequest(device, 'main/getAddressByLatLng'))!
  await expect
    .poll(() => lastRequest(device, 'user/saveRealNameInfo'))
    .toMatchObject({ latitude, longitude, addaddress: true, worktype_id: 1 })
  await button(device, '上一步').tap()
  // Going back must not lose the way of business: some text has to follow the label.
  await expect(device.top.getByText('经营方式').locator('..')).toHaveText(/^经营方式\s*\S+/)
  await button(device, /^下一步/).tap()
  await button(device, '提交认证申请').tap()
  await expect(button(device, '待处理')).toBeVisible()
  await device.top.getByLabel('店铺简称').fill('小满花店')
  await device.top.getByRole('checkbox').tap()
  // Name and consent are both given, so only the pending review can keep the button disabled.
  await expect(button(device, '同意授权')).toBeDisabled()

  // With a reason the review is a refusal; without one, as in the two calls further down, it
  // passes one stage.
  await device.steer('reviewStore', '执照照片不清晰')
  await button(device, '待处理').tap()
  await expect(device.top.getByText('原因：执照照片不清晰')).toBeVisible()
  await button(device, '重新认证').tap()
  // No field or picture is given again: the second application must still hold those of the first.
  await button(device, /^下一步/).tap()
  await button(device, '提交认证申请').tap()
  await expect(device.title).toHaveText('花店收款授权')

  await device.steer('reviewStore')
  await device.steer('reviewStore')
  // The reviews happened on the server alone, so the page has to load again to learn of them. The
  // reload also empties the form, hence the second filling in.
  await page.reload()
  await expect(button(device, '已认证')).toBeVisible()
  await device.top.getByLabel('店铺简称').fill('小满花店')
  await device.top.getByRole('checkbox').tap()
  await button(device, '同意授权').tap()
  await toast(device, '授权成功')
})

test('a double tap on a step of the certification sends nothing', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('certification', { status: -1 })
  await device.open('/pages/me/realname')
  await doubleTap(device, button(device, '重新认证'))
  // A trial tap waits until the button could be tapped but does not tap it. That proves the step
  // has settled before the requests are counted.
  await button(device, /^下一步/).tap({ trial: true })
  expect(await device.calls('user/saveRealNameInfo')).toEqual([])
  await button(device, /^下一步/).tap()
  await doubleTap(device, button(device, '上一步'))
  await button(device, /^下一步/).tap({ trial: true })
  // Exactly one, from the single tap above; the double tap on the way back must add none.
  await expect.poll(() => device.calls('user/saveRealNameInfo')).toHaveLength(1)
})

test('a refused save of the personal information leaves no overlay', async ({ device, page }) => {
  await device.steer('signIn', 'buyer')
  // Complete, so that the save is really sent and meets the 502.
  await device.steer('user', { work: 1, gender: 2, birthday: { date: '1990-05-20' } })
  await device.steer('bend', { api: 'user/saveUserInfo', status: 502 })
  await device.open('/pages/me/setinfo')
  await button(device, '保存').tap()
  await toast(device, '网络错误，请稍后再试')
  await expect(page.locator('.van-toast')).toBeHidden()
})
