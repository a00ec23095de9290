/*
 * Works the form controls of the test page as a user would: choices, long lists, wheels,
 * quantities, a whole form and a form in a dialog. Each test opens one part of the page, and held
 * reads the resulting values back as JSON from its output. Values are polled, because the output
 * follows a tap only after the page has drawn again. The checks look at the kind of a value as
 * well as its content, since a string, a number and a list are told apart.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../support/device'

/** The catalogue writes the values that its inputs hold below them. */
const held = (page: Page) =>
  page
    .locator('output')
    .textContent()
    .then((text) => JSON.parse(text!))

/** Adds a file to a field of the form. */
async function pick(page: Page, field: string, source: string, file: { name: string; mimeType: string }): Promise<void> {
  await page.locator('.form-row', { hasText: field }).getByRole('button', { name: '添加' }).click()
  // The wait begins before the click that opens the chooser, or the event could pass unheard.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText(source, { exact: true }).click()
  await (await chooser).setFiles({ ...file, buffer: Buffer.from('petals') })
}

test('choices keep the kind of their value', async ({ device }) => {
  await device.open('/pages/utils/test?show=choices')
  const { top, page } = device
  const values = () => held(page)

  const able = top.getByRole('switch', { name: '启用' })
  await able.click()
  await expect(able).not.toBeChecked()
  // Both switches are off now, and each writes its own kind of "no": the text 0 for one, the
  // letter N for the other.
  await expect.poll(values).toMatchObject({ able: '0', letter: 'N' })
  await able.press('Space')
  await top.getByRole('switch', { name: '字母' }).click()
  await expect.poll(values).toMatchObject({ able: '1', letter: 'Y' })

  // in the order of the choices, not of the taps
  await top.getByRole('checkbox', { name: 'C级' }).first().click()
  // This takes all choices of the second group, and the next tap takes A级 out again, which leaves
  // 2 to 5. The first group writes its choices as one string, the second as a list.
  await top.getByRole('checkbox', { name: '全部' }).click()
  await top.getByRole('checkbox', { name: 'A级' }).last().click()
  await expect.poll(values).toMatchObject({ grades: '2,3,5', all: ['2', '3', '4', '5'] })

  await top.getByRole('radio', { name: '其他' }).click()
  // The typed text itself becomes the value. Choosing 红色 afterwards replaces it and unchecks 其他.
  await top.getByRole('textbox', { name: '其他' }).fill('蓝色')
  await expect.poll(values).toMatchObject({ other: '蓝色' })
  await top.getByRole('radio', { name: '红色' }).last().click()
  await expect.poll(values).toMatchObject({ other: '红色', colour: '粉色' })
  await expect(top.getByRole('radio', { name: '其他' })).not.toBeChecked()
})

test('a long list opens at its current entry, and scrolls to any other', async ({ device }) => {
  await device.open('/pages/utils/test?show=choices')
  const { top, page } = device
  await top.getByRole('button', { name: '品种' }).click()
  await expect(page.getByRole('option', { name: '品种1200', exact: true })).toBeInViewport()
  // Back at the top, the early entries can be reached although the list opened near entry 1200.
  await page.getByRole('listbox').evaluate((list) => (list.scrollTop = 0))
  await page.getByRole('option', { name: '品种2', exact: true }).click()
  await expect.poll(() => held(page)).toMatchObject({ variety: 2 })
})

test('wheels follow each other through a tree', async ({ device }) => {
  await device.open('/pages/utils/test?show=choices')
  const { top, page } = device
  await top.getByRole('button', { name: '地区' }).click()
  // Turning the first wheel must bring the towns of the new province to the second one.
  await page.getByRole('button', { name: '广东', exact: true }).click()
  await expect(page.getByRole('button', { name: '荔湾', exact: true })).toBeVisible()
  await page.getByText('取消').click()
  // Cancelling drops what the wheels were turned to, so the earlier value stays.
  await expect.poll(() => held(page)).toMatchObject({ area: '1,12' })

  await top.getByRole('button', { name: '地点' }).click()
  await page.getByRole('button', { name: '云南', exact: true }).click()
  await page.getByRole('button', { name: '玉溪', exact: true }).click()
  await page.getByText('确定').click()
  // Here the ids are a list of numbers, where area holds the same two as a string.
  await expect.poll(() => held(page)).toMatchObject({ place: [1, 12] })
})

test('a quantity stays in its bounds, typed or stepped', async ({ device }) => {
  await device.open('/pages/utils/test?show=quantity')
  const { top, page } = device
  // The parent of the text holds the whole row, so equal labels in other rows are not met.
  const row = (text: string) => top.getByText(text, { exact: true }).locator('..')
  const values = () => held(page)

  // At zero there is nothing to take away, so the button is absent rather than disabled.
  await expect(row('不限').getByLabel('减少')).toHaveCount(0)
  await row('不限').getByLabel('增加').click()
  await expect.poll(values).toMatchObject({ number: 1, taps: 0 })
  await row('不限').getByLabel('减少').click()
  await expect(row('不限').getByLabel('减少')).toHaveCount(0)

  await row('库存 5').getByLabel('数量').fill('12')
  // The typed 12 is cut to the stock of 5, and no further step up is possible.
  await expect(row('库存 5').getByLabel('数量')).toHaveValue('5')
  await expect(row('库存 5').getByLabel('增加')).toBeDisabled()
  await expect.poll(values).toMatchObject({ text: '5' })

  const least = row('10 扎起').getByLabel('数量')
  await least.click()
  await page.keyboard.type('2')
  // A 2 is below the least quantity, so the value stays at 10 while the number is unfinished. The
  // 5 makes it 25, which is allowed and taken over.
  await expect.poll(values).toMatchObject({ least: 10 })
  await page.keyboard.type('5')
  await expect.poll(values).toMatchObject({ least: 25 })
  await least.fill('')
  await least.blur()
  // A field left empty falls back to the least quantity, but not before it loses the focus.
  await expect(least).toHaveValue('10')
})

test('a form says what is missing and hands back the finished record', async ({ device }) => {
  await device.open('/pages/utils/test?show=form')
  const { top, page } = device
  const save = top.getByRole('button', { name: '保存' })

  await save.click()
  // Only the first missing entry is named; the next one comes up once this is filled and the form
  // is saved again.
  await expect(top.getByRole('alert')).toHaveText('请填写昵称')
  // The row for the shop's name does not exist until 花店 has been chosen below.
  await expect(top.getByLabel('店名')).toHaveCount(0)
  await top.getByLabel('昵称').fill('小陈花坊')
  await expect(top.getByRole('alert')).toHaveCount(0)
  await top.getByLabel('数量:').fill('3.5')
  await top.getByRole('switch', { name: '启用' }).click()
  await top.getByRole('radio', { name: '女' }).click()
  await save.click()
  await expect(top.getByRole('alert')).toHaveText('请选择经营方式')

  await top.getByRole('button', { name: '经营方式' }).click()
  await page.getByRole('option', { name: '花店' }).click()
  await top.getByLabel('店名').fill('斗南店')
  await top.getByRole('checkbox', { name: '品种错误' }).click()
  await top.getByRole('checkbox', { name: '花头折断' }).click()
  await top.getByLabel('问题描述').fill('少了两扎')
  await pick(page, '相关照片', '从相册选择', { name: 'rose.png', mimeType: 'image/png' })
  await pick(page, '相关视频', '从相册选择视频', { name: 'box.mp4', mimeType: 'video/mp4' })
  await save.click()
  // Saving uploads both files first, which may take longer than the usual wait. In the record,
  // work: 0 shows that a choice with the value 0 counts as filled in. The new picture follows the
  // stored one after a semicolon, and the video carries the mark #video.
  await expect
    .poll(() => held(page), { timeout: 15_000 })
    .toMatchObject({
      code: '10086',
      name: '小陈花坊',
      count: '3.5',
      able: 1,
      gender: 2,
      work: 0,
      shop: '斗南店',
      reasons: '0,3',
      info: '少了两扎',
      images: expect.stringMatching(/^https:\/\/media\.example\/rose\.jpg;http\S+\/uploads\/[^;#]+$/),
      video: expect.stringMatching(/^http\S+\/uploads\/[^;#]+#video$/),
      address: null,
    })
})

test('a form dialog answers the edited record, or nothing', async ({ device }) => {
  await device.open('/pages/utils/test?show=form')
  const { top, page } = device
  const ask = () => top.getByRole('button', { name: '弹窗' }).click()

  await ask()
  await page.getByRole('textbox', { name: '备注' }).fill('')
  await page.getByRole('radio', { name: '微信' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => held(page)).toEqual({ remark: '', kind: 2 })

  await ask()
  // The dialog works on a copy: the remark emptied in the first round is back.
  await expect(page.getByRole('textbox', { name: '备注' })).toHaveValue('加急')
  // The way back closes the dialog and counts as no answer.
  await page.goBack()
  await expect.poll(() => held(page)).toBe('没有结果')
})
