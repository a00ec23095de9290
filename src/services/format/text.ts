type Text = string | number | null | undefined

/** The first characters of a text; a longer one ends with the tail. */
export function $substring(text: Text, length: number, tail = '...'): string {
  const whole = String(text || '')
  return whole.length > length ? whole.slice(0, length) + tail : whole
}

/** The last four characters, as of a card number. */
export const $stringLast = (text: Text): string => String(text || '').slice(-4)

/** A phone number without its middle: "138***0001". Text without a whole number in it stays as it is. */
export const $maskPhone = <T extends Text>(phone: T): T | string =>
  phone ? String(phone).replace(/(\d{3})\d{4,20}(\d{4})/, '$1***$2') : phone
