import { onScopeDispose, reactive } from 'vue'

const EVERY = 3500

/** Moves the pictures of recent buyers on, in all tiles of a page together. */
export function useHotSales(): { hotSalesInfo: { curIndex: number; length: number }; startHotSales: () => void } {
  const hotSalesInfo = reactive({ curIndex: 0, length: 10 })
  let timer: ReturnType<typeof setInterval> | undefined

  function startHotSales(): void {
    clearInterval(timer)
    timer = setInterval(() => (hotSalesInfo.curIndex = (hotSalesInfo.curIndex + 1) % hotSalesInfo.length), EVERY)
  }

  onScopeDispose(() => clearInterval(timer))
  return { hotSalesInfo, startHotSales }
}
