import { sharedMap } from './shared'

/**
 * The device's key-value storage: synchronous, and a value comes back as the kind it was.
 * A full or forbidden storage never breaks a page: values then live in memory as long as the app does.
 */
const memory = sharedMap<string>('storage')

export function getStorage<T = any>(key: string): T | '' {
  const text = memory.get(key) ?? readDevice(key)
  if (text === null) return ''
  try {
    return JSON.parse(text) as T
  } catch {
    return text as T
  }
}

export function setStorage(key: string, value: unknown): void {
  const text = JSON.stringify(value)
  if (text === undefined) return removeStorage(key)
  try {
    localStorage.setItem(key, text)
    memory.delete(key)
  } catch {
    memory.set(key, text)
  }
}

export function removeStorage(key: string): void {
  memory.delete(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // nothing was stored there
  }
}

export function clearStorage(): void {
  memory.clear()
  try {
    localStorage.clear()
  } catch {
    // nothing was stored there
  }
}

/** Hears when another browser tab has changed one of these keys, until the result is called. */
export function onStorageChange(keys: string[], listener: () => void): () => void {
  const hear = ({ key }: StorageEvent) => (key === null || keys.includes(key)) && listener()
  addEventListener('storage', hear)
  return () => removeEventListener('storage', hear)
}

export interface StorageInfo {
  keys: string[]
  /** kilobytes in use */
  currentSize: number
}

export function getStorageInfo(): StorageInfo {
  const texts = new Map(memory)
  try {
    for (let i = 0; i < localStorage.length; i++) {
      const key = localStorage.key(i)
      if (key !== null && !texts.has(key)) texts.set(key, localStorage.getItem(key) ?? '')
    }
  } catch {
    // only what is in memory
  }
  let size = 0
  for (const [key, text] of texts) size += key.length + text.length
  return { keys: [...texts.keys()], currentSize: Math.ceil(size / 1024) }
}

function readDevice(key: string): string | null {
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}
