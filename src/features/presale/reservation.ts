import { computed, reactive, ref, shallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { addMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { PresellDate, PresellProduct } from '@/types/presale/presale'
import { presellSums, priceOn } from './amounts'
import { useQuantity } from './quantity'

/** What is being reserved of a pre-sale product: a date, the bundles, and the transport fee that the server asks for them. */
export function useReservation() {
  const { $busy, $callapi } = usePageActions()
  const product = shallowRef<PresellProduct>()
  const chosen = shallowRef<PresellDate>()
  const transfee = ref(0)
  const quantity = useQuantity(() => ({ ...product.value, stock: chosen.value?.stock }), refreshFee)
  const sums = computed(() =>
    presellSums(chosen.value ? priceOn(chosen.value, product.value!) : 0, quantity.count, product.value?.buyerrate, transfee.value),
  )
  /** the bundles that the fee is for */
  let feeFor = 0
  let newest = 0

  function begin(fetched: PresellProduct): void {
    newest++
    product.value = fetched
    chosen.value = undefined
    quantity.start()
  }

  /** Takes the fee for so many bundles of a date, unless the question failed or a later one has been asked. */
  async function askFee({ date, level }: PresellDate, bundles: number, fallback: number): Promise<boolean> {
    const turn = ++newest
    const reply = await $callapi('presell/getPresellOrderTransfee', { pspid: product.value!.id, quantity: bundles, date, level })
    if (turn !== newest || !reply || reply.code) return false
    transfee.value = addMoney(reply.data ?? fallback)
    feeFor = bundles
    return true
  }

  async function selectDateset(day: PresellDate): Promise<void> {
    if (day === chosen.value) return
    quantity.settle()
    const answered = await $busy(() => askFee(day, $parseInt(product.value!.minquantity) || 1, 0))
    if (!answered) return
    chosen.value = day
    quantity.start()
  }

  /** Without the busy overlay: the stepper stays in use. */
  async function refreshFee(): Promise<boolean> {
    return !!chosen.value && quantity.count > 0 && askFee(chosen.value, quantity.count, transfee.value)
  }

  /** Ends the typing and sees to it that the fee is that of the quantity; false where that was corrected, or the fee could not be had. */
  async function settle(): Promise<boolean> {
    if (!quantity.check()) {
      void refreshFee()
      return false
    }
    if (feeFor === quantity.count) {
      // an answer that is still on its way is for another quantity
      newest++
      return true
    }
    const answered = await $busy(refreshFee)
    return answered && feeFor === quantity.count
  }

  return reactive({ product, chosen, transfee, quantity, sums, begin, selectDateset, settle })
}
