import Big from 'big.js'

/** An amount in yuan, as a number or as text. What is no number counts as 0. */
export type Amount = number | string | null | undefined

/** An amount to calculate with where more than one step must stay exact. */
export function exact(amount: Amount): Big {
  try {
    return new Big(amount || 0)
  } catch {
    return new Big(0)
  }
}

const rounded = (value: Big) => value.round(2, Big.roundHalfUp)

/** The sum of amounts, exact to the cent. */
export const addMoney = (...amounts: Amount[]): number =>
  rounded(amounts.reduce<Big>((sum, amount) => sum.plus(exact(amount)), exact(0))).toNumber()

export const subtractMoney = (from: Amount, ...amounts: Amount[]): number =>
  rounded(amounts.reduce<Big>((rest, amount) => rest.minus(exact(amount)), exact(from))).toNumber()

/** A price times a count or a rate, rounded to the cent once, at the end. */
export const multiplyMoney = (amount: Amount, ...factors: Amount[]): number =>
  rounded(factors.reduce<Big>((product, factor) => product.times(exact(factor)), exact(amount))).toNumber()

/** An amount as it is shown: always with two decimals. */
export const formatMoney = (amount: Amount): string => rounded(exact(amount)).toFixed(2)
