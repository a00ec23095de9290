/*
 * Signs a device in by text message code, by password behind a picture captcha, or by a token that
 * proves the phone's own number. Each way first settles which account is meant and then ends in
 * signIn, where frozen and closed accounts are turned away.
 */
import { randomUUID } from 'node:crypto'
import type { LoginResult } from '../../src/types/account/login.api'
import type { User } from '../../src/types/account/user'
import type { Account } from '../core/accounts'
import { deviceSlice, type Device } from '../core/devices'
import { Refusal, handle } from '../core/handlers'
import { accountOfPhone, findAccount } from '../core/session'
import { takeCode } from '../core/sms'
import { steerings } from '../core/steer'
import { isSolved } from './captcha'
import { useAccount } from './device-accounts'

/**
 * Refuses before useAccount, so a failed attempt leaves the device's current user in place. isNew
 * is read before it is cleared: firstuser is true for one sign-in only.
 */
function signIn(device: Device, account: Account): LoginResult {
  if (account.locked) throw new Refusal('该账号已被冻结，请联系客服')
  if (account.closed) throw new Refusal('该账号已注销')
  useAccount(device, account)
  const firstuser = Boolean(account.isNew)
  account.isNew = false
  return { userinfo: account.user as User, firstuser }
}

/** Phone numbers by the proof that the phone shows for its own. */
const proofs = deviceSlice(() => new Map<string, string>())

handle({
  'user/phoneLogin': ({ phone, code }, { device }) => {
    if (!takeCode(device, `login ${phone}`, code)) throw new Refusal('验证码错误或已过期')
    return signIn(device, accountOfPhone(device, phone))
  },
  'user/login': ({ username, verify, password }, { device }) => {
    // isSolved uses the picture up, so after a wrong password the next try needs a new one.
    if (!isSolved(verify)) throw new Refusal('图片验证码错误')
    const account = findAccount(device, username)
    // An unknown user, an account without a password and a wrong password all get the same
    // message.
    if (!account?.password || account.password !== password) throw new Refusal('手机号或密码错误')
    return signIn(device, account)
  },
  'user/loginWithUniPhone': ({ access_token }, { device }) => {
    const phone = proofs(device).get(String(access_token))
    if (!phone) throw new Refusal('本机号码验证失败，请使用验证码登录')
    return signIn(device, accountOfPhone(device, phone))
  },
})

/** what a phone of that number shows for itself */
steerings.phoneProof = (device, phone: string) => {
  const access_token = randomUUID()
  proofs(device).set(access_token, phone)
  return { access_token }
}
