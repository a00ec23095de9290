/*
 * Keeps key-value pairs in memory and can copy them to device storage together with an expiry
 * stamp. Freezing writes the whole record and its stamp; unfreezing checks the stored stamp before
 * the stored record replaces the one in memory. An expired stamp clears memory and storage alike,
 * and so does the user's leaving.
 */
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { onUserLeft } from '@/services/api/account'
import { $deepCopy } from '@/services/format/value'

const UNITS = { seconds: 1000, minutes: 60_000, hours: 3_600_000, days: 86_400_000 }

interface Expiry {
  unit: keyof typeof UNITS
  value: number
}

/** Values in memory, which can be written to the device until a moment and read back before it. */
class Cache {
  debug = false
  private box: Record<string, unknown> = {}
  private stamp = 0

  set(key: string, value: unknown): boolean {
    // Falsy values such as 0 or false are refused, and whatever the key held before stays.
    const valid = typeof key === 'string' && !!key && !!value
    if (valid) this.box[key] = value
    return valid
  }

  get = (key: string): any => (Object.hasOwn(this.box, key) ? this.box[key] : null)
  /**
   * Hands out the live record, so writing to it bypasses the check in `set`.
   */
  all = () => this.box
  keys = () => Object.keys(this.box)
  vals = () => Object.values(this.box)
  isOK = () => this.stamp > Date.now()

  clone(): Record<string, unknown> | false {
    try {
      return $deepCopy(this.box)
    } catch {
      console.warn('克隆失败了')
      return false
    }
  }

  setExpire({ unit, value }: Expiry): void {
    if (!Object.hasOwn(UNITS, unit)) throw new Error(`不支持的单位${unit},时间支持的单位为${Object.keys(UNITS).join(',')}`)
    if (typeof value !== 'number' || !value) throw new Error('value must be number')
    this.stamp = Date.now() + value * UNITS[unit]
  }

  freeze(expiry?: Expiry): boolean {
    try {
      if (!expiry) throw new Error('缓存必须设置有效期')
      // Runs before the writes because it computes the stamp they store; a bad unit throws here,
      // with storage still untouched.
      this.setExpire(expiry)
      setStorage('cache', this.box)
      setStorage('stamp', this.stamp)
      this.print(`缓存写入成功: ${JSON.stringify(this.box)}`)
      return true
    } catch (error) {
      console.warn('缓存写入失败', error)
      return false
    }
  }

  unfreeze(): boolean {
    // `isOK` compares this field with the clock, so it is loaded first; a missing stamp becomes 0
    // and counts as expired.
    this.stamp = Number(getStorage('stamp')) || 0
    const box = getStorage<Record<string, unknown>>('cache')
    if (!this.isOK()) {
      this.flush()
      this.print('缓存过期')
      return false
    }
    if (!box) {
      this.print('缓存已损坏')
      return false
    }
    this.box = box
    this.print('缓存已经加载')
    return true
  }

  flush(): void {
    this.box = {}
    this.stamp = 0
    removeStorage('cache')
    removeStorage('stamp')
    this.print('缓存已经清空')
  }

  print(message: string): void {
    if (this.debug) console.info(message)
  }
}

export const $cache = new Cache()
onUserLeft(() => $cache.flush())
