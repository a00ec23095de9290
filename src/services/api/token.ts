import { getStorage, setStorage } from '@/runtime/storage'

const ALPHABET = 'ABCDEFGHJKMNPQRSTWXYZabcdefhijkmnprstwxyz23456789'
const LENGTH = 32

let token = ''

/**
 * The device's own secret, by which the server knows who is signed in. Made at first use. A browser tab that finds
 * another one in the storage takes it over: they would never agree on who is signed in.
 */
export function deviceToken(): string {
  const stored = getStorage('_token')
  if (typeof stored === 'string' && stored) token = stored
  else if (!token) setStorage('_token', (token = makeToken()))
  return token
}

function makeToken(): string {
  // bytes above the last whole round of the alphabet would favour its first letters
  const limit = 256 - (256 % ALPHABET.length)
  let text = ''
  while (text.length < LENGTH) {
    for (const byte of crypto.getRandomValues(new Uint8Array(LENGTH))) {
      if (byte < limit && text.length < LENGTH) text += ALPHABET[byte % ALPHABET.length]
    }
  }
  return text
}
