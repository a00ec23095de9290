/*
 * Lists a user's deposits by tag and marks one as paid when its payment arrives. Both work on the
 * same list per user, so a deposit that has been paid moves to the active tag.
 */
import { addMoney } from '../../src/services/format/money'
import type { DepositOrder } from '../../src/types/wallet/wallet.api'
import { userSlice } from '../core/devices'
import { daysAgo, handle, paged, Refusal, signedIn } from '../core/handlers'
import { onPaid } from '../pay/pay-orders'

const [UNPAID, IN_FORCE, RETURNED] = [0, 1, 1000]
const STATUS_OF_TAG: Record<string, number> = { active: IN_FORCE, refund: RETURNED }

const deposits = userSlice(({ id, user }): DepositOrder[] => {
  // The number n sets both id and age: 1, 2 and 3 were created 1, 41 and 81 days ago, a day before
  // the payments given below.
  const deposit = (n: number, title: string, finalprice: number, more: Pick<DepositOrder, 'status' | 'paymented' | 'retreated'>) => ({
    id: id * 100 + n,
    title,
    finalprice,
    created: daysAgo(n * 40 - 39),
    ...more,
    logs: `${title}在合作期间有效。结束合作、物品归还且无未结订单时，三个工作日内退回钱包。`,
  })
  // A user without money in the wallet starts with no deposits.
  if (!user.money) return []
  return [
    deposit(1, '冷链周转箱押金', 200, { status: UNPAID }),
    deposit(2, '月结采购保证金', 2000, { status: IN_FORCE, paymented: daysAgo(40) }),
    deposit(3, '保鲜桶押金', 150, { status: RETURNED, paymented: daysAgo(80), retreated: daysAgo(12) }),
  ]
})

handle({
  'user/getDepositOrder': (request, context) => {
    // A tag without a status gives undefined, which lists all, including the unpaid ones that no
    // tag selects.
    const wanted = STATUS_OF_TAG[request.tag ?? '']
    const all = deposits(context.device, signedIn(context))
    return paged(
      all.filter(({ status }) => wanted === undefined || status === wanted),
      request,
    )
  },
})

onPaid('depositorder', ({ device }, { account, data, money, fromWallet }) => {
  const deposit = deposits(device, account).find(({ id }) => id === Number(data?.oid))
  // Also refuses a deposit that was not found, and a second payment for the same one.
  if (deposit?.status !== UNPAID) throw new Refusal('押金单不存在或已付款')
  // The wallet's share and the rest must cover the price exactly; there is no part payment.
  if (addMoney(money, fromWallet) !== deposit.finalprice) throw new Refusal('金额不正确')
  Object.assign(deposit, { status: IN_FORCE, paymented: daysAgo(0) })
})
