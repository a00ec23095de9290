/*
 * Pins which message wins when several fields are wrong, for the login forms and the pay forms
 * side by side.
 */
import { expect, test } from 'vitest'
import { faultOfChange, faultOfPayChange, faultOfPayReset, faultOfReset } from './password-checks'

test.each([
  ['', '', '', '请填写原密码', '请填写新密码'],
  ['a', 'a', '', '请填写确认密码', '请填写确认密码'],
  ['a', 'a', 'a', '旧密码不能和新密码相同', undefined],
  ['a', 'b', 'c', '新密码和确认密码不一致', '新密码和确认密码不一致'],
  ['', 'b', 'b', '请填写原密码', undefined],
  ['a', 'b', 'b', undefined, undefined],
])('changing "%s" to "%s" and "%s"', (old, next, again, ofLogin, ofPay) => {
  // An unchanged password is reported once the confirmation is filled in; the pay check never
  // looks at the old password.
  expect(faultOfChange({ oldPasswd: old, newPasswd: next, confirmPasswd: again })).toBe(ofLogin)
  expect(faultOfPayChange({ paypassword: old, newpassword: next, password: again })).toBe(ofPay)
})

test.each([
  ['', '', '', '', '必须输入电话号码', '手机号码不能为空'],
  ['138', '', 'b', '', '必须输入验证码', '确认密码不正确'],
  ['138', '', 'b', 'b', '必须输入验证码', '验证码不能为空'],
  ['138', '1', '', '', '必须输入新密码', '请输入新密码'],
  ['138', '1', 'b', 'c', '输入密码和确认密码不一致', '确认密码不正确'],
  ['138', '1', 'b', 'b', undefined, undefined],
])('resetting for "%s" with "%s" to "%s" and "%s"', (phoneNum, verifyCode, newpassword, confirmPasswd, ofLogin, ofPay) => {
  const form = { phoneNum, verifyCode, newpassword, confirmPasswd }
  // The order differs: with the code missing and the passwords unequal, login asks for the code
  // and pay faults the confirmation.
  expect([faultOfReset(form), faultOfPayReset(form)]).toEqual([ofLogin, ofPay])
})
