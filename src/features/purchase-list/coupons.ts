import { computed, ref, type Ref } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { addMoney, multiplyMoney, subtractMoney } from '@/services/format/money'
import type { UserCoupon } from '@/types/coupons/coupon'
import type { CartGroup, CartSupplier } from '@/types/purchase-list/cart'
import { chosenOf, type Selection } from './selection'
import { bundlesOf, type Totals } from './totals'

/** One coupon of the buyer for each supplier. It was chosen for an amount, and goes when that changes. */
export function useCoupons(selection: Ref<Selection>, totals: Ref<Totals>) {
  const chosen = ref<Record<number, UserCoupon>>({})
  /** the supplier whose coupons are offered */
  const offering = ref<CartSupplier>()
  const money = computed(() => addMoney(...Object.values(chosen.value).map(({ promotionvalue }) => promotionvalue)))
  /** what the ticked goods cost less the coupons */
  const payable = computed(() => subtractMoney(totals.value.totalPrice, money.value))

  function offer(group: CartGroup): void {
    const lines = chosenOf(selection.value, group)?.lines
    if (!lines) return void $toast('请先选择商品')
    const sums = group.items.filter(({ id }) => lines.includes(id)).map((line) => multiplyMoney(line.price, bundlesOf(line)))
    offering.value = { ...group.supplier, shopmoney: addMoney(...sums) }
  }

  function choose(supplierId: number, coupon?: UserCoupon): void {
    offering.value = undefined
    drop(supplierId)
    if (coupon?.id) chosen.value[supplierId] = coupon
  }

  const drop = (supplierId: number) => void delete chosen.value[supplierId]
  const dropAll = () => void (chosen.value = {})
  const close = () => void (offering.value = undefined)

  return { chosen, offering, money, payable, offer, choose, drop, dropAll, close }
}
