import { expect, type Device } from './device'

export async function solveCaptcha(device: Device): Promise<void> {
  // an answered one may still be sliding away
  const picture = device.top.getByAltText('验证码图片').last()
  const key = new URL((await picture.getAttribute('src'))!).searchParams.get('hvkey')
  await expect.poll(() => device.steer('captcha', key)).toMatch(/^\d{4}$/)
  const dialog = device.top.getByRole('dialog', { name: '请输入数字到右侧框里' })
  await dialog.getByRole('textbox').fill(await device.steer('captcha', key))
  await dialog.getByText('确定').tap()
}
