import { computed, reactive, ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $parseInt } from '@/services/format/number'
import { useRowEdits } from '@/services/loaders'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { UserCoupon } from '@/types/coupons/coupon'

/** A held coupon with what the user chooses to give of it; the quantity is a text while it is typed. */
export type Giftable = UserCoupon & { _selected?: boolean; quantity?: number | string }

/** of a packet from which each person takes one */
const MOST_SINGLY = 20

const heldOf = (coupon: Giftable) => $parseInt(coupon.uccount) || 1

export function settle(coupon: Giftable): void {
  coupon.quantity = Math.min(Math.max($parseInt(coupon.quantity), 1), heldOf(coupon))
}

export const areSelected = (coupons: Giftable[]): boolean => coupons.length > 0 && coupons.every(({ _selected }) => _selected)

/** Selects all of these coupons, or none where all are selected. */
export function toggleSelected(coupons: Giftable[]): void {
  const selected = !areSelected(coupons)
  for (const coupon of coupons) {
    settle(coupon)
    coupon._selected = selected
  }
}

export function calc(coupon: Giftable, by: 1 | -1): void {
  settle(coupon)
  const wanted = Number(coupon.quantity) + by
  if (wanted > heldOf(coupon)) void $toast('数量不足')
  else if (wanted < 1) coupon._selected = false
  else coupon.quantity = wanted
}

/** Choosing coupons among the listed ones, and making a packet of them; `given` shows what is left. */
export function useGift(allcoupon: () => Giftable[], given: () => unknown) {
  const { $query, $send, $share } = usePageActions()
  const showSelect = ref(false)
  const choice = useRowEdits<Giftable>('_selected', 'quantity')
  const selections = computed(() => allcoupon().filter(({ _selected }) => _selected))
  const selectionQuantity = computed(() => selections.value.reduce((sum, { quantity }) => sum + $parseInt(quantity), 0))

  function cancelSelect(): void {
    showSelect.value = false
    for (const coupon of allcoupon()) coupon._selected = false
    choice.forget()
  }

  const sendCoupon = oneAtATime(async (all: boolean) => {
    selections.value.forEach(settle)
    if (!selections.value.length) return void $toast('请先选中需要赠送的优惠券')
    if (!all && selectionQuantity.value > MOST_SINGLY) return void $toast('一次性赠券不能超过20张，请减少数量')
    const items = selections.value.map(({ id, quantity }) => ({ cid: id, count: Number(quantity) }))
    if (!(await $query(`确定要赠送${selectionQuantity.value}张优惠券吗？`))) return
    const share = (await $send('user/makeCouponPacketV2', { items, all }))?.data?.share
    if (!share) return
    cancelSelect()
    void given()
    $share(share)
  })

  /** Coupons that are loaded again stay chosen. */
  function take(fresh: Giftable[]): void {
    choice.take(fresh)
    fresh.filter(({ _selected }) => _selected).forEach(settle)
  }

  return reactive({ showSelect, selections, selectionQuantity, cancelSelect, sendCoupon, take })
}
