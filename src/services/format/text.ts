type Text = string | number | null | undefined

/** What a reader takes for one character: a flag, or a sign with its marks, skin tone, tags and what is joined to it. */
const CHARACTER = /\p{Regional_Indicator}{2}|.(?:[\p{M}\p{Emoji_Modifier}\u{e0020}-\u{e007f}]|\u200d.)*/gsu

export const charactersOf = (text: Text): string[] => String(text || '').match(CHARACTER) ?? []

/** The first characters of a text; a longer one ends with the tail. */
export function $substring(text: Text, length: number, tail = '...'): string {
  const whole = String(text || '')
  if (whole.length <= length) return whole
  const characters = charactersOf(whole)
  return characters.length > length ? characters.slice(0, length).join('') + tail : whole
}

/** The last characters: four, as of a card number, unless told. */
export const $stringLast = (text: Text, length = 4): string => charactersOf(text).slice(-length).join('')

/** A phone number without its middle: "138***0001". Text without a whole number in it stays as it is. */
export const $maskPhone = <T extends Text>(phone: T): T | string =>
  phone ? String(phone).replace(/(\d{3})\d{4,20}(\d{4})/, '$1***$2') : phone
