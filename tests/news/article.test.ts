/*
 * Tests the article page as a plain text, as a consent to be answered and as an agreement signed
 * by hand. The consent tests start from a test page that lists the answers it received, so a step
 * back is checked by what that list holds afterwards. Replies are bent for a single call to bring
 * about failures, a changed agreement and empty texts.
 */
import type { Device } from '../support/device'
import { expect, test } from '../support/device'

const detail = (query: string) => `/pages/news/detail?${query}`
/**
 * The exact name matters: 签名 is also part of longer button names such as 协议更新，重新签名.
 */
const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
/**
 * Compares the whole list as JSON, so an answer given twice, left out or out of order fails.
 */
const answers = (device: Device, all: unknown[]) => expect(device.top.getByLabel('回答')).toHaveText(JSON.stringify(all))

test('a text is read, its links lead on, and it is passed on', async ({ device }) => {
  const { top, page } = device
  await device.open(detail('id=1&tag=news'))
  await expect(top.getByRole('heading', { name: '斗南今日到货' })).toBeVisible()
  await expect(top.getByText('新闻资讯')).toBeVisible()
  await expect(top.getByText(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)).toBeVisible()
  // The `id` comes from the address and is therefore text. Parameters that the address lacks are
  // sent as empty strings.
  await expect
    .poll(async () => (await device.calls('main/getNewsdetail'))[0]?.request)
    .toMatchObject({ id: '1', tag: 'news', whid: '', source: '' })

  await button(device, '转发').click()
  await expect(page).toHaveURL(/\/pages\/other\/share\?data=/)
  await page.goBack()
  await top.getByRole('link', { name: '交易大厅' }).click()
  await expect(page).toHaveURL(/\/pages\/mall\/index/)
})

test('consent is answered once, and leaving without it too', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'supplier')
  await device.open('/pages/utils/test?show=article')
  await button(device, '征求同意').click()
  await button(device, '我已阅读并同意上述条款').click()
  await answers(device, [true])

  // Leaving by a step back counts as an answer too: `false` joins the `true` from before.
  await button(device, '征求同意').click()
  await expect(button(device, '我已阅读并同意上述条款')).toBeVisible()
  await page.goBack()
  await answers(device, [true, false])

  await button(device, '同意入驻协议').click()
  await button(device, '签名').click()
  await answers(device, [true, false, true])

  // With consent already given there is nothing to agree to, and leaving answers the text '0'
  // instead of `false`.
  await button(device, '已经同意').click()
  await expect(button(device, '转发')).toBeVisible()
  await expect(top.getByText('我已阅读并同意上述条款')).toHaveCount(0)
  await page.goBack()
  await answers(device, [true, false, true, '0'])
})

test('an agreement is signed by hand, shown with its signature, and signed again after a change', async ({ device }) => {
  const { top, page } = device
  const sign = async () => {
    // the pad slides in; this waits until it stands still
    await page.getByLabel('签名区').hover()
    // The stroke starts at a fixed point and runs down in eight moves; a single jump would give
    // the pad only one.
    await page.mouse.move(200, 200)
    await page.mouse.down()
    await page.mouse.move(210, 600, { steps: 8 })
    await page.mouse.up()
    await page.getByRole('button', { name: '确定', exact: true }).click()
  }
  await device.steer('signIn', 'supplier')
  await device.open('/pages/utils/test?show=article')
  await button(device, '手写签名').click()

  // The first save is refused, so the agreement must still be open to signing. The message has to
  // disappear before the second try.
  await device.steer('bend', { api: 'user/saveUserContract', reply: { code: 1, msg: '保存失败' }, times: 1 })
  await button(device, '签名').click()
  await sign()
  await expect(page.getByText('保存失败')).toBeVisible()
  await expect(page.getByText('保存失败')).toBeHidden()
  await button(device, '签名').click()
  await sign()
  await expect(page).toHaveURL(/tag=supprotocol&ucid=7001$/)
  // A natural width above 0 means the signature was really loaded, not just that an image element
  // is there.
  await expect.poll(() => top.getByAltText('签名').evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  await expect(button(device, '转发')).toBeVisible()
  // Skips the refused call and looks at the second. The signature goes out as an http address, not
  // as image data.
  const [, saved] = await device.calls('user/saveUserContract')
  expect(saved!.request).toMatchObject({ signature: expect.stringMatching(/^http/), newsid: expect.any(Number), version: '2026.2' })

  await page.goBack()
  await button(device, '查看协议').click()
  await expect(page).toHaveURL(/ucid=7001$/)
  // The first step leaves the signed agreement, the second the page that offered it. Only then is
  // the answer there, and it is `false`.
  await page.goBack()
  await page.goBack()
  await answers(device, [false])

  // The contract is the same 7001 as before, but `islast: false` marks it as no longer the latest,
  // so the page asks for a new signature.
  const changed = {
    id: 1,
    tag: 'supprotocol',
    title: '供应商入驻协议',
    detail: '<p>新版</p>',
    issup: true,
    contract: { uc_id: 7001, islast: false },
  }
  await device.steer('bend', { api: 'main/getNewsdetail', reply: { code: 0, data: changed }, times: 1 })
  await button(device, '手写签名').click()
  await expect(button(device, '协议更新，重新签名')).toBeVisible()
})

test('without a text there is no bar, and a failed one can be loaded again', async ({ device }) => {
  const { top, page } = device
  await device.open(detail('ucid=5'))
  await expect(page.getByText('不存在新闻')).toBeVisible()
  await expect(button(device, '转发')).toHaveCount(0)
  // Nobody is signed in here, and the contract is not asked for at all.
  expect(await device.calls('user/getUserContract')).toEqual([])

  // Title and text are `null`, which must read as an empty article and not as a failure. With
  // `hide_head` the line that holds 阅读 stays away.
  await device.steer('bend', {
    api: 'main/getNewsdetail',
    reply: { code: 0, data: { id: 3, title: null, detail: null, contract: null, hide_head: true } },
    times: 1,
  })
  await device.open(detail('id=3'))
  await expect(top.getByText('暂无内容')).toBeVisible()
  await expect(top.getByText('阅读')).toHaveCount(0)

  // Fails once only, so the reload button gets a real article.
  await device.steer('bend', { api: 'main/getNewsdetail', status: 502, times: 1 })
  await device.open(detail('id=4'))
  await button(device, '重新加载').click()
  await expect(button(device, '转发')).toBeVisible()
})
