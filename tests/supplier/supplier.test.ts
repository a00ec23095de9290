/*
 * Walks through the supplier pages as grower, supplier, staff or buyer: advertising slots, price
 * rules, bindings, videos, shelves, sign-in records, stock and sales. Account, clock and bent
 * replies are set before the step that depends on them, because pages load their data on opening.
 * After that a test acts on the top page and compares what it shows with the requests it sent.
 * Replies are bent for a limited number of times where a test wants a failure followed by a
 * success.
 */
import { readFileSync } from 'node:fs'
import { read, utils } from '@e965/xlsx'
import type { Locator } from '@playwright/test'
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { fakeCamera, fakeNfc, scanByHand } from '../support/hardware'
import { pull } from '../support/taps'

/**
 * With a string the whole name must match, so 签到 does not find a longer label; with a pattern,
 * exact has no effect and the pattern alone decides.
 */
const button = (within: Locator, name: string | RegExp) => within.getByRole('button', { name, exact: true })
/**
 * The dialog is chosen by its question, so a wrong or missing question makes the click time out
 * instead of confirming something else.
 */
const agree = ({ page }: Device, question: string) => button(page.getByRole('dialog').filter({ hasText: question }), '确定').click()
const lastRequest = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

/**
 * Signs in first, so that the page already loads for the given account.
 */
async function open(device: Device, address: string, account = 'supplier'): Promise<void> {
  await device.steer('signIn', account)
  await device.open(`/pages/supplier/${address}`)
}

test('a slot is bought for a product with its deposit, and its target raised once', async ({ device }) => {
  const { top, page } = device
  // a slot is waited for until midnight
  await device.setClock('2027-03-10T10:00+08:00')
  await open(device, 'ad/adlist', 'grower')
  await top.getByRole('radio', { name: /特价专区/ }).click()
  await button(top, '确认提交').click()
  await button(top, '添加商品').click()
  await top.getByRole('radio').first().click()
  await button(top, '确定').click()
  // One below the minimum: 9 is refused with a message, and a single tap on 增加 then makes it 10,
  // the lowest target that is accepted.
  await top.getByLabel('对赌目标销量').fill('9')
  await button(top, '立即占位').click()
  await expect(page.getByText('认购目标单量不能低于10')).toBeVisible()
  await button(top, '增加').click()
  await button(top, '立即占位').click()
  await button(top, '余额支付').click()

  await expect(top.getByRole('article').first()).toContainText(/特价专区.*排队中.*认购目标单10/)
  // The balance is read from the server, so the payment is checked apart from what the page shows.
  expect((await device.api('user/getUserInfo')).money).toBe(7900)
  await button(top, '查看详情').first().click()
  await button(top, /目标单量：10/).click()
  await button(top, '增加').click()
  await button(top, '确定').click()
  await agree(device, '确认修改认购目标单量')
  // The raised target stands in two places on the page, and the hint about the one change allowed
  // has to go once it is used.
  await expect(top.getByText('目标单量：11')).toHaveCount(2)
  await expect(top.getByText('仅可向上递增修改一次')).toBeHidden()
})

test('a new price rule with a share as its fee is applied to a selection', async ({ device }) => {
  const { top, page } = device
  await open(device, 'origin/products')
  await button(top, '批量').click()
  for (const at of [0, 1]) await top.getByRole('checkbox').nth(at).click()
  await button(top, '改加价').last().click()
  await top.getByRole('tab', { name: '自定义规则' }).click()
  await button(top, '+添加规则').click()
  await top.getByLabel('名称').fill('情人节')
  await top.getByLabel('最低价').fill('0')
  await top.getByLabel('最高价').fill('99')
  // The fee is still empty here, so this first save must be refused; a lowest price of 0 counts as
  // filled in.
  await button(top, '保存').click()
  await expect(page.getByText('请填写数据')).toBeVisible()
  // A fee with a percent sign is kept as a share, and the rule then reads 0~99:10%.
  await top.getByLabel('仓储费').fill('10%')
  await button(top, '保存').click()
  await agree(device, '是否保存规则')
  await button(top.getByRole('article').filter({ hasText: '0~99:10%' }), '应用').click()
  await agree(device, '确定应用此加价规则')
  // Two products were ticked, so two cards carry the new rule, and the checkboxes disappear
  // because the selection ends with it.
  await expect(top.getByRole('article').filter({ hasText: '卖家：' }).filter({ hasText: '情人节' })).toHaveCount(2)
  await expect(top.getByRole('checkbox')).toHaveCount(0)

  await button(top, '筛选').click()
  await top.getByRole('dialog').getByText('情人节').click()
  await button(top, '确定').click()
  await expect(top.getByRole('tab').first()).toHaveText('全部(2)')
})

test("a source is bound to a new product; only a removal that succeeds takes the source's mark", async ({ device }) => {
  const { top, page } = device
  // Reads the marks from the running app's Pinia state, as no text on the page shows them.
  // Spreading them makes a plain array that can be handed out of the browser.
  const marks = () =>
    page.evaluate(() => [
      ...(document.querySelector('#app') as any).__vue_app__.config.globalProperties.$pinia.state.value.user.user.supplier.bindsrcs,
    ])
  await open(device, 'dm/bind?pid=1010')
  await button(top, '创建新商品关联').click()
  await agree(device, '确定要新建相同属性的商品并关联吗？')
  await expect(page).toHaveURL(/home/)
  await device.open('/pages/supplier/dm/bind')
  await button(top, '已关联：1').click()
  // Only the next removal fails, with code 1002; the one after that reaches the server.
  await device.steer('bend', { api: 'sup/delDMProductBinds', reply: { code: 1002 }, times: 1 })
  await expect(button(top, '删除关联')).toBeVisible()
  // The first round expects the mark of 1010 to stay after the failed removal, the second expects
  // it gone. In the first round the marks equal [1010] even before the click, so the poll alone
  // would prove nothing about the refusal.
  for (const left of [[1010], []]) {
    await answered(device, 'sup/getDMProductBinds', async () => {
      await button(top, '删除关联').click()
      await agree(device, '代卖关联吗？')
    })
    await expect.poll(marks).toEqual(left)
  }
  await expect(top.getByText('暂未关联!')).toBeVisible()
})

test('a video is uploaded once, and saved with the tags', async ({ device }) => {
  const { top, page } = device
  await open(device, 'dm/upvideo?pid=1021')
  await button(top, '上传视频').click()
  // The wait starts before the click that opens the chooser; started afterwards it could miss the
  // event. It is not awaited here, since the test would stand still before the click.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择视频').click()
  await (await chooser).setFiles('server/core/videos/bunch.webm')
  await expect(top.locator('video')).toBeVisible()
  await top.getByRole('checkbox', { name: '实拍' }).click()
  // The first save is answered with 502 after the file has gone up. The second must reuse that
  // upload, which is why a single upload token is expected below.
  await device.steer('bend', { api: 'sup/saveProductVideo', status: 502, times: 1 })
  for (const outcome of ['请求失败502', '保存成功!']) {
    await button(top, '保存设置').click()
    await agree(device, '确定要保存吗？')
    await expect(page.getByText(outcome)).toBeVisible()
  }
  expect(await device.calls('main/getUploadToken')).toHaveLength(1)
  // The saved address has to end in #video?time= and 14 digits, and the ticked 实拍 joins the tag
  // 促销商品.
  const saved = { pid: 1021, productbrands: '[促销商品],[实拍]', video: expect.stringMatching(/^http.*#video\?time=\d{14}$/) }
  expect(await lastRequest(device, 'sup/saveProductVideo')).toMatchObject(saved)
})

test('goods are put on their shelves by button, camera and NFC tag, and found by a hand-held scanner', async ({ device }) => {
  const { top, page } = device
  // The exact name keeps shelf 1 from matching shelf 12 as well.
  const order = (mark: string) => top.getByRole('article', { name: `货位${mark}`, exact: true })
  const [camera, nfc] = [await fakeCamera(page), await fakeNfc(page)]
  // the shelves are those of the day
  await device.setClock('2027-03-10T10:00+08:00')
  await open(device, 'order/checkin', 'staff')
  await button(order('1'), '入位').last().click()
  await agree(device, '确定要入位2种商品吗?')
  await expect(order('1')).toBeHidden()

  await camera.show('W1A2')
  await button(order('2'), /^货位/).click()
  // The camera already shows W1A2, the code of shelf 2, so the question is followed by a scan that
  // fits.
  await agree(device, '请扫货位上的条码完成入位！')
  await expect(order('2')).toBeHidden({ timeout: 15_000 })

  // A long press is sent as the contextmenu event it causes. From here on the shelf button waits
  // for an NFC tag instead of the camera.
  await button(top, /长按切换/).dispatchEvent('contextmenu')
  await button(order('4'), /^货位/).click()
  // This tag is read as W1A12, so it is refused for shelf 4 and accepted for shelf 12 further
  // down.
  await nfc.touch('0000001012')
  await expect(page.getByText('货位码不符合4!=W1A12')).toBeVisible()

  await scanByHand(page, 'W1A102')
  // The scanned 102 is no shelf of its own here; it lies within 100~105, and that one card is
  // left.
  await expect(top.getByRole('article')).toHaveText([/100~105/])
  await scanByHand(page, 'W1A12')
  await button(order('12'), /^货位/).click()
  // The same tag as before now fits the shelf, and the request names the code it stands for,
  // W1A12, instead of the raw tag number.
  await nfc.touch('0000001012')
  await expect(order('12')).toContainText('已入位')
  expect(await lastRequest(device, 'sup/setOrderItemRecordData')).toMatchObject({ oiids: [120], tag: 'seat', source: 'W1A12' })

  // a shelf that is scanned while the question is open has nothing to do with its goods
  await scanByHand(page, 'W1A3')
  await button(order('3'), '入位').last().click()
  await scanByHand(page, 'W1A102')
  await expect(top.getByRole('article')).toHaveText([/100~105/])
  await agree(device, '种商品吗?')
  // W1A102 was scanned last, but the goods belong to the shelf for which the question was asked,
  // so the source must be W1A3.
  await expect.poll(async () => (await lastRequest(device, 'sup/setOrderItemRecordData'))?.source).toBe('W1A3')

  await scanByHand(page, 'flowers')
  // The white space in the pattern allows for a line break in the message.
  await expect(top.getByText(/无法识别的货位码,\s请扫码货架上的条码/)).toBeVisible()
})

test('a member signs in and out', async ({ device }) => {
  const { top } = device
  await open(device, 'sign')
  await button(top, '签到').click()
  await button(top, '签退').click()
  await expect(button(top, '签退')).toBeDisabled()
  // The two entries must appear in this order, first the sign-in and then the sign-out, and there
  // must be no third.
  await expect(top.getByRole('listitem')).toHaveText([/签到时间\d\d:\d\d/, /签退时间\d\d:\d\d/])
  expect(await lastRequest(device, 'sup/saveScanRecord')).toMatchObject({
    position: '片区签退',
    bindid: 3,
    terminal: expect.stringMatching(/^U3-./),
  })
})

test('in a record of a thousand rows, edits outlast filters and are saved together; the export opens as a spreadsheet', async ({
  device,
}) => {
  const { top, page } = device
  await device.steer('signIn', 'supplier')
  // The goods are added before the page opens, so that its first load already contains them.
  await device.steer('moreGoods', 1000)
  await device.open('/pages/supplier/stockstatis')
  const table = top.getByRole('region', { name: '库存记录' })
  await table.getByRole('textbox').first().fill('777')
  // Only part of the rows is drawn at first, which keeps a long record quick; scrolling to the end
  // brings the number of inputs to 60.
  expect(await table.locator('input').count()).toBeLessThan(60)
  await table.evaluate((frame) => frame.scrollTo(0, frame.scrollHeight))
  await expect(table.locator('input')).toHaveCount(60)

  await button(top, '上架').click()
  await top.getByRole('dialog').getByText('下架').click()
  await expect(table.getByRole('textbox')).toHaveCount(1)
  await table.getByRole('textbox').fill('0')
  await top.getByPlaceholder('搜索').fill('100号')
  await button(top, '搜索').last().click()
  await expect(table).toContainText('100号')
  await button(top, '保存库存').click()
  // The question counts both edits, 777 from the first list and 0 from the 下架 list, although the
  // filter and the search have changed the rows since.
  await agree(device, '确定更改这2记录吗？')
  await expect(page.getByText('修改成功')).toBeVisible()
  expect((await lastRequest(device, 'sup/changeRealStock'))!.items).toMatchObject([{ changestock: '777' }, { changestock: '0' }])
  // what is saved is no edit any more, also not on the rows that are not shown
  await expect(page.getByText('修改成功')).toBeHidden()
  // Saving again without a new edit must find nothing to save.
  await button(top, '保存库存').click()
  await expect(page.getByText('数据没有任何改变')).toBeVisible()
  // The notice is itself a dialog and has to be closed before the export.
  await agree(device, '数据没有任何改变')

  // Exports with a keyword and reads the file back: the wait for the download begins before the
  // click, and the sheet 库存记录 becomes one object per row, keyed by its column titles.
  const exported = async (keyword: string) => {
    await top.getByPlaceholder('搜索').fill(keyword)
    const download = page.waitForEvent('download')
    await button(top, '导出').click()
    const book = read(readFileSync(await (await download).path()))
    return utils.sheet_to_json<Record<string, unknown>>(book.Sheets['库存记录']!)
  }
  // The first row carries the stock saved above, so the export reflects the server's data after
  // the save.
  expect((await exported(''))[0]).toMatchObject({ 实库存: 777 })
  // Put into an address as it stands, & would begin another parameter and # would end the query.
  // Searched for as plain text it matches no goods, so the sheet is empty.
  expect(await exported('&status=10#')).toEqual([])

  // This reply has HTTP status 200 and JSON where a spreadsheet belongs, so looking at the status
  // is not enough to notice the failure.
  await page.route('**/sup/export/**', (route) => route.fulfill({ json: { code: 1000, msg: '请登录' } }))
  await button(top, '导出').click()
  await expect(page.getByText('下载失败')).toBeVisible()
})

test('the export is for the supplier who is signed in on this phone', async ({ device }) => {
  const { page } = device
  await open(device, 'stockstatis')
  await expect(device.top.getByText('合计')).toBeVisible()
  // The request is made inside the page to use its cookies. With same-origin they go along and the
  // supplier gets 200; with omit the same address gives 403.
  const status = (credentials: RequestCredentials) =>
    page.evaluate(async (credentials) => (await fetch('/sup/export/supstock/a.xls', { credentials })).status, credentials)
  expect([await status('same-origin'), await status('omit')]).toEqual([200, 403])
  await device.steer('signIn', 'buyer')
  // Now the cookies are those of a buyer, who is refused although a supplier was signed in here
  // before.
  expect(await status('same-origin')).toBe(403)
})

test('sellers are sorted by what they sold, in three steps', async ({ device }) => {
  const { top } = device
  await open(device, 'sales')
  const cells = top.getByRole('region', { name: '卖家销量' }).locator('tbody td:nth-child(3)')
  await expect(cells.first()).toBeVisible()
  const loaded = await cells.allTextContents()
  // The cells are texts, so they are compared as numbers; as texts, 10 would come before 9.
  const rising = [...loaded].sort((a, b) => Number(a) - Number(b))
  // Three taps on the same heading give rising order, falling order and then the order in which
  // the rows were loaded.
  for (const order of [rising, [...rising].reverse(), loaded]) {
    await button(top, /^数量/).click()
    await expect(cells).toHaveText(order)
  }
  await top.getByRole('tab', { name: '自定义' }).click()
  await button(top, '详情').first().click()
  // The list is back in its loaded order, so the first details must show the first loaded amount.
  await expect(top.getByRole('dialog')).toContainText(`种 ${loaded[0]}扎）`)
  // Sorting, changing the tab and opening the details all work on the data loaded once.
  expect(await device.calls('user/getSupplierStatis')).toHaveLength(1)
})

test('a pull-down brings unfolded bindings up to date; a good reply without data is none', async ({ device }) => {
  const { top } = device
  await open(device, 'dm/bind')
  // The binding is made behind the page's back, and the reload lets the page learn of it.
  await device.api('sup/bindDMProduct', { srcpid: 1010, dstpid: 0 })
  await device.page.reload()
  await button(top, '已关联：1').click()
  await expect(button(top, '删除关联')).toBeVisible()
  // Repeats the page's own last request to learn the id of the binding, then removes it on the
  // server. The page still shows it until it is pulled down.
  const { items } = await device.api('sup/getDMProductBinds', await lastRequest(device, 'sup/getDMProductBinds'))
  await device.api('sup/delDMProductBinds', { pbids: [items[0].id] })
  // The list must be at its top, or the drag would scroll it instead of pulling it down.
  await top.locator('.page-body').evaluate((body) => body.scrollTo(0, 0))
  await pull(device, { loads: 'sup/getDMProductBinds' })
  await expect(button(top, '删除关联')).toBeHidden()
  await expect(top.getByText('暂未关联!')).toHaveCount(1)

  await device.steer('bend', { api: 'sup/getDMProductBinds', reply: { code: 0 } })
  await button(top, /^已关联/)
    .first()
    .click()
  // The first product already shows the empty text; the second shows it too, although its reply
  // has code 0 and no data at all.
  await expect(top.getByText('暂未关联!')).toHaveCount(2)
})

test('a shelf list that comes without data is empty', async ({ device }) => {
  await device.steer('bend', { api: 'sup/getBigOrderList', reply: { code: 0 } })
  await open(device, 'order/checkin', 'staff')
  await expect(device.top.getByText('没有待入位数据')).toBeVisible()
})

test('a double tap signs the member in and not out again, however quick the server is', async ({ device }) => {
  const { top, page } = device
  await open(device, 'sign?code=880003')
  // A trial tap waits until the button can be tapped but does not touch it, so the position
  // measured next is that of a button at rest.
  await button(top, '签到').tap({ trial: true })
  const { x, y, width, height } = (await button(top, '签到').boundingBox())!
  // Taps a fixed point, whatever lies there by then. A locator for 签到 would wait for that name
  // instead and could not act as the second half of a double tap.
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  // the second half comes as soon as the first is answered; a busy machine does not let the time for it run out
  await page.route('**/sup/saveScanRecord', (route) => route.fulfill({ json: { code: 0, data: {} } }))
  // Animations run at a tenth of their speed, so one of 0.3 seconds takes 3.
  await (await page.context().newCDPSession(page)).send('Animation.setPlaybackRate', { playbackRate: 0.1 })
  // the fading overlay lies over the button only on some screens
  await page.addStyleTag({ content: '.van-toast { display: none }' })
  let records = 0
  page.on('request', (request) => request.url().endsWith('/saveScanRecord') && records++)
  await tap()
  await expect(button(top, '签退')).toBeEnabled()
  // While this class is on the body a toast swallows taps, and the second tap would then be
  // stopped by the toast and not by the page.
  await expect(page.locator('body')).not.toHaveClass(/unclickable/)
  await tap()
  // had that signed out, there would be nothing left to tap
  await button(top, '签退').tap()
  await expect(button(top, '签退')).toBeDisabled()
  // One record for signing in and one for the deliberate sign-out; a second tap that got through
  // would add another.
  expect(records).toBe(2)
})
