import type { PageActions } from '@/services/actions/page-actions'
import { $setStorage } from '@/services/device/storage'
import type { SettleCheck } from '@/types/purchase-list/cart'

interface Settled {
  /** the sub-station whose list was checked */
  whid: number | string
  /** the checked lines */
  cids: number[]
  /** chosen coupons of suppliers */
  scpids?: number[]
}

/** Goes on from a passed settle check to the confirmation page that it asks for. */
export function openConfirmation({ $goto }: PageActions, check: SettleCheck, { whid, cids, scpids = [] }: Settled): void {
  const added = Array.isArray(check.prciids) ? check.prciids : []
  const lines = cids.join(',') + added.map((id) => `,${id}`).join('')
  const coupons = `scpids=${scpids.join(',')}`
  $setStorage('checkShopCarts', check.pitems)
  if (check.iscollect) void $goto(`/pages/mall/confirmcartpfm?itemtype=collects&whid=${check.whid}&cartids=${lines}&${coupons}`)
  else if (check.ishour) void $goto(`/pages/mall/confirmcarthour?whid=${check.whid}&cids=${lines}&${coupons}`)
  else void $goto(`/pages/mall/confirmcart?whid=${whid}&cids=${lines}&${coupons}`)
}
