import type { PasswordChange, PayPasswordChange, PayPasswordReset } from '@/types/account/security.api'

/** What is wrong with each form, in the order in which it is told; nothing when it may be sent. All other rules are the server's. */
const first = (...faults: [isWrong: boolean, text: string][]): string | undefined => faults.find(([isWrong]) => isWrong)?.[1]

const newTwice = (password: string, again: string) =>
  first([!password, '请填写新密码'], [!again, '请填写确认密码'], [password !== again, '新密码和确认密码不一致'])

export const faultOfChange = ({ oldPasswd, newPasswd, confirmPasswd }: PasswordChange) =>
  first([!oldPasswd, '请填写原密码'], [!!confirmPasswd && oldPasswd === newPasswd, '旧密码不能和新密码相同']) ??
  newTwice(newPasswd, confirmPasswd)

/** Who has no pay password yet leaves the old one empty. */
export const faultOfPayChange = ({ newpassword, password }: PayPasswordChange) => newTwice(newpassword, password)

export const faultOfReset = ({ phoneNum, verifyCode, newpassword, confirmPasswd }: PayPasswordReset) =>
  first(
    [!phoneNum, '必须输入电话号码'],
    [!verifyCode, '必须输入验证码'],
    [!newpassword, '必须输入新密码'],
    [!confirmPasswd, '必须输入确认密码'],
    [newpassword !== confirmPasswd, '输入密码和确认密码不一致'],
  )

export const faultOfPayReset = ({ phoneNum, verifyCode, newpassword, confirmPasswd }: PayPasswordReset) =>
  first(
    [!phoneNum, '手机号码不能为空'],
    [!newpassword, '请输入新密码'],
    [newpassword !== confirmPasswd, '确认密码不正确'],
    [!verifyCode, '验证码不能为空'],
  )
