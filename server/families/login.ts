/*
 * Signs an account in by one of three proofs: a code sent to the phone, a password together with a
 * solved captcha, or a token that stands for the phone's number. All three end in signIn, which
 * sets world.account. A token exists only after the steering phoneProof has made it.
 */
import { randomUUID } from 'node:crypto'
import type { LoginResult } from '../../src/types/api/login'
import type { User } from '../../src/types/user'
import type { Account } from '../accounts'
import { isSolved } from '../captcha'
import { Refusal, type Family } from '../family'
import { accountOfPhone, findAccount } from '../session'
import { takeCode } from '../sms'
import { steerings } from '../steer'
import { slice, type World } from '../world'

function signIn(world: World, account: Account): LoginResult {
  // Comes before world.account is set, so a refused account leaves the present sign-in as it was.
  if (account.locked) throw new Refusal('该账号已被冻结，请联系客服')
  world.account = account
  // Has to be read before the reset below; a new account gets firstuser true at its first sign-in
  // only.
  const firstuser = Boolean(account.isNew)
  account.isNew = false
  return { userinfo: account.user as User, firstuser }
}

/** Phone numbers by the proof that the phone shows for its own. */
const proofs = slice(() => new Map<string, string>())

export const login: Family = {
  'user/phoneLogin': ({ phone, code }, { world }) => {
    if (!takeCode(world, `login ${phone}`, code)) throw new Refusal('验证码错误或已过期')
    return signIn(world, accountOfPhone(world, phone))
  },
  'user/login': ({ username, verify, password }, { world }) => {
    if (!isSolved(verify)) throw new Refusal('图片验证码错误')
    const account = findAccount(world, username)
    // An account without a password is refused here too, even if an empty one is sent. The message
    // does not tell the cases apart.
    if (!account?.password || account.password !== password) throw new Refusal('手机号或密码错误')
    return signIn(world, account)
  },
  'user/loginWithUniPhone': ({ access_token }, { world }) => {
    const phone = proofs(world).get(String(access_token))
    if (!phone) throw new Refusal('本机号码验证失败，请使用验证码登录')
    return signIn(world, accountOfPhone(world, phone))
  },
}

/** what a phone of that number shows for itself */
steerings.phoneProof = (world, phone: string) => {
  const access_token = randomUUID()
  proofs(world).set(access_token, phone)
  return { access_token }
}
