/*
 * Manages the accounts a device knows, their login and payment passwords, and the user's settings.
 * Switching and signing out work on the device's list from device-accounts, so an account has to
 * be on it first. A changed login password or a closed account also takes the account off other
 * devices. The checks throw a Refusal, so they must run before the first change.
 */
import type { UserSetting } from '../../src/types/account/security.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { DAY, Refusal, handle, signedIn, type Context } from '../core/handlers'
import { findAccount } from '../core/session'
import { takeCode } from '../core/sms'
import { balanceOf, walletEntries } from '../wallet/wallet'
import { accountsOn, dropAccount, dropElsewhere, useAccount } from './device-accounts'

const settings = userSlice((): UserSetting => ({ apppush: true, smsnotice: true }))

/**
 * Finds an account among those on this device only; uid may come as text, since it is turned into
 * a number.
 */
function listed({ device }: Context, uid: unknown): Account {
  const account = accountsOn(device).find(({ id }) => id === Number(uid))
  if (!account) throw new Refusal('该账号未在本机登录，请重新登录')
  return account
}

function checkNew(password: unknown, again: unknown): void {
  if (typeof password !== 'string' || password.length < 6) throw new Refusal('密码不能少于6位')
  if (password !== again) throw new Refusal('两次输入的密码不一致')
}

function checkCode(device: Device, purpose: string, code: string): void {
  if (!takeCode(device, purpose, code)) throw new Refusal('验证码错误或已过期')
}

/**
 * Used for both changing and resetting. This device stays signed in, while the others lose the
 * account from their lists as well as their current sign-in.
 */
function setPassword(device: Device, account: Account, password: string): object {
  account.password = password
  dropElsewhere(device, account)
  return {}
}

/**
 * Gives the reason against closing, or undefined if there is none. A balance below 1 doesn't
 * hinder it: 0.99 passes, 1 doesn't. Neither do wallet entries that are 15 days old or older.
 */
function whyNotClosed(device: Device, account: Account): string | undefined {
  if (balanceOf(account) >= 1) return '账户余额未结清，暂不能注销'
  if (walletEntries(device, account).some(({ at }) => at > now() - 15 * DAY)) return '近15天内有交易记录，暂不能注销'
}

handle({
  'user/getLoginedUsers': (_request, { device }) => ({
    items: accountsOn(device).map(({ id, user }) => ({ id, code: user.code ?? String(id), showname: user.name ?? '', icon: user.icon })),
  }),
  'user/switchLoginUser': ({ uid }, context) => {
    useAccount(context.device, listed(context, uid))
    return { uid }
  },
  'user/readyAddUser': () => ({ path: '/pages/other/login' }),
  'user/logout': ({ uid }, context) => {
    // Without a uid the current user is signed out; if there is none, the answer is still a
    // success. A uid that isn't on the device is refused.
    const account = uid ? listed(context, uid) : context.device.account
    if (account) dropAccount(context.device, account)
    return {}
  },
  'user/closeAccount': (_request, context) => {
    const account = signedIn(context)
    const msg = whyNotClosed(context.device, account)
    // A hindrance comes back as a normal answer with closed false, not as a Refusal.
    if (msg) return { closed: false, msg }
    // The account object stays and only carries the flag, which signIn checks to refuse it from
    // then on.
    account.closed = true
    dropElsewhere(context.device, account)
    dropAccount(context.device, account)
    return { closed: true, msg: '账号已注销' }
  },

  'user/changePassword': ({ oldPasswd, newPasswd, confirmPasswd }, context) => {
    const account = signedIn(context)
    if (!account.password) throw new Refusal('尚未设置登录密码，请使用“忘记密码”设置')
    if (oldPasswd !== account.password) throw new Refusal('原密码错误')
    checkNew(newPasswd, confirmPasswd)
    return setPassword(context.device, account, newPasswd)
  },
  'user/resetpwd': ({ username, password, phoneverify }, { device }) => {
    // There is no second entry to compare here, so passing the password twice leaves just the
    // check for type and length. It comes first, so that a password that is too short is refused
    // before the code is looked at.
    checkNew(password, password)
    checkCode(device, `resetpwd ${username}`, phoneverify)
    const account = findAccount(device, username)
    if (!account) throw new Refusal('该手机号尚未注册')
    return setPassword(device, account, password)
  },
  'user/changePayPassword': ({ param }, context) => {
    const account = signedIn(context)
    // A phoneNum in param marks the reset by text message, whose repeated password is in
    // confirmPasswd; the ordinary change has it in password.
    checkNew(param.newpassword, 'phoneNum' in param ? param.confirmPasswd : param.password)
    if ('phoneNum' in param) {
      if (param.phoneNum !== account.phone) throw new Refusal('请使用本账号绑定的手机号码')
      checkCode(context.device, `resetpaypwd ${account.phone}`, param.verifyCode)
    } else if (account.payPassword && account.payPassword !== param.paypassword) throw new Refusal('原支付密码错误')
    account.payPassword = param.newpassword
    return {}
  },

  'user/getUserSetting': (_request, context) => settings(context.device, signedIn(context)),
  'user/setUserSetting': ({ apppush }, context) => Object.assign(settings(context.device, signedIn(context)), { apppush: !!apppush }),
  'main/getNetInfo': (_request, { origin }) => ({
    items: [
      { title: '服务器', value: origin },
      { title: '线路', value: '云南 昆明 电信' },
    ],
  }),
})
