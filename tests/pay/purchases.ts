/*
 * Lists the places where the app takes money as data that tests can loop over or pick from by
 * name. `begin` signs in, works out the address, opens the purchase above a plain list page and
 * goes on until a pay sheet or a bank page shows. Paying is left to the tests, which use the
 * entry's `pay` or else tap the wallet. The remaining fields say how the purchase is recognised
 * afterwards, where the buyer ends up and whether its page may come back.
 */
import { button, chooseLogistics } from '../confirm/steps'
import { listed } from '../orders/sample-orders'
import { fillCart, unpaidOrder } from '../supplies/prepare'
import type { Device } from '../support/device'
import { payAtBank } from './bank'

/** One of the places where the app takes money. */
export interface Purchase {
  /**
   * Used as the title of a test and as the key of `named`, so it has to be unique within the list.
   */
  name: string
  /** the buyer unless given */
  as?: string
  /**
   * The function form is for addresses that need something prepared first, such as a filled cart.
   * It runs after the sign-in, so what it makes belongs to that user.
   */
  address: string | ((device: Device) => Promise<string>)
  /** leads from the fresh page to its pay sheet; nothing where that opens by itself */
  ask?: (device: Device) => Promise<unknown>
  /** the same after the sheet was left unpaid and the page loaded anew, where that differs */
  askAgain?: Purchase['ask']
  /** from the wallet unless given */
  pay?: (device: Device) => Promise<unknown>
  /** what tells it from the next one of its kind: its ids, or `again` and the product, if any, of what can be bought again just so */
  toldBy: string | RegExp
  /** where the buyer is when it is paid */
  ends: RegExp
  /** the page is for this one purchase, and never comes back after it */
  isSpent?: boolean
}

/**
 * Returns a function of the device, so that a single tap can stand directly as an `ask` or
 * `askAgain`.
 */
const tap = (name: string | RegExp) => (device: Device) => device.top.getByRole('button', { name, exact: true }).first().tap()
const agree = ({ page }: Device) => page.locator('.van-dialog').getByRole('button', { name: '确定' }).tap()
/**
 * `btoa` refuses characters beyond Latin-1, so the JSON is percent-encoded first. The key in it is
 * what the entries made by `link` give in `toldBy`.
 */
const link = (action: string) => `/pages/utils/tool?action=${action}&data=${btoa(encodeURIComponent('{"key":"sample"}'))}`

/**
 * The product number comes back in `toldBy` of its entry as `again 1011`, since the same product
 * can be bought again.
 */
export const COLLECT = `/pages/mall/collectconfirmcart?citems=${encodeURIComponent('[{"cid":1011,"quantity":30}]')}`
/**
 * The id returns as `toldBy` of the deposit's entry. A test appends `&tag=refund`, so the address
 * has to keep its query.
 */
export const DEPOSIT = `/pages/me/deposit/list?ojson=${encodeURIComponent('{"id":101,"finalprice":200}')}`

/**
 * The bank page does not close by itself here. The payment is taken note of once the page is
 * closed, so the tap on 关闭 belongs to paying.
 */
async function payAndLeave(device: Device): Promise<void> {
  await payAtBank(device)
  await device.top.getByLabel('关闭').tap()
}

export const purchases: Purchase[] = [
  {
    name: 'a market order',
    toldBy: 'line 1,line 2',
    as: 'vip',
    address: '/pages/mall/confirmcart?whid=1&cids=1,2',
    async ask(device) {
      await chooseLogistics(device, '冷链专车次日达')
      await button(device, '立即下单').tap()
    },
    ends: /order\/biglist$/,
    isSpent: true,
  },
  {
    name: 'an order that staff have a customer pay',
    toldBy: /^line 1 to \d+,line 2 to \d+$/,
    as: 'staff',
    address: '/pages/mall/confirmcart?whid=1&cids=1,2',
    async ask(device) {
      await chooseLogistics(device, '冷链专车次日达')
      await button(device, '代客下单').tap()
      await agree(device)
    },
    // Another person's payment is played by the server. The amount has to be on the screen first,
    // or there might be no payment yet to confirm. Closing and choosing the way again then makes
    // the app look for the result.
    async pay(device) {
      await tap('找人代付')(device)
      await device.page.getByText('付款金额').waitFor()
      await device.steer('confirmPay')
      // sooner than the sheet looks by itself
      await device.page.goBack()
      await tap('找人代付')(device)
    },
    ends: /news\/list$/,
    isSpent: true,
  },
  {
    name: 'an order of the collective station',
    toldBy: /^line \d+$/,
    address: async (device) => `/pages/mall/confirmcartpfm?itemtype=collects&whid=1&cartids=${(await listed(device, 'collects')).cid}`,
    async ask(device) {
      // Waits for the total, so that the logistics are not chosen while the order is still
      // loading.
      await device.top.getByText('总金额').waitFor()
      await device.top.getByText('选择物流方式').tap()
      await device.top.getByRole('radio', { name: '仓库自提' }).tap()
      await button(device, '确认').tap()
      await button(device, '立即下单').tap()
    },
    ends: /order\/biglist$/,
    isSpent: true,
  },
  {
    name: 'an hour-delivery order',
    toldBy: /^line \d+$/,
    address: async (device) => `/pages/mall/confirmcarthour?whid=1&cids=${(await listed(device, 'hours')).cid}`,
    async ask(device) {
      await device.top.getByRole('radio', { name: '骑手专送' }).tap()
      await button(device, '提交订单').tap()
    },
    ends: /order\/biglist$/,
    isSpent: true,
  },
  {
    name: 'a collective product',
    toldBy: 'again 1011',
    address: COLLECT,
    // The packing fee appears once the costs are known; tapping earlier could pay an unfinished
    // sum or do nothing.
    async ask(device) {
      await device.top.getByText('打包费：').waitFor()
      await button(device, '去支付').tap()
    },
    ends: /order\/collectorder\?status=all$/,
    isSpent: true,
  },
  {
    name: 'a points order',
    toldBy: 'again 2',
    address: '/pages/me/score/confirmorder?pid=2',
    ask: tap('提交订单'),
    ends: /score\/record/,
    isSpent: true,
  },
  {
    name: 'supplies at the checkout',
    toldBy: /^\d+$/,
    // The cart is filled anew at each call, so the ids in the address, like the order's own id,
    // are not known beforehand. Hence the pattern in `toldBy`.
    address: async (device) => `/pages/shop/confirmorder?cartids=${(await fillCart(device)).cartids}`,
    async ask(device) {
      await device.top.getByText('运费：￥8.00').waitFor()
      await button(device, '提交订单').tap()
    },
    askAgain: tap('支付'),
    ends: /shop\/order\/orderlist$/,
    isSpent: true,
  },
  {
    name: 'supplies in the order list',
    toldBy: /^\d+$/,
    // The order only has to exist in the list; what `unpaidOrder` returns is not needed for the
    // address.
    address: (device) => unpaidOrder(device).then(() => '/pages/shop/order/orderlist?tab=all'),
    ask: tap('支付'),
    ends: /shop\/order\/orderlist$/,
  },
  {
    name: 'a promotion slot',
    toldBy: 'again 2',
    as: 'grower',
    address: '/pages/supplier/ad/confirm?aids=2',
    async ask(device) {
      await button(device, '添加商品').tap()
      await device.top.getByRole('radio').first().tap()
      await button(device, '确定').tap()
      await device.top.getByLabel('对赌目标销量').fill('99')
      await button(device, '立即占位').tap()
    },
    ends: /ad\/albuy$/,
    isSpent: true,
  },
  { name: 'a payment code', toldBy: 'sample', address: link('codepay'), ends: /news\/list$/, isSpent: true },
  { name: 'a prepared payment', toldBy: 'sample', address: link('pay'), pay: payAndLeave, ends: /utils\/tool.*done=1/ },
  {
    name: 'VIP by invitation',
    toldBy: 'again ',
    address: '/pages/me/vip/buyvip',
    ask: tap(/立即开通/),
    ends: /news\/list$/,
    isSpent: true,
  },
  { name: 'VIP in its centre', toldBy: 'again ', address: '/pages/me/vip/level', ask: tap(/立即开通/), ends: /vip\/level$/ },
  {
    name: 'VIP among its levels',
    toldBy: 'again ',
    address: '/pages/me/vip',
    // The box has to be ticked before the button is tapped, hence the chain rather than a plain
    // `tap`.
    ask: (device) =>
      device.top
        .getByRole('checkbox')
        .tap()
        .then(() => tap('立即开通')(device)),
    ends: /me\/vip$/,
  },
  { name: 'a deposit by its link', toldBy: '101', address: DEPOSIT, askAgain: tap('立即付款'), ends: /deposit\/list$/ },
  {
    name: 'a stored batch',
    toldBy: /^again \d+$/,
    // `begin` works out the address before it opens any page, so the clock is already set when the
    // first one loads.
    address: (device) => device.setClock('2027-03-10T10:00+08:00').then(() => '/pages/premall/index'),
    async ask(device) {
      await tap('存一批')(device)
      await button(device, '确定').tap()
    },
    ends: /premall\/storeorder$/,
  },
  {
    name: 'a harvest',
    toldBy: /^again \d+$/,
    address: '/pages/premall/solitaire?tag=presell&pid=501',
    async ask(device) {
      await button(device, '预定').tap()
      await device.top.getByRole('radio').first().tap()
      // The prepayment shows up after a choice was made, and confirming waits for it.
      await device.top.getByText('预收费：').waitFor()
      await button(device, '确定').tap()
    },
    ends: /premall\/sellorder$/,
  },
  {
    name: 'a transfer order',
    toldBy: /^\d+$/,
    address: '/pages/transferorder/release?id=9&repub=1',
    async ask(device) {
      await device.top.getByText('￥99').first().waitFor()
      await button(device, '提交').tap()
      await agree(device)
    },
    ends: /transferorder\/index/,
  },
  {
    name: 'a dearer offer',
    toldBy: '6',
    address: '/pages/transferorder/orderDetail?order_type=发单&id=6',
    async ask(device) {
      await tap('接受')(device)
      await agree(device)
    },
    ends: /orderDetail/,
  },
  {
    name: 'a locked post',
    toldBy: '22',
    address: '/pages/social/index?id=22',
    async ask(device) {
      // a tap that misses a page on its way in makes Playwright scroll the feed to the next post
      await device.page.locator('.page[data-shown]:not(.push-enter-active)').waitFor()
      await tap(/支付解锁/)(device)
    },
    ends: /social\/index/,
  },
  {
    name: 'a top-up',
    toldBy: 'again ',
    address: '/pages/me/withdraw',
    async ask(device) {
      await button(device, '充值').tap()
      await device.top.getByText('￥200.00元').tap()
      await button(device, '确定').tap()
    },
    // The wallet can't top up itself, so this chooses the bank page first. Entries that use
    // `payAndLeave` alone have that page open already.
    pay: (device) => tap('网银支付')(device).then(() => payAndLeave(device)),
    ends: /me\/withdraw$/,
  },
  {
    name: "another's order",
    toldBy: /^[\w-]{36}$/,
    // Each call creates a payment with a fresh key of 36 characters, which is then both part of
    // the address and what `toldBy` matches.
    async address(device) {
      const { key } = await device.api('pay/createExPay', { payfor: 'test', title: '代付', money: '8.00', datajson: '{}' })
      return `/pages/utils/expay?key=${key}`
    },
    ends: /utils\/expay/,
  },
  {
    name: 'a sale at the desk',
    toldBy: 'named',
    as: 'staff',
    address: '/pages/mall/scanPurchase?pid=1011',
    // The count in the label has to be 1 to 9, so the tap waits until the scanned product is in
    // the cart.
    ask: (device) => device.top.getByText(/结算\([1-9]\)/).tap(),
    // A payment was already begun before the page was loaded anew, so the app asks whether to go
    // on, and the sheet opens only after that.
    async askAgain(device) {
      await device.top.getByText(/结算\([1-9]\)/).tap()
      await device.page.getByRole('button', { name: '继续支付' }).tap()
    },
    pay: payAndLeave,
    ends: /scanPurchase/,
  },
]

/**
 * A wrong name gives `undefined` in spite of the `!`, and fails only when the purchase is used,
 * for instance as `begin` takes it apart.
 */
export const named = (wanted: string) => purchases.find(({ name }) => name === wanted)!

/** The page below each purchase. */
export const START = '/pages/news/list'
/**
 * A sheet is known by any of three ways to pay, since not every purchase offers the wallet.
 * `first` keeps the locator to a single element when several are shown.
 */
export const sheet = ({ top }: Device) => top.getByRole('button', { name: /余额支付|网银支付|找人代付/ }).first()
export const bank = ({ top }: Device) => top.locator('iframe')

/** Opens the purchase over another page, as far as its way to pay; answers its address. */
export async function begin(device: Device, { as = 'buyer', address, ask }: Purchase): Promise<string> {
  // Comes first because a computed address acts for the user who is signed in.
  await device.steer('signIn', as)
  const opened = typeof address === 'string' ? address : await address(device)
  // Puts a page of the app below the purchase, so that one step back stays within the app, and
  // several purchases end here.
  await device.open(START)
  await device.open(opened)
  await ask?.(device)
  // Returning earlier would let a caller reload or go back before the payment has been begun.
  await sheet(device).or(bank(device)).waitFor()
  return opened
}
