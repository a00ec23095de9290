import { pageLink, parseAddress } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { useUserStore } from '@/store/user'
import { begunPayments, markPayments, mayStillCome, type BegunPayment } from '../begun'
import type { EarlierPayments } from './earlier'
import type { Questions } from './questions'
import type { PayRequests } from './waiting'

/**
 * Money that came while nobody waited for it: the tab was loaded anew under the bank's page, or the buyer was elsewhere.
 * The page where he began to pay tells him when it is set up again, and so does the one that lists what he has bought.
 */
export function useArrivals(request: PayRequests, { isAsking, tellOfPaid }: Questions, areOthers: EarlierPayments['areOthers']) {
  const { page, $redirectTo } = usePageActions()
  const { route, options } = page!
  const address = pageLink(`/${route}`, options)
  const store = useUserStore()

  const isHere = ({ purchase, isTold, page: begunOn, result }: BegunPayment) =>
    !purchase && !isTold && (begunOn === address || leadsHere(result))
  const leadsHere = (result?: string) => !!result && parseAddress(result).route === route
  const missed = () => (store.user.id ? begunPayments().filter(isHere) : [])

  async function look(): Promise<void> {
    const found = (await Promise.all(missed().map(request.look))).filter(({ paid }) => paid)
    if (isAsking()) return
    for (const { payment } of found) {
      if (request.current()) break
      request.tellPaid()
      const result = leadsHere(payment.result) ? undefined : payment.result
      const wantsToSee = await tellOfPaid(payment, !!result)
      if (wantsToSee !== undefined) markPayments([payment], { isTold: true })
      if (!wantsToSee || !result) continue
      request.forget([payment])
      return $redirectTo(result)
    }
    // a page that asks for money by itself may have done so meanwhile
    const mine = request.current()
    if (mine)
      await areOthers(
        mine,
        found.filter(({ payment }) => payment.purpose === mine.purpose),
      )
  }

  return { look, mayCome: () => missed().some((payment) => mayStillCome(payment) && !payment.isCleared) }
}
