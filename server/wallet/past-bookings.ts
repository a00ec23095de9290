import { addMoney } from '../../src/services/format/money'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { DAY } from '../core/handlers'
import type { Booking } from './wallet-entry'

const ROUNDS = 12
const ROUND_DAYS = 14

/**
 * Half a year of a wallet's life, oldest first, up to yesterday: nobody takes one for his own first payment. It was spent
 * at the market's cash desks, so that no order has to be found for it. Each round spends what it put in: no balance falls
 * below 0.
 */
export function pastBookings({ id }: Account): Booking[] {
  return Array.from({ length: ROUNDS }, (_, round): Booking[] => {
    const price = (n: number) => addMoney(260 + (((id * 31 + round * 97 + n * 53) * 137) % 90_000) / 100)
    const refund = addMoney(price(0) / 12)
    const rest: Omit<Booking, 'at'>[] = [
      { title: '收银台付款 斗南花市', kind: 'pay', money: -price(0) },
      { title: '收银台退款 斗南花市', kind: 'refund', money: refund },
      { title: '收银台付款 花艺资材店', kind: 'pay', money: -addMoney(price(1) / 4) },
      round % 2 ? { title: '提现', kind: 'withdraw', money: -300 } : { title: '收银台付款 花艺资材店', kind: 'pay', money: -168 },
      { title: '收银台付款 斗南花市', kind: 'pay', money: -price(2) },
    ]
    const all = [{ title: '用户充值', kind: 'recharge' as const, money: -addMoney(...rest.map(({ money }) => money)) }, ...rest]
    const end = now() - DAY - (ROUNDS - 1 - round) * ROUND_DAYS * DAY
    return all.map((booking, index) => ({ ...booking, at: end - (all.length - 1 - index) ** 3 * 2_345_678 }))
  }).flat()
}
