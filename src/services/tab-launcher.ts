import { ENTRY_PAGE } from '@/pages'
import { onShow, switchTab } from '@/runtime/pages'
import { $goto } from './goto'

/** A tab without content of its own: it opens a page, and coming back from that page leads to the home tab. */
export function useTabLauncher(target: string): void {
  let opened = false
  onShow(() => {
    opened = !opened
    void (opened ? $goto(target) : switchTab(ENTRY_PAGE))
  })
}
