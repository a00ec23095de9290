import { ownKey } from '@/services/api/account'
import { $getStorage, $removeStorage, $setStorage } from '@/services/device/storage'

/** The codes counted on this device, by day, so that a check can be interrupted. */
const KEY = 'pick_scan_1'
const KEPT = 2_592_000_000

const read = () => $getStorage<Record<string, string[]>>(ownKey(KEY)) || {}

export function pruneScans(): void {
  const oldest = Date.now() - KEPT
  $setStorage(ownKey(KEY), Object.fromEntries(Object.entries(read()).filter(([day]) => !(Date.parse(day.slice(0, 10)) < oldest))))
  $removeStorage('pick-scan')
}

export const scansOf = (day: string): string[] | undefined => read()[day]

/** Without codes the day is forgotten. */
export const keepScans = (day: string, codes?: string[]) => $setStorage(ownKey(KEY), { ...read(), [day]: codes })
