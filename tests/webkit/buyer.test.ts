/*
 * Takes one phone through a whole purchase: signing in with a password and a picture code, adding
 * a product to the purchase list, walking the history both ways, then ordering and paying from the
 * balance. The steps share the phone and its page, so their order matters: the list must be filled
 * before the history is walked, and the walk must end on the list, where the order starts.
 */
import { expect, test } from './iphone'

test('a buyer signs in, fills the purchase list, goes back and forward, and pays', async ({ iphone }) => {
  const { browser } = iphone

  await test.step('sign in', async () => {
    await iphone.open('/pages/other/login?type=pwd&telphone=13800000001')
    await iphone.tap('同意')
    await iphone.tap('已阅读并同意')
    await iphone.tap('请输入密码')
    await iphone.type('flower123')
    await iphone.tap('登录')
    await iphone.shows('请输入数字到右侧框里')
    const picture = await browser.look(() => document.querySelector<HTMLImageElement>('[alt=验证码图片]')!.src)
    const digits = () => iphone.steer<string>('captcha', new URL(picture).searchParams.get('hvkey'))
    await expect.poll(digits).toMatch(/^\d{4}$/)
    await iphone.type(await digits())
    await iphone.tap('确定')
    await iphone.isAt(/home\/home/)
  })

  await test.step('hall, product, purchase list', async () => {
    await iphone.open('/pages/mall/index?keyword=卡罗拉')
    await iphone.tap({ selector: '[data-goods="1011"] h2' })
    await iphone.tap('加入购物车')
    await iphone.tap('确定')
    await expect.poll(() => iphone.steer('calls', 'user/addShopCart')).toHaveLength(1)
    await iphone.tap({ selector: 'button:has(.i-ph-clipboard-text)' })
    await iphone.shows('全选')
  })

  await test.step('back and forward', async () => {
    // A row starts where the one before it ended: two steps back from the list to the hall, then
    // two forward to the list again.
    for (const [step, address, text] of [
      [-1, /mall\/detail/, '加入购物车'],
      [-1, /mall\/index/, '卡罗拉'],
      [1, /mall\/detail/, '加入购物车'],
      [1, /shopcart/, '全选'],
    ] as const) {
      // The step goes along as an argument, because the function is sent as text and loses its
      // closure.
      await browser.evaluate((by) => history.go(by), step)
      await iphone.isAt(address)
      await iphone.shows(text)
    }
  })

  await test.step('order and payment', async () => {
    const balance = async () => (await iphone.api('user/getUserInfo')).money as number
    const before = await balance()
    await iphone.tap('结算')
    await iphone.tap('请选择')
    await iphone.tap('冷链专车次日达')
    await iphone.tap('确认')
    await iphone.tap('立即下单')
    await iphone.tap('余额支付')
    await iphone.isAt(/order\/biglist/)
    await iphone.shows('待发货')
    expect(await balance()).toBeLessThan(before)
  })
})
