/*
 * Covers the pages of an endorser and the purchase a buyer makes through them. Refusals are set on
 * the server for a single reply, so the same button can be pressed again and succeed. What was
 * saved or sold is checked by the page, by the recorded requests, or from a second phone signed in
 * as the endorser.
 */
import { expect, test, type Device } from '../support/device'
import { doubleTap } from '../support/taps'

/**
 * For a pattern, exact has no effect, so a RegExp must bring its own anchors.
 */
const button = ({ top }: Device, name: string | RegExp) => top.getByRole('button', { name, exact: true })

test('a failed save keeps the edits, and a second edit begins with what was saved', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'vip')
  await device.open('/pages/collectpick/spoke/detail?id=1')
  await button(device, '编辑').tap()
  const title = top.getByPlaceholder('请填写标题')
  await title.fill('玫瑰 & 百合')
  // Replaces one reply only; the next save reaches the server's normal answer.
  await device.steer('bend', { api: 'presell/saveCollectionSpokeProduct', reply: { code: 1, msg: '系统繁忙', data: {} }, times: 1 })
  await button(device, '保存').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await expect(page.getByText('系统繁忙')).toBeHidden()
  await expect(title).toHaveValue('玫瑰 & 百合')
  await button(device, '保存').tap()
  await expect(device.title).toHaveText('玫瑰 & 百合')
  await button(device, '编辑').tap()
  // The form is opened anew here, so the title comes from the saved product, and its & must come
  // back unchanged.
  await expect(title).toHaveValue('玫瑰 & 百合')
})

test("a buyer takes a tier's quantity at its price, and the purchase counts for the endorser", async ({ device, another }) => {
  const endorser = await another('vip')
  // Reads the quantity sold before the purchase, as the last check compares against it.
  const { collectproduct, quantity: sold } = await endorser.api('presell/getCollectionSpokeProductDetail', { cspid: 1 })
  const [{ quantity, price }] = collectproduct.bulkset
  await device.steer('signIn', 'florist')
  await device.open('/pages/collectpick/buyer/detail?id=1')
  await button(device, '立即购买').tap()
  // The sign after the number keeps tiers apart: for a quantity of 10 the pattern takes 满10￥ but
  // not 满100￥.
  await button(device, new RegExp(`^满${quantity}￥`)).tap()
  await expect(device.top.getByText('花款合计')).toContainText((quantity * price).toFixed(2))
  await button(device, '确定').tap()
  await button(device, '去支付').tap()
  await button(device, '余额支付').tap()
  await expect
    .poll(async () => (await endorser.api('presell/getCollectionSpokeProductDetail', { cspid: 1 })).quantity)
    .toBe(sold + quantity)
})

// Both forms save through different calls but must treat a refusal alike.
for (const [address, api] of [
  ['set', 'presell/saveCollectionSpokesMan'],
  ['edit?id=1', 'presell/saveCollectionSpokeProduct'],
])
  test(`a refusal that carries data saves nothing on spoke/${address}`, async ({ device }) => {
    await device.steer('signIn', 'vip')
    // The reply has data, though code 1 makes it a refusal; a page that looked just at the data
    // would report success.
    await device.steer('bend', { api, reply: { code: 1, msg: '系统繁忙', data: {} }, times: 1 })
    await device.open(`/pages/collectpick/spoke/${address}`)
    await button(device, '保存').tap()
    await expect(device.page.getByText('系统繁忙')).toBeVisible()
    await button(device, '保存').tap()
    await expect(device.page.getByText('保存成功！')).toBeVisible()
    // One call was refused and one accepted, so the first press did send its request.
    await expect.poll(() => device.calls(api!)).toHaveLength(2)
  })

test('a double tap on "编辑" opens the form and saves nothing', async ({ device }) => {
  await device.steer('signIn', 'vip')
  await device.open('/pages/collectpick/spoke/detail?id=1')
  await doubleTap(device, button(device, '编辑'))
  // A trial tap waits until the button could be tapped but does not press it, which proves that
  // the form is open without saving.
  await button(device, '保存').tap({ trial: true })
  expect(await device.calls('presell/saveCollectionSpokeProduct')).toEqual([])
})
