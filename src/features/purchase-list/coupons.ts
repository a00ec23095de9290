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
  /** by supplier: the amount for which the coupon was chosen */
  const amounts = new Map<number, number>()
  /** the supplier whose coupons are offered */
  const offering = ref<CartSupplier>()
  const money = computed(() => addMoney(...Object.values(chosen.value).map(({ promotionvalue }) => promotionvalue)))
  /** what the ticked goods cost less the coupons */
  const payable = computed(() => subtractMoney(totals.value.totalPrice, money.value))

  function amountOf(group: CartGroup): number | undefined {
    const lines = chosenOf(selection.value, group)?.lines
    const sums = group.items.filter(({ id }) => lines?.includes(id)).map((line) => multiplyMoney(line.price, bundlesOf(line)))
    return lines && addMoney(...sums)
  }

  function offer(group: CartGroup): void {
    const shopmoney = amountOf(group)
    if (shopmoney === undefined) return void $toast('请先选择商品')
    amounts.set(group.supplier.id, shopmoney)
    offering.value = { ...group.supplier, shopmoney }
  }

  function choose(supplierId: number, coupon?: UserCoupon): void {
    offering.value = undefined
    drop(supplierId)
    if (coupon?.id) chosen.value[supplierId] = coupon
  }

  const drop = (supplierId: number) => void delete chosen.value[supplierId]
  /** The list was loaded again: a coupon stays with goods that still cost the same. */
  function dropOutdated(groups: CartGroup[]): void {
    const isSame = (id: string) =>
      groups.some((group) => String(group.supplier.id) === id && amountOf(group) === amounts.get(group.supplier.id))
    chosen.value = Object.fromEntries(Object.entries(chosen.value).filter(([id]) => isSame(id)))
  }

  const dropAll = () => void (chosen.value = {})
  const close = () => void (offering.value = undefined)

  return { chosen, offering, money, payable, offer, choose, drop, dropAll, dropOutdated, close }
}
