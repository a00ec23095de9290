import { computed, reactive, ref } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { $parseInt } from '@/services/format/number'
import type { PointsOrderDetail } from '@/types/points/points.api'

const TOO_MANY = '已经达到了最大购买量'

/** How many pieces are redeemed. What is typed counts as it stands, and is put within the limits when typing has ended. */
export function useQuantity(limits: () => Pick<PointsOrderDetail, 'minquantity' | 'maxquantity'> | null) {
  const least = () => $parseInt(limits()?.minquantity)
  const most = () => $parseInt(limits()?.maxquantity) || Infinity
  const given = ref<number | string>()
  const text = computed({ get: () => given.value ?? (least() || 1), set: (value) => (given.value = value) })
  const count = computed(() => $parseInt(text.value))

  const type = (typed: string) => (text.value = typed.replace(/\D/g, '').replace(/^0+/, ''))

  function settle(): void {
    text.value = Math.min(Math.max(count.value, least()), most()) || ''
  }

  function more(): void {
    if (count.value >= most()) void $toast(TOO_MANY)
    else text.value = count.value + 1
    settle()
  }

  function less(): void {
    if (count.value > 1) text.value = count.value - 1
    settle()
  }

  /** Whether the quantity can be ordered as it stands; one that cannot is corrected, and the user is told. */
  function check(): boolean {
    const typed = count.value
    settle()
    if (typed && typed === count.value) return true
    void $toast(typed > most() ? TOO_MANY : typed ? `${least()}件起兑` : '请输入兑换数量')
    return false
  }

  return reactive({ text, count, type, settle, more, less, check })
}
