import { onHide, onShow } from '@/runtime/pages'
import { hasChangedSince, presentMoment } from '@/services/changes/changes'

/** `forget` runs as the page comes back after rows have left the purchase list: its goods may be among them. */
export function onRowsGone(forget: () => void): void {
  let left = presentMoment()
  onHide(() => void (left = presentMoment()))
  onShow(() => void (hasChangedSince(['mall/getShopcart'], left) && forget()))
}
