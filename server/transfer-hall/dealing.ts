import { OFFER_ACCEPTED, GRABBED, OFFER_OPEN, OFFER_VOID } from '../../src/types/transfer-hall/states'
import { Refusal, signedIn, type Context } from '../core/handlers'
import { accountById } from '../core/session'
import { moveMoney } from '../wallet/wallet'
import type { Florist, Offer, Transfer } from './stored-transfer'
import { acceptedOf, transferOf } from './transfers'

function inState(transfer: Transfer, states: number[]): Transfer {
  if (!states.includes(transfer.status)) throw new Refusal('订单状态已变化，请刷新')
  return transfer
}

/** An order that the user has published. */
export function ownOrder(context: Context, id: unknown, ...states: number[]): Transfer {
  const transfer = transferOf(context.device, id)
  if (transfer.publisher.id !== signedIn(context).id) throw new Refusal('您无权操作他人的单子')
  return inState(transfer, states)
}

/** An order that the user has published or holds. */
export function sharedOrder(context: Context, id: unknown, ...states: number[]): Transfer {
  const transfer = transferOf(context.device, id)
  return acceptedOf(transfer)?.by.id === signedIn(context).id ? inState(transfer, states) : ownOrder(context, id, ...states)
}

export function openOffer({ offers }: Transfer, id: unknown): Offer {
  const offer = offers.find((each) => each.id === Number(id) && each.status === OFFER_OPEN)
  if (!offer) throw new Refusal('该还价已失效')
  return offer
}

export function voidOffers({ offers }: Transfer): void {
  for (const offer of offers) offer.status = OFFER_VOID
}

/** From now on the order is the offerer's, and the platform holds the offer's price. */
export function agree(transfer: Transfer, offer: Offer): void {
  voidOffers(transfer)
  offer.status = OFFER_ACCEPTED
  Object.assign(transfer, { status: GRABBED, payment: offer.price, dearer: undefined })
}

/** The florists that a market begins with have no wallet. */
export function payOut({ device }: Context, to: Florist, money: number, title: string): void {
  const account = accountById(device, to.id)
  if (account) moveMoney(device, account, money, title)
}
