import { ENTRY_PAGE, motion, onShow, switchTab, usePage } from '@/runtime/pages'
import { $goto } from './goto'

/** A tab without content of its own: a tap on it opens a page, and the way back from that page leads to the home tab. */
export function useTabLauncher(target: string): void {
  const page = usePage()
  onShow(() => void (motion.value === 'back' ? switchTab(ENTRY_PAGE) : $goto({ page }, target)))
}
