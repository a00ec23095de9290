import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import { ORDER_STATUS } from '../../src/types/orders/order'
import type { StoredBigOrder, StoredOrder } from './stored-order'

export const BUNDLES_IN_CARTON = 20

/** Packed, weighed and handed to the carrier. */
export function send(big: StoredBigOrder): void {
  const boxes = Math.ceil(big.bigorderquantity / BUNDLES_IN_CARTON)
  // of past orders only "快递" is known
  const { logisticsmsg: carrier = '快递' } = big
  const isOwnCar = carrier === '快递' ? big.id % 2 === 0 : carrier !== '顺丰冷运'
  for (const order of big.orders.filter(({ status }) => status !== ORDER_STATUS.cancelled))
    Object.assign(order, { status: ORDER_STATUS.sent, status_text: '待收货', xpackaged: true, sent: true, cancelable: false })
  Object.assign(big, {
    status: ORDER_STATUS.sent,
    weight: multiplyMoney(big.possibleweight, 1.04),
    piecenum: boxes,
    // accounts count their orders in steps of 10000, which a prime keeps on places of their own
    bigordermark: `A${(big.id % 37) + 1}`,
    seat_ratio: { seat: big.bigorderquantity, quantity: big.bigorderquantity },
    logisticsv2: isOwnCar
      ? { key: 'zuvwl', id: 1, logisticsname: carrier.replace('快递', '同城配送'), logisticnum: big.bigordernum }
      : { key: 'sf', id: 3, logisticsname: '顺丰冷运', logisticnum: `SF${1_400_000_000_000 + big.id}` },
    zuvdelivery: !isOwnCar ? null : { order: { id: big.id }, status_text: '配送中', contacts: '李师傅', telphone: '13888001234' },
  })
}

export function deliver(big: StoredBigOrder): void {
  big.xdelivered = true
  if (big.zuvdelivery) big.zuvdelivery.status_text = '已送达'
}

export function receive(order: StoredOrder): void {
  Object.assign(order, { status: ORDER_STATUS.finished, status_text: '已完成', received: true, commentable: true, cancelable: false })
}

export function cancel(order: StoredOrder): void {
  Object.assign(order, { status: ORDER_STATUS.cancelled, status_text: '已取消', reason: '买家取消，货款已退回余额', cancelable: false })
}

/** What comes back when a sub-order is cancelled: never more than was paid, and with the last one the fees too. */
export function refundFor(big: StoredBigOrder, order: StoredOrder): number {
  const cancelled = big.orders.filter(({ status }) => status === ORDER_STATUS.cancelled)
  const back = addMoney(...cancelled.map(({ finalprice }) => finalprice))
  const left = Math.max(0, subtractMoney(big.payment, big.usercounp_money, big.rebordermoney, back))
  return cancelled.length === big.orders.length - 1 ? left : Math.min(left, order.finalprice)
}

/** A big order ends with the last of its sub-orders. */
export function settle(big: StoredBigOrder): void {
  const open = big.orders.filter(({ status }) => status !== ORDER_STATUS.cancelled)
  if (!open.length) big.status = ORDER_STATUS.cancelled
  else if (open.every(({ status }) => status === ORDER_STATUS.finished)) {
    big.status = ORDER_STATUS.finished
    deliver(big)
    big.can_invoice = big.can_invoice?.yikai ? big.can_invoice : { can: true, yikai: false }
  }
}

export function finish(big: StoredBigOrder): void {
  send(big)
  big.orders.forEach(receive)
  settle(big)
}
