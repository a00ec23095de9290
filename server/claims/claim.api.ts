/*
 * Handles a claim on an order line from filing to payout. Filing arrives through onApplication and
 * stores the claim on the item itself, with status 0 and an offer already worked out. The later
 * requests to add a message or accept the offer find the claim by its id through openClaim, which
 * lets only unhandled ones pass. Accepting sets the status to HANDLED, pays the offer into the
 * wallet and corrects the rebate.
 */
import { formatMoney, multiplyMoney } from '../../src/services/format/money'
import { formatDate } from '../../src/services/format/time'
import type { AftersalesMessage } from '../../src/types/claims/claim.api'
import { onApplication } from '../account/applications.api'
import { now } from '../core/clock'
import { handle, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { keptGoods } from '../orders/bundles'
import { propertiesOf } from '../orders/order-views'
import { bigOrdersOf, orderItemOf, subOrderOf } from '../orders/orders'
import type { StoredItem } from '../orders/stored-order'
import { dictionary } from '../product/catalogue/dictionary'
import { correctRebate } from '../wallet/rebate-money'
import { moveMoney } from '../wallet/wallet'
import { claimIdOf, claimsOf, offerMessage } from './claims'

const HANDLED = 10
const PHONES = [
  { key: '售后电话', phones: ['0871-65000011', '0871-65000012'] },
  { key: '投诉电话', phones: ['400-000-0000'] },
]
const EXAMPLES = ['rose-red', 'rose-pink', 'carnation-pink']

/**
 * Type 2, as number or string, means the second claim of a line; anything else, even undefined,
 * means the first. claimIdOf makes the same distinction, and the two have to agree.
 */
const fieldOf = (type: unknown) => (Number(type) === 2 ? 'secaftersales' : 'aftersales')

function lineOf(context: Context, orderId: unknown, itemId: unknown) {
  const { order } = subOrderOf(context.device, signedIn(context), orderId)
  return { order, item: orderItemOf(order, itemId) }
}

function openClaim(context: Context, id: unknown) {
  // Only claims on the orders that bigOrdersOf gives for the signed-in account are searched, so
  // any other id is refused as not found.
  const found = claimsOf(bigOrdersOf(context.device, signedIn(context))).find(({ entry }) => entry.id === Number(id))
  if (!found) throw new Refusal('售后不存在')
  if (found.claim.status) throw new Refusal('售后已经处理完毕')
  return found
}

function byBuyer(context: Context, message: AftersalesMessage): AftersalesMessage {
  const { id, user } = signedIn(context)
  // The message is spread last, so a field it carries replaces the default of the same name.
  return { id, genre: 'buyer', name: user.name, time: formatDate(new Date(now()), 'yyyy-MM-dd hh:mm:ss'), ...message }
}

/** The suppliers here are obliging: they offer the price of what is claimed, as far as an earlier claim has left any. */
function offerFor(item: StoredItem, quantity: unknown): number {
  const norm = item.attribute?.norm?.value ?? ''
  // With a norm counted in 枝 the claimed quantity means stems and is converted to bundles: 10 of a
  // '20枝' bundle are 0.5. A norm whose number can't be read, or is 0, divides by 1.
  const bundles = Number(quantity) / (norm.includes('枝') ? parseInt(norm, 10) || 1 : 1)
  // The cap is the line's total less what the first claim paid. At a price of 30, half a bundle
  // gives 15; if the line cost 60 and 50 has been paid already, the offer is 10.
  return Math.min(multiplyMoney(item.price, bundles), multiplyMoney(item.sumprice - (item.aftersales?.uservalue ?? 0)))
}

onApplication('aftersales', ({ subid, itemid, aftersalestype, datajson }, context) => {
  const { order, item } = lineOf(context, subid, itemid)
  const field = fieldOf(aftersalestype)
  const { aftersalereason: reasons = [], describe, quantity, expect, images = '', video } = datajson
  if (!order.sent) throw new Refusal('商品还没有发货，不能申请售后')
  // A handled claim is final, while one with status 0 may be filed again and is then replaced.
  if (item[field]?.status) throw new Refusal('售后已经处理，不能修改了')
  // Looks at the other of the two fields. The strict 0 matters: undefined means there is no claim,
  // and a handled one doesn't block a new filing.
  if (item[fieldOf(field === 'aftersales' ? 2 : 1)]?.status === 0) throw new Refusal('该商品还有售后在处理中')
  // Negated rather than written as <= 0, so that NaN from a missing or unreadable quantity is
  // refused too.
  if (!(Number(quantity) > 0)) throw new Refusal('涉及数量不正确')

  // The reasons arrive as strings, hence the conversion of the dictionary ids before comparing.
  const named = dictionary(['aftersalereason']).aftersalereason!.filter(({ id }) => reasons.includes(String(id)))
  const [offer, created] = [offerFor(item, quantity), timeValue(now())]
  // Replaces the whole claim, but the old communicate is read before the assignment, so earlier
  // messages stay in front of the new one and its offer. An empty images string splits into one
  // empty part, which the filter drops.
  item[field] = {
    describe,
    quantity,
    expect,
    images: images.split(';').filter(Boolean),
    video,
    status: 0,
    created,
    reasons,
    aftersalereason: named.map(({ value }) => value).join('、'),
    offer,
    communicate: [...(item[field]?.communicate ?? []), byBuyer(context, { text: describe, images, video }), offerMessage(order, offer)],
  }
  // Marks the order as having a claim; cancelClaim removes the mark when no line has one left.
  order.aftersales_id = item.id
  return { id: claimIdOf(item, aftersalestype) }
})

handle({
  'user/getOrderAftersales': ({ oid, itemid, aftersalestype }, context) => {
    const { order, item } = lineOf(context, oid, itemid)
    // Undefined until a claim is filed. The status then falls back to that of the order, and the
    // conditional spread at the end adds no fields.
    const claim = item[fieldOf(aftersalestype)]
    const { id, name, image, price, quantity } = item
    return {
      id: order.id,
      ordernum: order.ordernum,
      suppliername: order.supplier?.showname,
      productinfo: `${name} ${propertiesOf(item)}`,
      status: claim ? (claim.status ? '已处理' : '处理中') : order.status_text,
      item: { id, name, image, price, quantity, attribute: propertiesOf(item), norm: item.attribute?.norm?.value },
      aftersales_images: EXAMPLES.map((picture) => ({ img: `${context.origin}/pictures/${picture}.webp` })),
      userstat: { ismust: !signedIn(context).user.realname?.status, video: `${context.origin}/videos/claim-example.webm` },
      complaint: PHONES,
      ...(claim && {
        aftersalereason: claim.reasons,
        describe: claim.describe,
        quantity: claim.quantity,
        expect: claim.expect,
        images: claim.images?.join(';'),
        video: claim.video,
        aftersalesid: claimIdOf(item, aftersalestype),
        handeltime: claim.handled,
        communicate: claim.communicate,
        supconfig: { supvalue: claim.offer },
      }),
    }
  },
  'user/changeAftersales': ({ aftersalesid, text, images }, context) => {
    const { claim, order } = openClaim(context, aftersalesid)
    // The reply repeats the stored offer, so a further message from the buyer doesn't change the
    // amount.
    claim.communicate.push(byBuyer(context, { text, images }), offerMessage(order, claim.offer))
    return { id: aftersalesid }
  },
  'user/actionApplyAftersales': ({ apid }, context) => {
    // A claim that has been paid is refused at this point, before any money moves, so repeating
    // the request can't pay twice.
    const { claim, order, big } = openClaim(context, apid)
    const account = signedIn(context)
    const result = `供货商赔付${formatMoney(claim.offer)}元，已退回余额`
    // claim is the stored object and not a copy, so this changes the order inside big. It comes
    // before correctRebate so that keptGoods(big) sees the claim as handled, with its uservalue
    // set.
    Object.assign(claim, { status: HANDLED, handled: timeValue(now()), uservalue: claim.offer, result })
    moveMoney(context.device, account, claim.offer, `售后赔付 ${order.ordernum}`)
    correctRebate(context.device, account, big.id, keptGoods(big))
    return { id: apid }
  },
})
