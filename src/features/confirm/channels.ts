import type { Page } from '@/runtime/pages'
import type { ConfirmRequest } from '@/types/confirm/confirm.api'

/** What sets the confirmation of one channel apart from the other's, beside what its page shows. */
export interface Channel {
  load: 'mall/getConfirmCart' | 'pfm/getConfirmCart'
  check: 'mall/checkConfirmCart' | 'pfm/checkConfirmCart'
  payfor: string
  /** the ids of what is ordered, from the page's query */
  idsIn(query: Page['options']): Pick<ConfirmRequest, 'cartids' | 'prids' | 'scpids'>
  /** further fields of the first load, and of those that follow */
  first(query: Page['options']): ConfirmRequest
  again: ConfirmRequest
  /**
   * The collective-purchase station: no notices, no choice of a pickup site, no rebate money, its own title and its own
   * proxy orders; a rule that a site's keeper has fixed can still be changed.
   */
  isStation?: boolean
}

export const MARKET: Channel = {
  load: 'mall/getConfirmCart',
  check: 'mall/checkConfirmCart',
  payfor: 'cartitems',
  idsIn: ({ cids, pids, scpids }) => ({ cartids: cids, prids: pids, scpids }),
  first: ({ otherinfo }) => ({ otherinfokey: otherinfo, ruleversion: 'V5' }),
  again: { ruleversion: 'V5' },
}

export const STATION: Channel = {
  load: 'pfm/getConfirmCart',
  check: 'pfm/checkConfirmCart',
  payfor: 'pfmorder',
  idsIn: ({ cartids, scpids }) => ({ cartids, scpids }),
  first: ({ itemtype }) => ({ itemtype }),
  again: { itemtype: 'collects' },
  isStation: true,
}
