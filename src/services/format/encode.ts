/** Base64 over the UTF-8 bytes of a text, standard alphabet, padded. */
export const $base64 = {
  encode(text: string): string {
    let bytes = ''
    for (const byte of new TextEncoder().encode(text)) bytes += String.fromCharCode(byte)
    return btoa(bytes)
  },
  decode(text: string): string {
    return new TextDecoder().decode($base64.toBytes(text))
  },
  toBytes: (text: string): Uint8Array<ArrayBuffer> => Uint8Array.from(atob(text), (char) => char.charCodeAt(0)),
}

const escapeUnit = (unit: string) => `\\u${unit.charCodeAt(0).toString(16).padStart(4, '0')}`

/** A value as text for a page's query: its JSON in pure ASCII, then Base64, then URI-encoded. */
export function $encodeData(value: unknown): string {
  const ascii = JSON.stringify(value).replace(/[\u007f-\uffff]/g, escapeUnit)
  return encodeURIComponent($base64.encode(ascii))
}

/** Reads encoded data, also where the page's query has decoded it once already. Fails for any other text. */
export function $decodeData<T = any>(text: string): T {
  return JSON.parse($base64.decode(decodeURIComponent(text))) as T
}

/** The record that a page's query carries as encoded data; null for any other text. */
export function decodedRecord<T extends object>(text: string | undefined): T | null {
  try {
    const value: unknown = $decodeData(text ?? '')
    return value && typeof value === 'object' && !Array.isArray(value) ? (value as T) : null
  } catch {
    return null
  }
}
