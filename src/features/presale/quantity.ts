import { computed, onScopeDispose, reactive, ref } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { $parseInt } from '@/services/format/number'
import type { AdvanceProduct } from '@/types/presale/presale'

/** typing has ended when no key has come for so long, ms */
const PAUSE = 1000

export type Quantity = ReturnType<typeof useQuantity>

/** The bundles of one order. What is typed counts as it stands, and is put within the limits when typing has ended. */
export function useQuantity(limits: () => Pick<AdvanceProduct, 'minquantity' | 'maxquantity' | 'stock'>, changed?: () => unknown) {
  const text = ref<number | string>('')
  const count = computed(() => $parseInt(text.value))
  const least = () => $parseInt(limits().minquantity) || 1
  let timer: ReturnType<typeof setTimeout> | undefined

  function cap(): { most: number; message: string } {
    const [most, stock] = [$parseInt(limits().maxquantity), $parseInt(limits().stock)]
    return most > 0 && most < stock ? { most, message: '不能超过限购量' } : { most: stock, message: '库存不足' }
  }

  function endTyping(): void {
    clearTimeout(timer)
    timer = undefined
  }
  onScopeDispose(endTyping)

  function start(): void {
    endTyping()
    text.value = least()
  }

  /** Ends the typing, if there is any; tells whether there was. */
  function settle(): boolean {
    if (timer === undefined) return false
    endTyping()
    const { most, message } = cap()
    if (count.value < least()) {
      text.value = least()
      void $toast(`数量不能少于${least()}扎`)
    } else if (count.value <= most) text.value = count.value
    else {
      text.value = most
      void $toast(message)
    }
    return true
  }

  /** Whether the quantity can be ordered as it stands; one that cannot is corrected, and the user is told. */
  function check(): boolean {
    const typed = count.value
    settle()
    return typed === count.value
  }

  function settleSoon(isTyping = false): void {
    clearTimeout(timer)
    // in the field a number below the least is still on its way to another one
    timer = setTimeout(() => !(isTyping && count.value < least()) && settle() && changed?.(), PAUSE)
  }

  function type(typed: string): void {
    text.value = typed.replace(/\D/g, '')
    settleSoon(true)
  }

  function leave(): void {
    if (timer !== undefined) settleSoon()
  }

  function step(by: 1 | -1): void {
    const wasTyped = settle()
    const allowed = by > 0 ? count.value < cap().most : count.value > least()
    if (allowed) text.value = count.value + by
    else void $toast(by > 0 ? '超出库存或最大限量' : '不能再减少了')
    if (allowed || wasTyped) changed?.()
  }

  return reactive({ text, count, start, settle, check, type, leave, step })
}
