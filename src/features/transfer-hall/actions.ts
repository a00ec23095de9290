/*
 * Carries out the buttons of a transfer order and holds the state that their dialogs share: the
 * order being bargained for, the order whose offers are open, and the tip after a grab. `run`
 * finds the action by name. Several actions share the course of `ask`, which goes from question to
 * request to report and then calls back to the host; a grab, an offer and an acceptance at a
 * higher price have courses of their own.
 */
import { reactive, shallowRef } from 'vue'
import { pageLink } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import type { Granted } from '@/services/api/send'
import { $hideToast, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { formatMoney, subtractMoney } from '@/services/format/money'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { RobItem, Side, TransOrder } from '@/types/transfer-hall/order'
import { GRABBED, OFFER_OPEN } from '@/types/transfer-hall/states'
import type { Action, Place } from './buttons'
import { GRAB, PUBLISH, statusOf, takesOffers } from './order'
import { transferPayment } from './payment'

interface Host {
  place: Place
  side: () => Side
  reload: () => Promise<unknown>
  /** the order has found its florist */
  agreed: () => unknown
  /** the publisher has taken it back */
  withdrawn: () => unknown
}

const REMINDER: Record<Place, [question: string, report: string]> = {
  hall: ['您需要提醒卖家收货吗', '提醒卖家收货成功'],
  detail: ['您需要提醒收货吗？', '提醒收货成功'],
}

/** What the buttons of a transfer order do, in the hall and on its own page. */
export function useTransferActions({ place, side, reload, agreed, withdrawn }: Host) {
  const page = usePageActions()
  const { $call, $goto, $query, $send, $startPay } = page
  /** the order for which the keyboard is open */
  const bargaining = shallowRef<TransOrder>()
  const showTips = shallowRef(false)
  /** the order whose offers are listed */
  const showRobId = shallowRef<number>()

  /** Asks, sends, says so and shows the new state. */
  async function ask(question: string, send: () => Promise<Granted<unknown> | null>, report: string, after: () => unknown = reload) {
    // A denied question and a reply without data both end here, with no report and no reload, so
    // the host keeps its present state.
    if (!(await $query(question)) || !(await send())?.data) return
    void $toast(report)
    await after()
  }

  // Looks the order up again after a grab without a granted reply. It counts as his only if it is
  // marked as his and its status is that of a grabbed order; an order that cannot be read counts
  // as not grabbed.
  async function isGrabbed(id: number): Promise<boolean> {
    const order = (await askQuietly(page, 'florist/getFloristTransOrderDetail', { id, order_type: GRAB }))?.data
    return !!order && Number(order.is_my_roborder) === 1 && statusOf(order) === GRABBED
  }

  // The first accepted item stands for the user's own offer; an empty list gives undefined.
  const ownOffer = (order: TransOrder) => asList(order.accepted_robitem)[0]?.id
  const replyCancel = ({ id }: TransOrder, reply: '同意' | '拒绝') =>
    ask(`您确定需要${reply}取消订单吗？`, () => $send('florist/replyCancelRequest', { id, order_type: side(), reply }), `${reply}成功`)
  const release = (id: number, repub?: 1) => $goto(pageLink('/pages/transferorder/release', { order_type: GRAB, id, repub }))

  const actions: Record<Action, (order: TransOrder) => unknown> = {
    bargain: (order) => (bargaining.value = order),
    // A second tap on the same order closes its offers, while a tap on another order moves the
    // list there.
    showOffers: ({ id }) => (showRobId.value = showRobId.value === id ? undefined : id),
    // The grabbing side reaches the number on the order, the publishing side that of the robber.
    call: (order) => $call(side() === GRAB ? order.orderphone : order.robber_phone),
    askCancel: ({ id }) => $goto(pageLink('/pages/transferorder/orderCancel', { order_type: side(), id })),
    deliver: ({ id }) => $goto(pageLink('/pages/transferorder/deliver', { id })),
    republish: ({ id }) => release(id, 1),
    refuseCancel: (order) => replyCancel(order, '拒绝'),
    agreeCancel: (order) => replyCancel(order, '同意'),
    async grab({ id }) {
      if (!(await $query('您确定需要抢单吗'))) return
      const isGranted = (await $send('florist/saveFloristRobItem', { id }))?.data
      // without a reply it may be his all the same, and then the next tap is refused
      if (!isGranted && !(await isGrabbed(id))) return
      // no word of a failure lies over the success
      $hideToast()
      // The host hears nothing yet: `agreed` is called when the tip is closed, by `closeTips`.
      showTips.value = true
    },
    async edit(order) {
      // The question is put only if offers exist that editing would void; any other order goes
      // straight to the form.
      const voidsOffers = takesOffers(order) && asList(order.robitem).length
      if (!voidsOffers || (await $query('进行编辑后已有的还价信息会失效，是否确认进行编辑'))) void release(order.id)
    },
    deleteOffer: (order) =>
      ask(
        '删除还价后，抢单大厅的订单还价信息将会被清除，是否确认删除',
        () => $send('florist/deleteBarginItem', { bargin_id: ownOffer(order) }),
        '删除还价成功',
      ),
    revokeCancel: (order) =>
      ask(
        '确定需要撤回正在申请取消的订单吗',
        () => $send('florist/revokeCancel', { trans_id: order.id, bargin_id: ownOffer(order) }),
        '申请取消成功',
      ),
    // Passes `withdrawn` in place of the default reload, so the host decides where to go once the
    // order is gone.
    withdraw: ({ id }) =>
      ask(
        '取消订单后，发单大厅的订单将会失效，是否确认撤销',
        () => $send('florist/cancleTransOrder', { id, order_type: PUBLISH }),
        '取消订单成功',
        withdrawn,
      ),
    receive({ id }) {
      // One request with two meanings, told apart by `order_type`: the grabbing side reminds, in
      // the words of the place, and the publisher confirms the receipt.
      const [question, report] = side() === GRAB ? REMINDER[place] : ['您确定已收到货？', '确认收货成功']
      return ask(question, () => $send('florist/receiveGoods', { id, order_type: side() }), report)
    },
  }

  const sendOffer = oneAtATime(async (text: string) => {
    // The order is read once before the request, so the offer stays with it even if `bargaining`
    // changes meanwhile.
    const [order, price] = [bargaining.value, Number(text)]
    if (!order) return
    // An empty text, "0." and a text that is no number all stop here, with the keyboard still open
    // for another try.
    if (!price) return void $toast('您还未出价')
    if (!(await $send('florist/saveFloristRobItem', { id: order.id, price }))?.data) return
    // Cleared only after a granted offer; a refused one leaves the order and its keyboard in
    // place.
    bargaining.value = undefined
    if (place === 'detail') void $toast('还价成功')
    await reload()
  })

  const acceptOffer = oneAtATime(async (order: TransOrder, offer: RobItem) => {
    if (Number(offer.status) !== OFFER_OPEN) return
    const question = '接受此还价后，订单将由此还价商家负责，确定接受吗'
    const ids = { trans_id: order.id, bargin_id: offer.id }
    // With a payment of 100, an offer of 120 gives 20, which is paid below before the offer is
    // accepted; an offer of 90 gives -10 and needs no payment.
    const difference = subtractMoney(offer.price, order.payment)
    if (difference <= 0) return ask(question, () => $send('florist/acceptBarginItem', ids), '接受还价成功，差价将退回您的账户', agreed)
    if (!(await $query(question))) return
    const diff_price = formatMoney(difference)
    // The server confirms the offer and the difference before any payment starts; a reply without
    // an id ends the acceptance.
    if (!(await $send('florist/checkAccept', { ...ids, diff_price }))?.data?.id) return
    if (!(await $startPay(transferPayment(diff_price, { ...ids, accept_item: 1 })))) return
    void $toast('接受还价成功')
    await agreed()
  })

  function closeTips(): void {
    showTips.value = false
    void agreed()
  }

  // The action's result is returned, so a run lasts until an asynchronous action has ended.
  const run = oneAtATime(async (action: Action, order: TransOrder) => actions[action](order))
  return reactive({ bargaining, showTips, showRobId, run, sendOffer, acceptOffer, closeTips })
}

export type TransferActions = ReturnType<typeof useTransferActions>
