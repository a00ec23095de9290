import { getStorage, setStorage } from '@/runtime/storage'

const KEY = 'deviceid'

/** Tells this device from others, as long as its storage lasts. It says nothing about the phone, and is no secret key. */
export async function $getDeviceID(): Promise<string> {
  const stored = getStorage(KEY)
  if (typeof stored === 'string' && stored) return stored
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')
  setStorage(KEY, id)
  return id
}
