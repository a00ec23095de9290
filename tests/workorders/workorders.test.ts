/*
 * Browser tests that follow a work order from filing to rating, and a visitor's feedback. Both
 * forms send user/addWorkOrder, so the recorded requests show what each one fills in.
 */
import { agree, button, lastRequest, toast } from '../account/steps'
import { expect, test } from '../support/device'

test('a work order is filed, answered and rated', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(`/pages/me/workorder/create?classify=14&title=${encodeURIComponent('投诉 卡罗拉')}`)
  await expect(device.top.getByText('商品投诉')).toBeVisible()
  await device.top.getByPlaceholder('请填写问题描述').fill('花头有黑边')
  await button(device, '提交').tap()
  await agree(device)
  await expect(device.page).toHaveURL(/home\/home/)
  // Matching against an array also fixes its length, so a form sent twice would fail here. The
  // title must arrive decoded, with its space.
  await expect
    .poll(() => device.calls('user/addWorkOrder'))
    .toMatchObject([{ request: { nworkclassifyid: '14', title: '投诉 卡罗拉', images: '' } }])

  // The clock goes a minute ahead before the list is opened, where the order is then expected as
  // 已答复.
  await device.steer('clock', Date.now() + 60_000)
  await device.open('/pages/me/workorder/list')
  await button(device, /^投诉 卡罗拉 已答复/).tap()
  await expect(device.top.getByText('客服小蔡')).toBeVisible()
  await button(device, '已解决').tap()
  await device.top.getByRole('radio', { name: '一般' }).tap()
  await button(device, '确定').tap()
  await device.top.getByRole('tab', { name: '已解决' }).tap()
  await button(device, /^投诉 卡罗拉/).tap()
  await expect(device.top.getByText('我的评价：一般')).toBeVisible()
  await expect(button(device, '继续追问')).toHaveCount(0)
})

test('a visitor leaves feedback with a phone number', async ({ device }) => {
  await device.open('/pages/other/feedback')
  // Sending the empty form must bring up a dialog, which agree closes before the fields are
  // filled.
  await button(device, '提交').tap()
  await expect(device.page.getByRole('dialog')).toContainText('请填写您的意见')
  await agree(device)
  await device.top.getByLabel('您的意见').fill('希望增加夜间配送')
  await device.top.getByLabel('联系方式').fill('13900001111')
  await button(device, '提交').tap()
  await toast(device, '提交成功！')
  await expect
    .poll(() => lastRequest(device, 'user/addWorkOrder'))
    .toMatchObject({ nworkclassifyid: 1, images: '', phoneNum: '13900001111' })
})
