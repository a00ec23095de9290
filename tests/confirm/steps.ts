import { expect, type Device } from '../support/device'

export const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
export const CONFIRM = '/pages/mall/confirmcart?whid=1&cids=1,2'

export async function openAs(device: Device, account: string): Promise<void> {
  await device.steer('signIn', account)
  await device.open(CONFIRM)
  await expect(device.top.getByText('总金额')).toBeVisible()
}

export async function chooseLogistics(device: Device, name: string): Promise<void> {
  await device.top.getByText('请选择', { exact: true }).tap()
  await device.top.getByRole('radio', { name }).tap()
  await button(device, '确认').tap()
  await expect(device.top.getByText('总金额')).toBeVisible()
}

/** The amount on the line of that title, in cents; a price that was struck through stands before it. */
export async function cents({ top }: Device, title: string, amount = /￥(\d+\.\d\d)(?!.*￥)/s): Promise<number> {
  const line = await top.getByText(title).first().locator('..').innerText()
  return Math.round(Number(amount.exec(line)?.[1]) * 100)
}
export const toPay = (device: Device) => cents(device, '预付全款', /￥(\d+\.\d\d)元/)

/** Pays from the wallet; answers what left it, in cents. */
export async function payByWallet(device: Device): Promise<number> {
  const balance = async () => Math.round((await device.api('user/getUserInfo')).money * 100)
  const pay = button(device, '余额支付')
  await pay.waitFor()
  const before = await balance()
  await pay.tap()
  await expect(device.page.getByText('购买成功')).toBeVisible()
  return before - (await balance())
}

/** Pays from the wallet, and sees that the word of success stands its time while the next page loads. */
export async function payAndRead(device: Device, word: string): Promise<void> {
  const stood = device.page.evaluate(
    (text) =>
      new Promise<number>((resolve) => {
        // counted from the last change before the word, which a busy machine may draw late
        let since = 0
        let isShown = false
        new MutationObserver(() => {
          const toast = document.querySelector('.van-toast:not(.van-fade-leave-active)')
          if (toast?.textContent === text) isShown = true
          else if (isShown) resolve(performance.now() - since)
          else since = performance.now()
        }).observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true })
      }),
    word,
  )
  await button(device, '余额支付').tap()
  expect(await stood).toBeGreaterThan(900)
}
