import { randomInt } from 'node:crypto'
import { deviceSlice, type Device } from './devices'
import { steerings } from './steer'

const sent = deviceSlice(() => ({ codes: new Map<string, string>(), last: '' }))

/**
 * "Sends" a new code of 6 digits; `purpose` names what it is good for. Nobody gets a message here: the text shows in
 * the server's log, and belongs into the reply's `msg`.
 */
export function sendCode(device: Device, purpose: string, phone = ''): string {
  const box = sent(device)
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  box.codes.set(purpose, code)
  box.last = code
  const text = `短信${phone && ` ${phone}`}：验证码 ${code}，5 分钟内有效`
  console.info(`[server] ${text}`)
  return text
}

/** Whether the code is the last one sent for the purpose; a right one is good once. */
export function takeCode(device: Device, purpose: string, code: unknown): boolean {
  const { codes } = sent(device)
  return codes.has(purpose) && codes.get(purpose) === String(code) && codes.delete(purpose)
}

/** the digits that the device's user got last */
steerings.smsCode = (device) => sent(device).last
