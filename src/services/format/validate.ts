/** Checks of what a user has entered. Each takes the whole text of the value. */
const matches =
  (pattern: RegExp) =>
  (value: unknown): boolean =>
    pattern.test(String(value ?? ''))

/** digits and nothing else */
export const $checkNum = matches(/^\d+$/)

/** a mobile number of the mainland */
export const $checkPhone = matches(/^1[3-9]\d{9}$/)

/** an identity number of 18 characters */
export const $checkIdNum = matches(/^[1-9]\d{5}(?:19|20)\d{2}(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/)

/** a bank card number of 16 or 19 digits */
export const $checkBankNum = matches(/^[1-9](?:\d{15}|\d{18})$/)

/** an amount with at most that many decimals */
export const $checkMoney = (value: unknown, decimals = 2): boolean => matches(new RegExp(`^\\d+(?:\\.\\d{1,${decimals}})?$`))(value)
