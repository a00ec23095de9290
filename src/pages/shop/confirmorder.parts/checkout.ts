/*
 * Carries a purchase from the chosen cart lines to payment, with one group for each store. Each
 * load puts the buyer's earlier choices onto the fresh groups, drops coupons that are no longer
 * reached and asks for every store's freight, from which `total` follows. `submit` goes ahead only
 * when no load or freight is open, creates the orders, marks the query as ordered and ends at the
 * order list. Two flags hold back reloads: `selectIn` while an address is chosen, `isSubmitting`
 * once the orders are being made.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { chooseAddress } from '@/features/confirm/choose'
import { ORDER_LIST, ordersPayment } from '@/features/supplies/pay'
import { loadWhenShown } from '@/features/supplies/when-shown'
import { onLoad, usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { $hideToast, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { useUserStore } from '@/store/user'
import type { ReceivingAddress } from '@/types/places/address'
import type { ChosenShopCoupon, ShopCartGroup } from '@/types/supplies/cart.api'
import { cartidsOf, couponsIn, dropUnreached, supdataOf, totalsOf, withChoices, type StoreOrder } from './totals'

/** Turns lines of the supplies cart into one order for each store. */
export function useCheckout() {
  const actions = usePageActions()
  const { $back, $busy, $callapi, $redirectTo, $send, $setQuery, $startPay } = actions
  const page = usePage()
  const store = useUserStore()
  const address = shallowRef<ReceivingAddress>()
  const groups = ref<StoreOrder[]>([])
  const supCoupons = reactive(couponsIn(page.options.coupons))
  const showSupCoupon = shallowRef<{ id: number; showname?: string; shopmoney: number }>()
  const total = computed(() => totalsOf(groups.value, supCoupons))
  /** the newest question for each store's freight, until it is answered */
  const freights = new Map<StoreOrder, Promise<void>>()
  // Stays null until the buyer has picked an address here.
  let addressId: number | null = null
  let selectIn = false
  let isSubmitting = !!page.options.ordered

  const loader = $Loader({
    apiname: 'shop/getConfirmCart',
    param: () => ({ cartids: page.options.cartids ?? '', addressid: addressId }),
    loaded(reply) {
      if (!reply?.data) return
      if (reply.data.address) address.value = reply.data.address
      // The old groups are read for their choices before this assignment replaces them.
      groups.value = asList(reply.data.items).map((group) => withChoices(group, groups.value))
      dropUnreached(supCoupons, groups.value)
      // Answers still on their way belong to the replaced groups; with their entries gone,
      // `askFreight` ignores them.
      freights.clear()
      groups.value.forEach(askFreight)
    },
    onError(refusal) {
      // a visitor is on the way to the sign-in, and comes back here; a gap in the network takes no choices away
      if (store.user.id && page.shown && (refusal || !groups.value.length)) $back()
    },
  })

  /** Once the order is on its way its lines have left the cart, and could not be loaded again. */
  const loadData = async () => void (isSubmitting || (await loader.load()))

  // loaded anew while its pay sheet was open
  onLoad(({ ordered }) => ordered && $redirectTo(ORDER_LIST))

  loadWhenShown(() => {
    // Coming back from the choice of an address shows the page again; that one showing is skipped,
    // as `selectAddress` loads by itself.
    if (!selectIn) void loadData()
    selectIn = false
  })

  // The group must be the object out of `groups`, because it is the key in `freights` and its
  // reactive fields take the answer.
  function askFreight(group: StoreOrder): void {
    const request = { cartids: cartidsOf(group), ltypeid: group.logistics, areanames_text: address.value?.areanames }
    const asked: Promise<void> = $busy(() => $callapi('shop/computerLogisticsCost', request)).then((reply) => {
      // If the buyer goes from type 1 to type 2 before the first answer, the map holds the second
      // question, and the late price of type 1 is dropped.
      if (freights.get(group) !== asked) return
      freights.delete(group)
      // After a failure the former `transfee` stays in place, and this flag makes `submit` ask
      // again.
      group.isFreightUnknown = !reply || !!reply.code
      if (reply?.data) group.transfee = reply.data.lfee
    })
    freights.set(group, asked)
  }

  function selectLogistics(lid: number | '', group: StoreOrder): void {
    if (lid === '') return
    // Must come before `askFreight`, which reads the type from the group.
    group.logistics = lid
    askFreight(group)
  }

  const selectAddress = oneAtATime(async () => {
    selectIn = true
    const choice = await chooseAddress(actions, address.value)
    if (!choice) return
    addressId = choice.id ?? null
    // A choice without an id empties the address, which the load may fill again from its reply.
    if (!choice.id) address.value = undefined
    await loadData()
  })

  function selectCoupon({ shopseller: { id, showname }, sumprice }: StoreOrder): void {
    showSupCoupon.value = { id, showname, shopmoney: sumprice }
  }

  function submitCoupon(storeId: number, coupon: ChosenShopCoupon): void {
    showSupCoupon.value = undefined
    if (coupon.id) supCoupons[storeId] = coupon
    else delete supCoupons[storeId]
  }

  async function hasLeftCart(): Promise<boolean> {
    const cart = (await $busy(() => askQuietly(actions, 'shop/getShopcart', {})))?.data
    const left = asList<ShopCartGroup>(cart?.cartgroups).flatMap(({ items }) => asList(items).map(({ id }) => id))
    return !!cart && !groups.value.flatMap(({ items }) => asList(items)).some(({ id }) => left.includes(id))
  }

  const submit = oneAtATime(async () => {
    // the overlay stands, and the sum is not yet the one to pay
    if (loader.loading || freights.size) return
    if (!groups.value.length || groups.value.some(({ logistics }) => logistics === '')) return void $toast('请选择物流方式')
    if (!address.value?.receiver) return void $toast('您还未选择地址')
    const unpriced = groups.value.filter(({ isFreightUnknown }) => isFreightUnknown)
    // Missing prices are asked for once more, but this attempt ends all the same, so that the
    // buyer sees the new sum before paying it.
    unpriced.forEach(askFreight)
    if (unpriced.length) return void $toast('运费加载失败，请核对后再提交', 2000)
    // Set before the request, as the page may be shown again while it runs and would then load
    // lines that are already gone.
    isSubmitting = true
    const supdata = supdataOf(groups.value, address.value, supCoupons)
    const made = (await $send('shop/createOrderByShopCarts', { supdata, address_id: address.value.id }))?.data
    // An answer without data is no proof of failure. If the lines are still in the cart nothing
    // was ordered, and the buyer may try again.
    if (!made) {
      // without a reply the orders may stand all the same, and are paid from their list
      if (!(await hasLeftCart())) return void (isSubmitting = false)
      $hideToast()
      return $redirectTo(ORDER_LIST)
    }
    // Comes before the payment, so that a page loaded anew during it finds the mark and goes to
    // the order list.
    $setQuery({ ordered: 1 })
    await $startPay(ordersPayment(made))
    $redirectTo(ORDER_LIST)
  })

  return reactive({
    loader,
    address,
    groups,
    supCoupons,
    showSupCoupon,
    total,
    loadData,
    selectLogistics,
    selectAddress,
    selectCoupon,
    submitCoupon,
    submit,
  })
}
