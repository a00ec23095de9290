import { ref } from 'vue'
import { dropShip, storeDropShip } from '@/features/confirm/drop-ship'
import { dropShipBlock } from '@/features/confirm/remark'
import { $callapi } from '@/services/api/api'
import { $removeStorage } from '@/services/device/storage'
import { $doing, $done, $msg, $query, $toast } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import { $redirectTo } from '@/services/navigation/navigation'
import { $startPay } from '@/services/sheets/pay'
import { $loadUserInfo } from '@/services/user/user'
import { isDropShip } from '@/types/confirm/delivery'
import type { Confirmation } from './confirmation'
import { checkRequest, orderPayment, proxyOrderRequest, proxyPayment, type ReadyOrder } from './order-request'
import { CHECKED_PRODUCTS, reportOrder } from './report'

const CHECKING = '检测交易中，请稍后'

/** The two ways to place the order. Only one runs at a time, and never while the price is being worked out. */
export function useSubmit(order: Confirmation, isAgreed: () => boolean) {
  const isSubmitting = ref(false)

  const once = (submit: () => Promise<void>) => async () => {
    if (isSubmitting.value || order.isPricing) return
    isSubmitting.value = true
    await submit().finally(() => (isSubmitting.value = false))
  }

  /** Nothing, after a word to the buyer, when something is missing. */
  function readyOrder(noRule: string, duration?: number): ReadyOrder | undefined {
    const { data, address, chosen, sums, ids } = order
    if (!address) void $toast('请选择地址')
    else if (!chosen.rule) void $toast(noRule, duration)
    else if (data) return { data, address, rule: chosen.rule, chosen, sums, ids }
  }

  async function toPayorders(): Promise<void> {
    void $monitor({ content: '立即下单' })
    if (!isAgreed()) return void $toast('请先阅读并勾选售后理赔规定', 2000)
    const ready = readyOrder('请先选择物流方式再提交,若没物流方式选择，请找客服确认所在城市是否有快递可以到达', 3500)
    if (!ready) return
    let block = ''
    if (isDropShip(ready.rule)) {
      storeDropShip()
      const made = dropShipBlock(dropShip)
      if ('error' in made) return void $msg(made.error)
      block = made.block
    }
    const payment = orderPayment(ready, block)

    $doing(CHECKING)
    const checked = await $callapi('mall/checkConfirmCart', checkRequest(ready))
    $done()
    if (!checked?.data || checked.code || !(await $startPay(payment))) return

    void $loadUserInfo()
    await $toast('购买成功')
    // before the page goes, which forgets the checked products
    reportOrder(order)
    $removeStorage(CHECKED_PRODUCTS)
    $redirectTo('/pages/me/order/biglist')
  }

  async function toMakeorders(): Promise<void> {
    void $monitor({ content: '代客下单' })
    const ready = readyOrder('请确认所在城市是否有快递可以到达')
    if (!ready || !(await $query('确定产生代客下单入口吗', '温馨提示'))) return
    $doing(CHECKING)
    const made = await $callapi('mall/doMakeOrder', proxyOrderRequest(ready))
    $done()
    if (made?.data && !made.code) await $startPay(proxyPayment(ready, made.data))
  }

  return { isSubmitting, toPayorders: once(toPayorders), toMakeorders: once(toMakeorders) }
}
