/*
 * Checks that work in progress survives whatever loads the page anew. Three tables feed three
 * loops: works are done and then followed by a pull, refusals by a save that the server turns
 * down, and records are opened while their data is held back. Every entry signs in first, since
 * working out an address may need requests made as that user. Two tests at the end cover the
 * supplies cart when a buyer returns to it, and where on a page a pull may begin.
 */
import { givePicture } from '../account/steps'
import { pastOrder } from '../orders/sample-orders'
import { fillCart, ordersOf } from '../supplies/prepare'
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { pull } from '../support/taps'

/**
 * Several rows can have a field of the same name; the first one is meant, both when filling and
 * when checking.
 */
const field = ({ top }: Device, name: string) => top.getByRole('textbox', { name, exact: true }).first()
const button = ({ top }: Device, name: string | RegExp) => top.getByRole('button', { name, exact: true })
const tick = ({ top }: Device, name: string) => top.getByRole('checkbox', { name, exact: true })

interface Work {
  /**
   * Completes the title of the test.
   */
  what: string
  as: string
  /** the page, or what makes its address */
  page: string | ((device: Device) => Promise<string>)
  /** what the pull loads */
  loads: string
  work: (device: Device) => Promise<unknown>
  /**
   * Runs before and after the reload, so it may only look and must not change anything.
   */
  stays: (device: Device) => Promise<unknown>
}

const works: Work[] = [
  {
    what: 'photos of a shop',
    as: 'florist',
    async page(device) {
      // Without any stored picture, each 重新上传 on the page comes from a photo given in this test,
      // which is why exactly two are expected.
      await device.steer('certification', {
        status: 0,
        initstatus: 0,
        storeimages: '',
        suimages: '',
        licenceimages: '',
        idcardimgf: '',
        idcardimgb: '',
      })
      return '/pages/me/realname'
    },
    loads: 'user/getRealNameInfo',
    async work(device) {
      // One after the other, as each picture is given through the same page.
      for (const name of ['店内场景', '门头合照']) await givePicture(device, new RegExp(name))
    },
    stays: ({ top }) => expect(top.getByText('重新上传')).toHaveCount(2),
  },
  {
    what: 'a certification begun again',
    as: 'buyer',
    async page(device) {
      // With this status the page offers 重新认证, and the form opens only after that tap.
      await device.steer('certification', { status: -1 })
      return '/pages/me/realname'
    },
    loads: 'user/getRealNameInfo',
    async work(device) {
      await button(device, '重新认证').tap()
      await field(device, '详细地址').fill('斗南路8号')
    },
    stays: (device) => expect(field(device, '详细地址')).toHaveValue('斗南路8号'),
  },
  {
    what: 'a supplies claim',
    as: 'buyer',
    // A claim can only be begun for an order that has none yet. The prepared orders must include
    // one, or reading its id throws.
    page: async (device) => `/pages/shop/order/aftersales?oid=${(await ordersOf(device)).find(({ aftersales }) => !aftersales)!.id}`,
    loads: 'shop/getOrderAftersales',
    async work(device) {
      await field(device, '问题描述:').fill('瓶口磕裂')
      await tick(device, '商品破损').tap()
    },
    async stays(device) {
      await expect(field(device, '问题描述:')).toHaveValue('瓶口磕裂')
      await expect(tick(device, '商品破损')).toBeChecked()
    },
  },
  {
    what: 'the header of a demand order',
    as: 'grower',
    // The id is taken from the list of the signed-in grower, so the entry does not depend on a
    // fixed number.
    page: async (device) => `/pages/transfer/edit?id=${(await device.api('trans/getTransferOrderList', {})).items[0].id}`,
    loads: 'trans/getTransferOrder',
    work: (device) => field(device, '备注：').fill('早上送'),
    stays: (device) => expect(field(device, '备注：')).toHaveValue('早上送'),
  },
  {
    what: 'the intervals of a price rule',
    as: 'supplier',
    page: '/pages/supplier/origin/editrule?aid=101',
    loads: 'orig/getOriginPriceRule',
    async work(device) {
      await button(device, '添加').tap()
      // The row just added is the last one. It exists only in the page, so a reload that simply
      // took over the server's rows would drop it.
      await device.top.getByLabel('最低价').last().fill('77')
    },
    stays: ({ top }) => expect(top.getByLabel('最低价').last()).toHaveValue('77'),
  },
  {
    what: 'the order of a column',
    as: 'trader',
    page: '/pages/me/reccolumn',
    loads: 'user/getUserReccolumProduct',
    async work(device) {
      await button(device, '编辑').tap()
      await field(device, '排序').fill('9')
      // The tick is set besides the number, because edited values and selection could get lost
      // separately.
      await device.top.locator('article').getByRole('checkbox').first().tap()
    },
    async stays(device) {
      await expect(field(device, '排序')).toHaveValue('9')
      await expect(device.top.locator('article').getByRole('checkbox').first()).toBeChecked()
    },
  },
  {
    what: 'coupons for a gift',
    as: 'buyer',
    page: '/pages/me/coupon/list',
    loads: 'user/getUsercouponList',
    async work(device) {
      await button(device, '赠券').tap()
      await tick(device, '选择新人首单立减券').tap()
      await device.top.getByLabel('赠送数量').fill('2')
    },
    async stays(device) {
      await expect(tick(device, '选择新人首单立减券')).toBeChecked()
      // The button shows the total of what is to be given: one kind of coupon, two pieces, hence
      // (2).
      await expect(button(device, /^每人领一张/)).toHaveText('每人领一张(2)')
    },
  },
  {
    what: 'what is left in the supplies cart',
    as: 'buyer',
    // The cart is filled before the page opens, so that its first load finds the goods.
    page: (device) => fillCart(device).then(() => '/pages/shop/shopcart'),
    loads: 'shop/getShopcart',
    work: (device) => tick(device, '选择巧手花艺工具的全部商品').tap(),
    // The total stands for the choice: it is 207.00 after the tap on the shop's checkbox, and a
    // choice reset by the pull would change it.
    stays: ({ top }) => expect(top.getByText('总计：')).toContainText('207.00'),
  },
  {
    what: 'quantities of what is often bought',
    as: 'buyer',
    page: '/pages/mall/frequently?tab=frequent',
    loads: 'user/getNewFrequently',
    work: ({ top }) => top.getByRole('textbox').first().fill('20'),
    stays: ({ top }) => expect(top.getByRole('textbox').first()).toHaveValue('20'),
  },
  {
    what: 'an unfolded order',
    as: 'buyer',
    page: '/pages/me/order/biglist',
    loads: 'user/getBigorderList',
    work: ({ top }) => top.getByRole('button', { name: '展开订单' }).first().tap(),
    // The label changes from 展开订单 to 折叠卖家 when the order unfolds.
    stays: ({ top }) => expect(top.getByText('折叠卖家')).toBeVisible(),
  },
  {
    what: 'an unfolded order of a site',
    as: 'keeper',
    page: '/pages/me/pickupsite/orderlist',
    loads: 'pickup/getBigOrder',
    work: ({ top }) => top.locator('article header').first().tap(),
    stays: ({ top }) => expect(top.locator('article > header [aria-expanded=true]')).toHaveCount(1),
  },
]

for (const { what, as, page, loads, work, stays } of works) {
  test(`a pull leaves ${what}`, async ({ device }) => {
    await device.steer('signIn', as)
    await device.open(typeof page === 'string' ? page : await page(device))
    await work(device)
    // Checking once before the pull proves that the work took effect; otherwise a failure
    // afterwards could not be put down to the pull.
    await stays(device)
    await pull(device, { loads })
    await stays(device)
  })
}

/** Forms whose record is also shown elsewhere: after a refusal it is asked for anew. */
const refusals: (Pick<Work, 'what' | 'as' | 'work' | 'stays'> & {
  page: (device: Device) => Promise<string>
  saves: string
  /**
   * The name of the button that saves.
   */
  by: string
})[] = [
  {
    what: 'a changed transfer order',
    as: 'buyer',
    page: async () => '/pages/transferorder/release?id=6',
    saves: 'florist/saveFloristTransOrder',
    by: '提交',
    work: (device) => field(device, '贺卡内容').fill('永远爱你'),
    stays: (device) => expect(field(device, '贺卡内容')).toHaveValue('永远爱你'),
  },
  {
    what: 'the raised target of a promotion slot',
    as: 'grower',
    page: async (device) =>
      `/pages/supplier/ad/modify?oid=${(await device.api('supmng/getAdPositionOrder', { status: 'confirm' })).items[0].id}`,
    saves: 'supmng/saveAdPositionOrder',
    by: '确定',
    work: (device) => field(device, '对赌目标销量').fill('9999'),
    stays: (device) => expect(field(device, '对赌目标销量')).toHaveValue('9999'),
  },
  {
    what: 'what goes into the own shop',
    as: 'hourshop',
    async page(device) {
      const { itemid } = await pastOrder(device, 'claimed')
      // The page takes its goods from localStorage, so they are put there by a script that runs
      // before the app's own. That script runs in the browser and cannot see itemid, which is
      // therefore handed over as an argument.
      await device.page.addInitScript(
        (id) => localStorage.setItem('ruku-items', JSON.stringify([{ itemid: id, quantity: '5', price: '19.9', pid: '' }])),
        itemid,
      )
      return '/pages/me/order/confirmruku'
    },
    saves: 'user/doBatchStockOrder',
    by: '确认入库并上架',
    work: (device) => field(device, '入库价').fill('25'),
    stays: (device) => expect(field(device, '入库价')).toHaveValue('25'),
  },
]

for (const { what, as, page, saves, by, work, stays } of refusals) {
  test(`a refused save leaves ${what}`, async ({ device }) => {
    await device.steer('signIn', as)
    await device.open(await page(device))
    await work(device)
    // The HTTP status is still 200; the refusal is in the code of the body. The route is set only
    // now, after the form has been filled.
    await device.page.route(`**/${saves}`, (route) => route.fulfill({ json: { code: 500, msg: '稍后再试' } }))
    await button(device, by).tap()
    // The pattern names one service for each entry of the table. The last 确定 is tapped because the
    // promotion slot's own save button has the same name.
    await answered(device, /getFloristTransOrderDetail|getAdPositionOrderDetail|getBigOrderRuku/, () =>
      device.page.getByRole('button', { name: '确定', exact: true }).last().tap(),
    )
    await stays(device)
  })
}

/** What the server has already: until it has come there is nothing to type over, and nothing to send in its place. */
const records: (Pick<Work, 'what' | 'as' | 'page' | 'loads'> & { saves: string })[] = [
  { what: 'an address', as: 'buyer', page: '/pages/me/address/edit?id=1001', loads: 'user/getAddress', saves: '提交' },
  { what: 'a post to share', as: 'buyer', page: '/pages/social/edit?infoid=[28]', loads: 'social/getInfoDetail', saves: '发布' },
  {
    what: 'the prices of a day',
    as: 'grower',
    page: '/pages/transfer/synquantity/itemlistprice',
    loads: 'trans/getTransferOrderitemList',
    saves: '批量保存价格',
  },
  {
    what: 'the comment on an order',
    as: 'buyer',
    page: async (device) => `/pages/me/order/comment?id=${(await pastOrder(device, 'finished')).id}`,
    loads: 'user/getOrderDetail',
    saves: '评价',
  },
]

for (const { what, as, page, loads, saves } of records) {
  test(`nobody types into ${what} or saves it before it is there`, async ({ device }) => {
    const { top } = device
    await device.steer('signIn', as)
    // Replaced at once by the resolver of the promise below; until it is called, the record stays
    // on its way.
    let release = () => {}
    const held = new Promise<void>((resolve) => (release = resolve))
    const address = typeof page === 'string' ? page : await page(device)
    await device.page.route(`**/${loads}`, (route) => held.then(() => route.continue()))
    // The request is awaited from before the opening, so it cannot be missed. Once it is out and
    // held, the absence of fields means that the page is waiting and not merely that it has not
    // begun.
    await Promise.all([device.page.waitForRequest(`**/${loads}`), device.open(address)])
    await expect(top.getByRole('textbox')).toHaveCount(0)
    // A button that is missing and one that is disabled both satisfy this.
    await expect(top.getByRole('button', { name: saves, exact: true, disabled: false })).toHaveCount(0)
    release()
    await expect(top.getByRole('textbox').first()).toBeVisible()
    await expect(button(device, saves)).toBeEnabled()
  })
}

test('the supplies cart keeps the choice of a buyer who comes back to it', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await fillCart(device)
  await device.open('/pages/mall/shopcart?whid=qjd')
  await tick(device, '选择巧手花艺工具的全部商品').tap()
  const total = top.getByText('总计：')
  await expect(total).toContainText('207.00')
  await button(device, '查看雾面欧雅纸 20张').tap()
  // The cart must really have been left, or going back would prove nothing.
  await expect(device.title).not.toHaveText('采购单')
  // Coming back loads the cart again; the total is checked only after that answer, which could
  // have reset the choice.
  await answered(device, /getShopcart/, () => page.goBack())
  await expect(total).toContainText('207.00')
  await button(device, /^中心站/).tap()
  // The other station has its own view without this total, and the choice has to outlast the
  // switch there and back.
  await expect(total).toBeHidden()
  await button(device, /^花艺资材/).tap()
  await expect(total).toContainText('207.00')
})

test('a pull begins at the top, of the page and of a part that scrolls by itself', async ({ device }) => {
  const { page, top } = device
  // The low window makes both the page and the tab list taller than their space, so that each can
  // be scrolled by 60.
  await page.setViewportSize({ width: 390, height: 420 })
  await device.steer('signIn', 'grower')
  await device.open('/pages/transfer/require')
  await expect(top.getByText('卡罗拉')).toBeVisible()
  const loads = 'trans/getPProductList'
  const before = (await device.calls(loads)).length
  // The second value is where the finger goes down: 250 lies in the page body, 30 in the tab list
  // at the left.
  for (const [part, x] of [
    [top.locator('.page-body'), 250],
    [top.getByRole('tablist'), 30],
  ] as const) {
    await part.evaluate((element) => element.scrollTo(0, 60))
    await expect.poll(() => part.evaluate((element) => element.scrollTop)).toBe(60)
    await pull(device, { x, y: 110 })
    // The pull starts from 60, so it only scrolls the part back to its top and must not ask for
    // the list again.
    await expect.poll(() => part.evaluate((element) => element.scrollTop)).toBe(0)
    expect(await device.calls(loads)).toHaveLength(before)
  }
  // The tab list is at its top now, and the same gesture at the same place loads.
  await pull(device, { loads, x: 30, y: 110 })
})
