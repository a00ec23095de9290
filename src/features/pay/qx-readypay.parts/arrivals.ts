import { isGone, onShow, parseAddress } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { useUserStore } from '@/store/user'
import { begunPayments, markPayments, mayStillCome, type BegunPayment } from '../begun'
import type { EarlierPayments } from './earlier'
import type { Questions } from './questions'
import type { PayRequests } from './waiting'

/**
 * Money that came while nobody waited for it: the tab was loaded anew under the bank's page, or the buyer was elsewhere.
 * The page where he began to pay tells him when it is next shown, and so does the one that lists what he has bought.
 * `onExpected`: some may come while he looks at it.
 */
export function useArrivals(
  request: PayRequests,
  { isAsking, tellOfPaid }: Questions,
  areOthers: EarlierPayments['areOthers'],
  onExpected: () => void,
) {
  const actions = usePageActions()
  const store = useUserStore()

  const isHere = ({ purchase, isTold, page, result }: BegunPayment) =>
    !purchase && !isTold && (page === request.address() || leadsHere(result))
  const leadsHere = (result?: string) => !!result && parseAddress(result).route === actions.page!.route
  const missed = () => (store.user.id ? begunPayments().filter(isHere) : [])

  const look = oneAtATime(async () => {
    const found = (await Promise.all(missed().map(request.look))).filter(({ paid }) => paid)
    if (isAsking()) return
    for (const { payment } of found) {
      if (request.current()) break
      const result = leadsHere(payment.result) ? undefined : payment.result
      const wantsToSee = await tellOfPaid(payment, !!result)
      // a step back leaves a message that has been read, too
      if (!isGone(actions)) markPayments([payment], { isTold: true })
      if (!wantsToSee || !result) continue
      request.forget([payment])
      return actions.$redirectTo(result)
    }
    // a page that asks for money by itself may have done so meanwhile
    const mine = request.current()
    if (mine)
      await areOthers(
        mine,
        found.filter(({ payment }) => payment.purpose === mine.purpose),
      )
  })

  onShow(() => {
    if (request.current()) return
    if (missed().some((payment) => mayStillCome(payment) && !payment.isCleared)) onExpected()
    void look()
  })

  return look
}
