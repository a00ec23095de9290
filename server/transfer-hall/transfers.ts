/*
 * Keeps the list of transfer orders and turns a stored order into what one viewer receives.
 * Handlers look an order up with transferOf, change it in place and answer with viewOf where the
 * client needs the whole order. Who holds an order is not stored as a field but read from its
 * accepted offer.
 */
import type { RobItem, TransOrder } from '../../src/types/transfer-hall/order'
import { OFFER_ACCEPTED, OFFER_OPEN, UNPAID, WAITING } from '../../src/types/transfer-hall/states'
import type { Account } from '../core/accounts'
import { marketSlice, type Device } from '../core/devices'
import { Refusal, timeValue } from '../core/handlers'
import { seedTransfers } from './seeds'
import type { Florist, Offer, Transfer } from './stored-transfer'

export const transfers = marketSlice((device) => seedTransfers(device.origin))

export const floristOf = ({ id, phone, user }: Account): Florist => ({ id, phone, name: user.name ?? '' })
/**
 * Undefined while nobody holds the order. agree voids all offers before it accepts one, so there
 * is at most one to find.
 */
export const acceptedOf = ({ offers }: Transfer) => offers.find(({ status }) => status === OFFER_ACCEPTED)

/**
 * Request ids may be strings. One that is no number becomes NaN, equals no id and is refused like
 * an unknown one.
 */
export function transferOf(device: Device, id: unknown): Transfer {
  const transfer = transfers(device).find((each) => each.id === Number(id))
  if (!transfer) throw new Refusal('转单不存在')
  return transfer
}

/**
 * The offerer is taken out and replaced by a bare name, so the phone number does not leave with
 * the offer.
 */
const offerView = ({ by, ...offer }: Offer): RobItem => ({
  ...offer,
  price: offer.price.toFixed(2),
  robber: { icon: '', showname: by.name },
})

/** The order as one user may see it: the customer and the other side's phone only for the two who share it. */
export function viewOf(transfer: Transfer, viewer: Account): TransOrder {
  const { id, status, payment, offers, cancelling, publisher } = transfer
  // Whatever stays in the rest is sent to every viewer. A new private field of Terms must
  // therefore be named here and added to the guarded part below.
  const {
    price: _price,
    arrives,
    ends,
    area_id,
    receiver,
    telphone,
    address = '',
    latitude,
    longitude,
    orderphone,
    ...terms
  } = transfer.terms
  const accepted = acceptedOf(transfer)
  const own = offers.filter(({ by }) => by.id === viewer.id).at(-1)
  const [publishes, holds] = [publisher.id === viewer.id, accepted?.by.id === viewer.id]
  // True for the side that has to answer a cancellation request, not for the one that made it.
  const isAsked = (publishes || holds) && !!cancelling && cancelling.by !== viewer.id
  // Once an offer is accepted, each viewer gets that one; before that, the viewer's own, even if
  // it is void.
  const first = accepted ?? own
  // Order 7 is numbered ZD00000007. Everyone sees the address up to the colon, but the street,
  // receiver and position go to the two sides alone, and the florists' phones to them once the
  // order is paid for.
  return {
    ...terms,
    id,
    status,
    ordernum: `ZD${String(id).padStart(8, '0')}`,
    all_area: address.split(':')[0],
    payment: payment.toFixed(2),
    finalprice: accepted?.price.toFixed(2),
    cancel_price: payment.toFixed(2),
    arrivetime: timeValue(arrives),
    endtime: timeValue(ends),
    pageviews: transfer.viewers.size,
    bargin_count: offers.length,
    is_my_sendorder: Number(publishes),
    is_my_roborder: Number(holds || (status === WAITING && own?.status === OFFER_OPEN)),

    bargin_status: own?.status ?? '',
    accepted_robitem: first ? [offerView(first)] : [],
    robitem: publishes ? offers.map(offerView) : [],
    applycancel: isAsked,
    applyed_cancel: Number(cancelling?.by === viewer.id),
    ...(isAsked && { reason: cancelling.reason, cancel_reason: cancelling.reason }),
    ...((publishes || holds) && { receiver, telphone, address, latitude, longitude, area: { id: Number(area_id) } }),
    ...((publishes || holds) && status !== UNPAID && { orderphone, robber_phone: accepted?.by.phone }),
  }
}
