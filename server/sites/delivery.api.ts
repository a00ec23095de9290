/*
 * Shows a user the big orders he may deliver, as a searchable page or one at a time. Both requests
 * go through visible, which joins the deliveries he has by his own right with those granted to
 * him, so an order outside that list cannot be opened by its id either.
 */
import { asList } from '../../src/services/format/list'
import type { Delivery } from '../../src/types/sites/desk.api'
import { encryptPhone } from '../contact/phones'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { grantsHeld } from '../grants/grants'
import type { MarketOrder } from '../orders/market-orders'
import { deliveriesOf, ownDeliveries } from './deliveries'
import { detailOf } from './desk-views'

/** The user's own deliveries, and those that were granted to him. */
function visible(context: Context): MarketOrder[] {
  const [{ device }, account] = [context, signedIn(context)]
  const own = ownDeliveries(device, account)
  // A grant is measured against what its granter delivers now, so it passes on nothing that the
  // granter does not have. Its day and sites narrow that further.
  const granted = grantsHeld(device, account).flatMap(({ granter, scope }) =>
    scope.target === 'deliveryorder' ? [deliveriesOf(ownDeliveries(device, granter) ?? [], scope)] : [],
  )
  // Counts grants, not orders: a grant for a day without orders leads to an empty page instead of
  // a refusal.
  if (!own && !granted.length) throw new Refusal('您没有配送权限')
  // Keyed by id, because an order can be the user's own and granted as well, or granted twice.
  return [...new Map([...(own ?? []), ...granted.flat()].map((order) => [order.big.id, order])).values()]
}

/**
 * Without an address the buyer's own name and phone stand in. The phone leaves here encrypted in
 * either case.
 */
const rowOf = ({ buyer, big: { id, date, addr, bigordermark, bigorderquantity, pickupsite } }: MarketOrder): Delivery => ({
  id,
  date: date.date,
  bigordermark,
  bigorderquantity,
  pkupname: pickupsite?.name,
  receiver: addr?.receiver ?? buyer.user.name ?? '',
  telphone: encryptPhone(addr?.telphone ?? buyer.phone),
  areanames: addr?.areanames,
  address: addr?.address ?? '',
  longitude: addr?.longitude ?? 0,
  latitude: addr?.latitude ?? 0,
})

handle({
  'pickup/getBigOrdersDelivery': ({ date, keyword, pickupsites, ...request }, context) => {
    const all = visible(context)
    // The keyword is trimmed and put in capitals, so "a12 " finds a mark with A12. An empty one
    // matches every order, even one without a mark.
    const wanted = deliveriesOf(all, { date, pickupsites: asList(pickupsites) }).filter(({ big }) =>
      (big.bigordermark ?? '').includes((keyword ?? '').trim().toUpperCase()),
    )
    // Taken from all visible orders rather than the filtered ones; otherwise choosing one site
    // would remove the others from the choice.
    const sites = new Map(all.flatMap(({ big: { pickupsite } }) => (pickupsite ? [[pickupsite.id, pickupsite.name] as const] : [])))
    return { ...paged(wanted.map(rowOf), request), pickupsites: [...sites].map(([id, name]) => ({ id, name })) }
  },
  'pickup/getBigOrderDetail': ({ boid }, context) => {
    const found = visible(context).find(({ big }) => big.id === Number(boid))
    if (!found) throw new Refusal('订单不存在')
    return detailOf(context.device, found.big)
  },
})
