/*
 * Runs an order from the tap to the end of its payment, in one of two ways. Both first need a
 * complete order from readyOrder and stop quietly when a step gives nothing, which leaves the
 * buyer on the page with the checked products still stored. Those are removed only after payment,
 * right before the page is left. The two ways share one busy flag, so neither can start while the
 * other runs.
 */
import { tellOfLines } from '@/features/product/listed-quantity'
import { usePageActions } from '@/services/actions/page-actions'
import { $removeStorage } from '@/services/device/storage'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import { isDropShip } from '@/types/confirm/delivery'
import { CHECKED_PRODUCTS } from './checked-products'
import type { Confirmation } from './confirmation'
import { dropShip, storeDropShip } from './drop-ship'
import { checkRequest, orderPayment, proxyOrderRequest, proxyPayment, stationProxyRequest, type ReadyOrder } from './order-request'
import { checkAndPay, CHECKING, NO_ADDRESS, NO_RULE, ORDER_LIST, useSubmitting } from './paying'
import { dropShipBlock } from './remark'
import { reportOrder } from './report'

/** The two ways to place the order: the buyer pays, or staff have a customer pay. */
export function useSubmit(order: Confirmation) {
  const actions = usePageActions()
  const { $back, $callapi, $query, $redirectTo, $send, $startPay } = actions
  // Passed as a function so that each tap reads the current state, not the one at setup.
  const { isSubmitting, once } = useSubmitting(() => order.isPricing)

  /** Nothing, after a word to the buyer, when something is missing. */
  function readyOrder(noRule: string, duration?: number): ReadyOrder | undefined {
    // Tells of one gap at a time, the address before the rule; missing data alone gives undefined
    // without a word.
    const { channel, data, address, chosen, sums, ids } = order
    if (!address) void $toast(NO_ADDRESS)
    else if (!chosen.rule) void $toast(noRule, duration)
    else if (data) return { channel, data, address, rule: chosen.rule, chosen, sums, ids }
  }

  async function toPayorders(): Promise<void> {
    void $monitor({ content: '立即下单' })
    if (!order.chosen.isChecked) return void $toast('请先阅读并勾选售后理赔规定', 2000)
    const ready = readyOrder(NO_RULE, 3500)
    if (!ready) return
    let block = ''
    if (isDropShip(ready.rule)) {
      // Stored before the check, so what was typed is kept for next time even when something is
      // still missing.
      storeDropShip()
      const made = dropShipBlock(dropShip)
      if ('error' in made) return void $msg(made.error)
      block = made.block
    }
    // Built before the server's check, so what is paid is the order as it stood when the buyer
    // tapped.
    const payment = orderPayment(ready, block)
    const isPaid = await checkAndPay(
      actions,
      async () => {
        // The answer's data only decides whether to go on; its content does not enter the payment.
        const checked = await $callapi(order.channel.check, checkRequest(ready))
        return checked?.data ? payment : undefined
      },
      CHECKING,
    )
    if (!isPaid) return

    void $toast('购买成功')
    // before the page goes, which forgets the checked products
    reportOrder(order)
    $removeStorage(CHECKED_PRODUCTS)
    $redirectTo(ORDER_LIST)
  }

  async function toMakeorders(): Promise<void> {
    void $monitor({ content: '代客下单' })
    const ready = readyOrder('请确认所在城市是否有快递可以到达')
    if (!ready || !(await $query('确定产生代客下单入口吗', '温馨提示'))) return
    const made = order.channel.isStation
      ? await $send('mall/doMakeOrderPfm', stationProxyRequest(ready), { busy: CHECKING })
      : await $send('mall/doMakeOrder', proxyOrderRequest(ready), { busy: CHECKING })
    // The lines are reported once the proxy order exists, before anybody pays: cart ids "12,15"
    // become [12, 15]. A payment that is broken off does not undo this.
    if (!made?.data) return
    // what staff pick from now on is the next customer's
    tellOfLines(String(ready.data.cartids).split(',').map(Number))
    if (!(await $startPay(proxyPayment(ready, made.data)))) return
    $removeStorage(CHECKED_PRODUCTS)
    $back()
  }

  return { isSubmitting, toPayorders: once(toPayorders), toMakeorders: once(toMakeorders) }
}
