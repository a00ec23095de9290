/*
 * Turns a publisher's form into an order in the hall. Saving checks the form and stores its terms,
 * but a new order stays UNPAID until the payment callback at the end publishes it. The same
 * callback settles a dearer edit or a dearer offer, each time for the difference to what is
 * already held. Two further requests help to fill in the form from a photo or from pasted text.
 */
import { addMoney, subtractMoney } from '../../src/services/format/money'
import type { TransferAddress, TransferForm } from '../../src/types/transfer-hall/order'
import { CANCELLED, FIXED_PRICE, OFFERS_ALLOWED, UNPAID, WAITING } from '../../src/types/transfer-hall/states'
import { now } from '../core/clock'
import { handle, Refusal, signedIn } from '../core/handlers'
import { onPaid } from '../pay/pay-orders'
import { placeAt, positionOf } from '../places/places'
import { moveMoney } from '../wallet/wallet'
import { agree, openOffer, ownOrder, voidOffers } from './dealing'
import type { Terms, Transfer } from './stored-transfer'
import { floristOf, transfers } from './transfers'

function termsOf(form: TransferForm & TransferAddress): Terms {
  const { intro, images, greeting, special, orderphone, receiver, telphone, address, area_id, latitude, longitude } = form
  const [price, arrives, ends] = [addMoney(form.price), Date.parse(form.arrivetime), Date.parse(form.endtime)]
  // The checks are negated so that NaN, from an unreadable number or date, is refused as well.
  // Arrival at the very deadline is allowed.
  if (!(price > 0)) throw new Refusal('价格必须大于0')
  if (!(ends > now())) throw new Refusal('截止时间已经过了')
  if (!(arrives >= ends)) throw new Refusal('送达时间不能早于截止时间')
  const quoteway = form.quoteway === '允许还价' ? OFFERS_ALLOWED : FIXED_PRICE
  return {
    intro,
    images,
    greeting,
    special,
    orderphone,
    receiver,
    telphone,
    address,
    area_id,
    latitude,
    longitude,
    price,
    arrives,
    ends,
    quoteway,
  }
}

/** New terms make the offers on the old ones void. */
function publish(transfer: Transfer, terms: Terms): void {
  voidOffers(transfer)
  // The held payment becomes the new price, and an edit that waited for its difference is settled.
  Object.assign(transfer, { terms, payment: terms.price, status: WAITING, dearer: undefined })
}

handle({
  'florist/saveFloristTransOrder': (form, context) => {
    const account = signedIn(context)
    const terms = termsOf(form)
    const known = form.id ? ownOrder(context, form.id, UNPAID, WAITING, CANCELLED) : undefined
    // A cancelled order is not revived: saving it creates a new one.
    if (!known || known.status === CANCELLED) {
      const all = transfers(context.device)
      // Length plus one stays unique because orders are added here and none is removed. Payment
      // starts at 0, so the first payment due is the whole price.
      const id = all.length + 1
      all.unshift({ id, publisher: floristOf(account), status: UNPAID, terms, payment: 0, offers: [], viewers: new Set() })
      return { id }
    }
    // An unpaid order just takes the new terms. With 200 held, a price of 260 is parked in dearer
    // and the old terms stay in force until 60 are paid; a price of 150 returns 50 and is
    // published at once.
    if (known.status === UNPAID) known.terms = terms
    else if (terms.price > known.payment) known.dearer = terms
    else {
      // The refund is worked out before publish replaces the held payment.
      moveMoney(context.device, account, subtractMoney(known.payment, terms.price), '转单改价退回差价')
      publish(known, terms)
    }
    return { id: known.id }
  },
  // no picture is read here: every photo shows the same sample order
  'florist/testImageRecognition': (_request, context) => {
    signedIn(context)
    return {
      greeting_content: '生日快乐，天天开心',
      special: '不要配草',
      receiver: '李女士',
      phone: '13987650000',
      address: '昆明市五华区翠湖南路 8 号',
    }
  },
  'user/getTextAddressInfo': ({ text }) => {
    const telphone = /1\d{10}/.exec(text)?.[0] ?? ''
    // The phone number gives way to a space, so text written right against it still splits into
    // separate words.
    const words = text.replace(telphone, ' ').split(/[\s,，;；]+/)
    // The first word that has a position counts as the address, and the first other non-empty word
    // as the receiver. The area names are then cut out of the address, as they are returned apart.
    const written = words.find((word) => positionOf(word))
    if (!written) throw new Refusal('没有识别出地址')
    const { areas, longitude, latitude } = placeAt(positionOf(written)!)
    const names = areas.map(({ name }) => name)
    return {
      telphone,
      receiver: words.find((word) => word && word !== written) ?? '',
      longitude,
      latitude,

      areanames: names.join(' '),
      area: { id: areas.at(-1)!.id },
      address: names.reduce((rest, name) => rest.replace(name, ''), written),
    }
  },
})

onPaid('transorder', (context, { data, money, fromWallet }) => {
  const transfer = ownOrder(context, data?.trans_id, UNPAID, WAITING)
  const offer = data.accept_item ? openOffer(transfer, data.bargin_id) : undefined
  const terms = transfer.dearer ?? transfer.terms
  // What is due is the target price less the money held: 200 - 0 for a first publication, 260 -
  // 200 for a dearer edit, 220 - 200 for a dearer offer.
  const due = subtractMoney(offer?.price ?? terms.price, transfer.payment)
  // Zero due means there is nothing to settle, so a repeated payment is refused. Otherwise the
  // wallet's share and the rest must add up exactly.
  if (!due || addMoney(money, fromWallet) !== due) throw new Refusal('金额已变化，请刷新后再试')
  if (offer) agree(transfer, offer)
  else publish(transfer, terms)
})
