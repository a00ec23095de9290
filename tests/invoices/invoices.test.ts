/*
 * Follows one invoice request for an order's transport fee from preview to sending, cancelling and
 * asking again. The preview comes late on purpose, so that a title typed meanwhile has to survive
 * it.
 */
import { pastOrder } from '../orders/sample-orders'
import { expect, test } from '../support/device'

test('a title outlasts a late preview and is remembered by its type; the request can be cancelled', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open(`/pages/me/order/invoice/ready?boid=${(await pastOrder(device, 'finished')).boid}`)
  await top.getByRole('checkbox', { name: '选择物流费' }).tap()
  // The field 发票备注 exists only in the late reply, so its appearance proves that the preview has
  // arrived before the typed name is checked.
  const form = [{ title: '发票备注', name: 'note', required: false }]
  await device.steer('bend', {
    api: 'user/readyOrderInvoiceDetail',
    delay: 1500,
    times: 1,
    reply: { code: 0, data: { form, count: 1, allfee: 44 } },
  })
  await top.getByRole('button', { name: '确定' }).tap()
  await top.getByLabel('企业名称').fill('春天里花艺')
  await expect(top.getByLabel('发票备注')).toBeVisible()
  await expect(top.getByLabel('企业名称')).toHaveValue('春天里花艺')
  await top.getByRole('radio', { name: '个人/非企业' }).tap()
  // Each type of title has its own entries: the company's name must not turn up here.
  await expect(top.getByLabel('姓名')).toHaveValue('')
  for (const [label, text] of Object.entries({ 姓名: '林春天', 电话: '13800000001', 邮箱: 'lin@example.com' }))
    await top.getByLabel(label).fill(text)
  await top.getByRole('button', { name: '提交开票' }).tap()
  await expect(page.getByText('申请成功')).toBeVisible()
  const { request } = (await device.calls('user/doInvoiceByOrder'))[0]!
  // A personal title sends no taxno at all, rather than an empty one.
  expect([request.oids, request.action, request.iroid, 'taxno' in request]).toEqual(['alltransportfee', 'create', null, false])
  await expect(page).not.toHaveURL(/edituser/)

  await device.open('/pages/me/order/invoice/list')
  const card = top.getByRole('article').first()
  await expect(card.getByText('点击下载pdf')).toBeHidden()
  await card.getByRole('button', { name: '取消开票' }).tap()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await card.getByRole('button', { name: '重新开票' }).tap()
  // The mail address was remembered for this type, so the type has to be chosen before it appears.
  await top.getByRole('radio', { name: '个人/非企业' }).tap()
  await expect(top.getByLabel('邮箱')).toHaveValue('lin@example.com')
})
