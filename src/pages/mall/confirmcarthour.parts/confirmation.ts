/*
 * Carries an hour-delivery order from loading to payment. The loader asks for the cart with the
 * chosen `addressid`, and its answer is copied into the reactive `order`, from which both the
 * total and the payment form are worked out. The address on show comes from that answer, while
 * `addressid` is only what the next request asks with, so choosing an address takes effect by
 * loading again. `submit` checks the choices first and then hands the form to the payment.
 */
import { computed, reactive, ref } from 'vue'
import { chooseAddress } from '@/features/confirm/choose'
import { checkAndPay, CHECKING, NO_ADDRESS, NO_RULE, ORDER_LIST, useSubmitting } from '@/features/confirm/paying'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { refreshAfterActs } from '@/services/changes/changes'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import { useUserStore } from '@/store/user'
import { hourPayment, totalOf, type HourOrder } from './hour-order'

/** An hour-delivery order while it is confirmed. Another address leaves the way of delivery to be chosen again. */
export function useHourConfirmation() {
  const actions = usePageActions()
  const { $callapi, $redirectTo } = actions
  const { cids: cartids, whid, scpids, itemtype } = usePage().options
  const store = useUserStore()
  const order = reactive<HourOrder>({ mall: {}, shop: [], rule: null })
  const remark = ref('')
  let addressid: number | undefined

  const answers = $Loader({
    apiname: 'mall/getHourConfirmCart',
    param: () => ({ cartids, whid, scpids, itemtype, addressid }),
    stays: true,
    loaded(reply) {
      const { mall, shop } = reply?.data ?? {}
      if (mall) order.mall = mall
      if (shop) order.shop = asList(shop.items)
      // The rule is looked up again by id among the fresh rules, so its fee is the current one. A
      // rule that is no longer offered becomes null.
      order.rule = asList(order.mall.advanceruledata?.rules).find(({ id }) => id === order.rule?.id) ?? null
    },
  })
  void answers.load()
  refreshAfterActs(['mall/getHourConfirmCart'], async () => {
    // another address may have had no answer
    addressid = address.value?.id
    await answers.load()
    // nobody can pay the old price
    if (answers.error) answers.reset()
  })

  // The mall's address goes first, the shop's stands in for it. A record without an id counts as
  // no address.
  const address = computed(() => [answers.data?.mall?.address, answers.data?.shop?.address].find((each) => each?.id))

  async function selectAddress(): Promise<void> {
    const next = await chooseAddress(actions, address.value)
    if (!next) return
    addressid = next.id
    // Cleared before the load, since `loaded` would otherwise find the old id again if the new
    // address offers the same rule.
    order.rule = null
    await answers.load()
  }

  async function submit(): Promise<void> {
    const { mall, shop, rule } = order
    if (!address.value) return void $toast(NO_ADDRESS)
    if (!mall.hoursable) return void $toast('当前地址超出卖家配送范围')
    if (mall.cartids && !rule) return void $msg(NO_RULE)
    // 0 is a valid way of logistics, so a plain falsy check would refuse it.
    if (shop.some(({ logistics }) => !logistics && logistics !== 0)) return void $toast('请选择资材物流方式')
    if (!mall.cartids && !shop.length) return

    const payment = hourPayment(order, {
      address: address.value,
      remark: remark.value,
      scpids,
      userlockshopids: store.user.userlockshopids,
    })
    const request = { addressid: address.value.id, whid: mall.warehouse?.id, cartids: String(mall.cartids) }
    const isPaid = await checkAndPay(
      actions,
      async () => {
        // Supplies alone are not checked: the empty object has no code and passes. No reply, or
        // one with a code, gives no payment.
        const checked = mall.cartids ? await $callapi('mall/checkConfirmCart', request) : {}
        return checked && !checked.code ? payment : undefined
      },
      CHECKING,
    )
    if (!isPaid) return
    void $toast('购买成功')
    $redirectTo(ORDER_LIST)
  }

  const { isSubmitting, once } = useSubmitting(() => answers.loading)
  return { order, answers, address, remark, total: computed(() => totalOf(order)), selectAddress, isSubmitting, submit: once(submit) }
}
