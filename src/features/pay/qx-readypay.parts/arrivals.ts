import { onScopeDispose } from 'vue'
import { isGone, parseAddress } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { useUserStore } from '@/store/user'
import { begunPayments, isOpen, type BegunPayment } from '../begun'
import type { EarlierPayments } from './earlier'
import type { Questions } from './questions'
import type { PayRequests } from './waiting'

const USES = ['click', 'input']
const CONTROLS = '.page-body :is(button, a, label, input, textarea, [aria-checked])'

/**
 * Money that came while no sheet waited for it: the buyer has closed it, was elsewhere, or the tab was loaded anew under
 * the bank's page. The page where he began to pay tells him, and so does the one that lists what he has bought.
 */
export function useArrivals(request: PayRequests, { tellOfPaid }: Questions, areOthers: EarlierPayments['areOthers']) {
  const actions = usePageActions()
  const store = useUserStore()

  /** a control of the page has been used since the last request ended: what that did, a leave would lose */
  let isInUse = false
  function noteUse({ target }: Event): void {
    const isUse = actions.page!.shown && target instanceof Element && !!target.closest(CONTROLS)
    isInUse = !request.current() && (isInUse || isUse)
  }
  for (const type of USES) addEventListener(type, noteUse, true)
  onScopeDispose(() => USES.forEach((type) => removeEventListener(type, noteUse, true)))

  const isHere = ({ purchase, money, page, result }: BegunPayment) =>
    !purchase && money !== 'told' && (page === request.address() || leadsHere(result))
  const leadsHere = (result?: string) => !!result && parseAddress(result).route === actions.page!.route

  /** `isAnew`: the user has just come or tapped. Then those are asked about, too, that are no longer expected. */
  return async function look(isAnew: boolean, isAtRest: () => boolean): Promise<void> {
    const payments = store.user.id ? begunPayments().filter((payment) => isHere(payment) && (isAnew || isOpen(payment))) : []
    const untold = (await Promise.all(payments.map(request.look))).filter(({ paid }) => paid)
    if (!isAtRest()) return
    while (untold.length && !request.current()) {
      const { payment } = untold.shift()!
      const result = leadsHere(payment.result) ? undefined : payment.result
      // nothing is left to do on it but to pay again
      const isPageSpent = payment.once && request.isOwn(payment) && !isInUse
      const open = isInUse ? actions.$goto : actions.$redirectTo
      const wantsToSee = await tellOfPaid(payment, !!result)
      // another page has come over the question
      if (isGone(actions) || (wantsToSee === undefined && !actions.page!.shown)) return
      request.spend([payment])
      if (wantsToSee && result) return void open(result)
      // a step back leaves a message that has been read, too, but answers nothing
      if (wantsToSee !== undefined && isPageSpent) return actions.$back()
    }
    // a page that asks for money by itself may have done so meanwhile
    const mine = request.current()
    if (mine) {
      const forMine = untold.filter(({ payment }) => request.isFor(mine, payment))
      await areOthers(mine, forMine)
    }
  }
}
