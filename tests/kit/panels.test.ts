/*
 * Drives one test page in a touch browser, once showing panels and once dialogs, and checks how
 * they stack, close, make room for a keyboard and report answers. A test opens one of the two
 * addresses, taps a button by its exact name and looks at what device.top shows; questions and
 * messages are sought on the whole page. Answers come back as text on the test page, such as 选择
 * true, and are read there. Positions are in CSS pixels and count on a screen 390 wide and 844
 * high, so another default size breaks the sums.
 */
import { expect, test, type Device } from '../support/device'

const panels = '/pages/utils/test?show=panels'
const dialogs = '/pages/utils/test?show=dialogs'
/**
 * Without exact, 底部面板 would also match 无标题底部面板, and a tap on a locator with two matches fails.
 */
const button = (device: Device, name: string) => device.top.getByRole('button', { name, exact: true })
/** A tap beside a panel, on the dimmed page. */
const tapBeside = ({ page }: Device) => page.touchscreen.tap(195, 20)

test('what is opened last lies on top, and a step back closes it first', async ({ device }) => {
  const { page, top } = device
  await device.open(panels)
  await button(device, '抽屉').tap()
  await top.getByText('再开一个').tap()
  // This tap is the check of the stacking: Playwright waits until the element itself would receive
  // the tap, so text covered by the drawer would time out here.
  await top.getByText('居中内容').tap()
  await page.goBack()
  await expect(top.getByText('居中内容')).toBeHidden()
  await expect(top.getByText('选择日期')).toBeVisible()
  await page.goBack()
  await expect(top.getByText('选择日期')).toBeHidden()
  // Both steps back were spent on panels, so the page beneath has not moved.
  await expect(page).toHaveURL(/show=panels$/)
})

test('a panel that has to be answered stays at a tap beside it, others close', async ({ device }) => {
  const { top } = device
  await device.open(panels)
  await button(device, '必答面板').tap()
  await tapBeside(device)
  // Had the tap beside the panel closed it, there would be no 已阅读 left to tap.
  await top.getByRole('button', { name: '已阅读' }).tap()
  await expect(top.getByText('请先阅读说明')).toHaveCount(0)
  await button(device, '居中面板').tap()
  await expect(top.getByText('居中内容')).toBeVisible()
  await tapBeside(device)
  await expect(top.getByText('居中内容')).toHaveCount(0)
})

test('bottom and drop-down panels open, and show their slots', async ({ device }) => {
  const { page, top } = device
  await device.open(panels)
  await button(device, '底部面板').tap()
  await expect(top.getByText('底部内容 0')).toBeInViewport()
  await top.getByRole('dialog', { name: '可选商品' }).getByLabel('关闭').tap()
  await expect(top.getByText('底部内容')).toBeHidden()
  // The closed bottom panel is hidden but stays in the document, its text now ending in 1 instead
  // of 0. The centred panel, by contrast, is gone from the document once closed.
  await expect(top.getByText('底部内容 1')).toBeAttached()

  await button(device, '无标题底部面板').tap()
  await expect(top.getByText('自带标题')).toBeInViewport()
  await expect(top.getByText('不显示')).toHaveCount(0)
  await tapBeside(device)

  await button(device, '下拉面板').tap()
  // The box is read anew until the panel comes to rest with its top at 120. While there is no box,
  // the optional chaining yields undefined and the poll goes on.
  await expect.poll(async () => (await top.locator('.drop-panel').boundingBox())?.y).toBe(120)
  // This tap at y 20 lies above the panel's top at 120 and leaves it open; the later one at y 700
  // closes it.
  await tapBeside(device)
  await expect(top.getByText('康乃馨')).toBeVisible()
  await page.touchscreen.tap(195, 700)
  await expect(top.getByText('康乃馨')).toHaveCount(0)
})

test('a keyboard that covers the screen hides no field', async ({ device }) => {
  const { page, top } = device
  await device.open(panels)
  await button(device, '抽屉').tap()
  const field = top.getByLabel('备注')
  await field.tap()
  await page.evaluate(() => {
    // The keyboard is imitated by a visual viewport 320 shorter than the window. The window's own
    // height stays as it is, and the resize event has to be sent by hand because redefining a
    // property sends none.
    Object.defineProperty(visualViewport, 'height', { value: innerHeight - 320, configurable: true })
    visualViewport!.dispatchEvent(new Event('resize'))
  })
  // The keyboard's upper edge is at 844 - 320 = 524. The field's top must come above 454, which
  // leaves it 70 to stand in.
  await expect.poll(async () => (await field.boundingBox())!.y).toBeLessThan(844 - 320 - 70)
  expect((await top.getByText('再开一个').boundingBox())!.y).toBeLessThan(844 - 320)
})

test('a dialog runs the button that leads somewhere and tells the others', async ({ device }) => {
  const { page, top } = device
  await device.open(dialogs)
  await button(device, '不可关闭').tap()
  await tapBeside(device)
  // The dialog must have outlived the tap beside it for this button to be found.
  await top.getByRole('dialog').getByText('确定').tap()
  await expect(top.getByText('按钮 2 确定')).toBeAttached()

  await button(device, '对话框').tap()
  await expect(top.getByText('修改数量')).toHaveCount(1)
  await tapBeside(device)
  await expect(top.getByText('修改数量')).toHaveCount(0)
  await button(device, '对话框').tap()
  await top.getByRole('dialog').getByText('查看新闻').tap()
  // This button changes the page, where 确定 above left a text on the test page.
  await expect(page).toHaveURL(/news\/list$/)
})

test('the prompt answers the text as typed, nothing when it is left, and keeps its state', async ({ device }) => {
  const { page, top } = device
  const dialog = top.getByRole('dialog')
  // The page prints a typed answer in quotes and null without them, so an empty text and a prompt
  // that was left can be told apart.
  const answer = (text: string) => expect(top.getByText(`回答 ${text}`)).toBeAttached()
  await device.open(dialogs)

  await button(device, '输入价格').tap()
  const field = dialog.getByLabel('请输入价格')
  await expect(field).toHaveValue('12.5')
  await expect(field).toHaveAttribute('inputmode', 'decimal')
  await field.fill('8.80')
  await dialog.getByText('确定').tap()
  // The last zero shows that the answer is text: as a number it would read 8.8.
  await answer('"8.80"')

  await button(device, '多行输入').tap()
  // The second prompt starts from the answer to the first, not from 12.5.
  await expect(dialog.getByLabel('请输入备注')).toHaveValue('8.80')
  await page.goBack()
  await answer('null')
  await expect(dialog).toHaveCount(0)
})

test('an agreement can be accepted after its countdown, and its links lead nowhere', async ({ device }) => {
  const { top } = device
  await device.open(dialogs)
  await button(device, '协议').tap()
  const popup = top.getByRole('dialog', { name: '隐私政策' })
  await expect(popup.getByText('适用范围')).toBeVisible()
  // Matches a name with one digit in brackets, such as 同意(3), while the countdown runs.
  await expect(popup.getByRole('button', { name: /^同意\(\d\)$/ })).toBeDisabled()
  // The exact name matches once the brackets are gone, so this tap waits out the countdown.
  await popup.getByRole('button', { name: '同意', exact: true }).tap()
  await expect(popup).toHaveCount(0)

  const linked = { title: '规则', detail: '<a href="/pages/news/list">行情</a>' }
  for (const data of [linked, undefined]) {
    // The reply has to be bent before the tap, because the dialog fetches its text when it opens.
    // In the second pass the reply carries no data, and 拒绝 must still close the dialog.
    await device.steer('bend', { api: 'main/getNewsdetail', reply: { code: 0, data }, times: 1 })
    await button(device, '协议').tap()
    if (data) await top.getByText('行情').tap()
    await top.getByRole('button', { name: '拒绝' }).tap()
    await expect(top.getByRole('dialog')).toHaveCount(0)
  }
  await expect(device.page).toHaveURL(/show=dialogs$/)

  await device.steer('bend', { api: 'main/getNewsdetail', status: 502, times: 1 })
  await button(device, '协议').tap()
  // Without its text the agreement cannot be accepted. The failure is set for one request, so 重新加载
  // gets the ordinary reply.
  await expect(top.getByRole('button', { name: '同意', exact: true })).toBeDisabled()
  await button(device, '重新加载').tap()
  await top.getByRole('button', { name: '同意', exact: true }).tap()
  await expect(top.getByRole('dialog')).toHaveCount(0)
})

test('the guide lights up one mark after another, the text beside it', async ({ device }) => {
  const { top } = device
  await device.open(dialogs)
  await button(device, '指引').tap()
  const text = (words: string) => top.getByRole('dialog', { name: '使用指引' }).getByText(words)
  await expect(text('先看这里')).toBeVisible()
  const mark = (await top.locator('#guide_0').boundingBox())!
  // The text begins 5 below the first mark. A precision of 0 lets the two differ by less than half
  // a pixel.
  expect((await text('先看这里').boundingBox())!.y).toBeCloseTo(mark.y + mark.height + 5, 0)
  await top.getByText('我知道啦~').tap()
  await expect(text('再看这里')).toBeVisible()
  await top.getByText('我知道啦~').tap()
  await expect(text('最后看这里')).toBeInViewport()
  const last = (await top.locator('#guide_2').boundingBox())!
  const words = (await text('最后看这里').boundingBox())!
  // At the last mark the text lies above instead, ending 10 before the mark begins.
  expect(words.y + words.height).toBeCloseTo(last.y - 10, 0)
  await top.getByText('我知道啦~').tap()
  await expect(top.getByRole('dialog')).toHaveCount(0)
  // If the guide scrolled the page to reach a mark, it has to put it back when it ends.
  expect(await top.locator('.page-body').evaluate((element) => element.scrollTop)).toBe(0)
})

test('the floating button begins in its corner, docks to the nearer side and opens its page', async ({ device }) => {
  const { page, top } = device
  await device.open(dialogs)
  const floating = top.getByRole('link', { name: '采购单' })
  // The right edge rests at 380, which is 10 from the screen's side. The poll waits until the
  // button has settled there.
  await expect.poll(async () => floating.boundingBox().then((box) => Math.round(box!.x + box!.width))).toBe(390 - 10)
  const { y, height } = (await floating.boundingBox())!
  expect(y + height).toBeCloseTo(844 - 150, 0)

  await floating.evaluate((element) => {
    // Playwright's touchscreen can tap but not drag, so the touches are built and sent by hand.
    const touch = (clientX: number, clientY: number) => [new Touch({ identifier: 1, target: element, clientX, clientY })]
    const fire = (type: string, touches: Touch[]) =>
      element.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
    fire('touchstart', touch(350, 600))
    // The finger goes 230 to the left and 640 up, past the top of the screen. The button must end
    // at the left side, 10 below the title bar, rather than follow it out.
    fire('touchmove', touch(120, -40))
    fire('touchend', [])
  })
  const titleBar = (await top.locator('header').boundingBox())!.height
  await expect.poll(async () => floating.boundingBox()).toMatchObject({ x: 10, y: titleBar + 10 })
  await floating.tap()
  await expect(page).toHaveURL(/mall\/shopcart$/)
})

test('questions lie above the busy overlay and stay inside the phone’s column', async ({ device }) => {
  const { page, top } = device
  await page.setViewportSize({ width: 1200, height: 844 })
  await device.open(dialogs)
  await button(device, '询问').tap()
  // An overlay lying above the question would take this tap, and the step would time out.
  await page.getByText('确定', { exact: true }).tap()
  await expect(top.getByText('选择 true')).toBeAttached()

  await button(device, '选择').tap()
  const line = page.getByRole('button', { name: '电话联系' })
  // The window is 1200 wide here, so a sheet that spread over all of it would exceed 480.
  expect((await line.boundingBox())!.width).toBeLessThanOrEqual(480)
  await line.tap()
  await expect(top.getByText('选项 1')).toBeAttached()
})

test('a question goes unanswered when another page comes over its own; a message stays until it is read', async ({ device }) => {
  const { page, top } = device
  await device.open(dialogs)
  await button(device, '询问').tap()
  await expect(page.getByText('确定要删除这条记录吗？')).toBeVisible()
  await device.open('/pages/news/list')
  await expect(page.getByText('确定要删除这条记录吗？')).toBeHidden()
  await page.goBack()
  // Covering the page settled its question as false, as if it had been declined.
  await expect(top.getByText('选择 false')).toBeAttached()

  await button(device, '消息').tap()
  await expect(page.getByText(/订单已提交/)).toBeVisible()
  await device.open('/pages/news/list')
  await expect(page).toHaveURL(/news\/list$/)
  // Unlike the question, the message is still there on the other page and closes when its button
  // is tapped.
  await page.getByRole('dialog', { name: '提示' }).getByText('确定').tap()
})
