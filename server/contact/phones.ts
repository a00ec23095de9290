import { createHmac, randomBytes } from 'node:crypto'

/** Records name some people's phones by a key that only "main/decryptPhone" turns into the number. */
const secret = randomBytes(16)
const numbers = new Map<string, string>()

export function encryptPhone(phone: string): string {
  const key = `$${createHmac('sha256', secret).update(phone).digest('base64url').slice(0, 24)}`
  numbers.set(key, phone)
  return key
}

export const decryptPhone = (key: string): string | undefined => numbers.get(key)
