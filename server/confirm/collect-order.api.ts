/*
 * Takes a joint purchase from confirmation to the paid order and lists the orders placed. The
 * lines arrive again at each step and pass through linesIn, which prices them anew, so no step
 * relies on amounts from an earlier one. checkCollectUser settles the address, signing in a guest
 * where needed. An order is stored only in the onPaid callback, after address, transport and total
 * have been checked once more.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { CollectOrder, GuestForm, PricedLine } from '../../src/types/confirm/collect-order.api'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn } from '../core/handlers'
import { accountOfPhone } from '../core/session'
import { takeCode } from '../core/sms'
import { countEndorsedSale } from '../endorsers/endorsements'
import { onPaid } from '../pay/pay-orders'
import { addAddress, addressOf, placeFields } from '../places/addresses'
import { collectOrders, offerOf, priced, recordOf, rulesOf } from './collect-orders'

function linesIn(device: Device, items: string | PricedLine[]): PricedLine[] {
  // Takes either JSON text or a list that is parsed already; text that isn't valid JSON throws.
  const lines = (typeof items === 'string' ? JSON.parse(items) : items) as PricedLine[]
  // The optional access also covers items that are missing or parse to null.
  if (!lines?.length) throw new Refusal('没有需要结算的商品')
  return lines.map((line) => priced(device, line))
}

/** A guest whose code is right is signed in under that phone, with the address in the book. */
function admit(device: Device, { username, phoneverify, receiver, area_id, address }: GuestForm): number {
  // the guest may have closed the pay sheet and tried again; the code has been used by then
  if (device.account?.phone !== username && !takeCode(device, `lbind ${username}`, phoneverify)) throw new Refusal('验证码不正确')
  const account = (device.account = accountOfPhone(device, username))
  // The account was put on the device just above, so it has to be taken off again before refusing,
  // or the locked user would stay signed in.
  if (account.locked) {
    device.account = null
    throw new Refusal('账号已被冻结')
  }
  return addAddress(device, account, { receiver, telphone: username, address, ...placeFields(area_id, address) }).id
}

/**
 * A finished order is left out of confirm even while it is flagged as confirmed. A status without
 * an entry lists all orders.
 */
const STATES: Record<string, (order: CollectOrder) => unknown> = {
  unconfirm: ({ is_unconfirm }) => is_unconfirm,
  confirm: ({ is_confirmed, is_finished }) => is_confirmed && !is_finished,
  finished: ({ is_finished }) => is_finished,
}

handle({
  'mall/confirmCollectProduct': ({ items }, { device }) => ({
    cartitems: linesIn(device, items),
    loginaddr: !!device.account,
    defaultaddr: device.account && addressOf(device, device.account),
  }),
  'mall/getCollectAdvanceruledata': ({ items, areaid }, { device }) => {
    const rules = rulesOf(linesIn(device, items), areaid)
    // The first rule serves as the preselected one and is undefined when there are none.
    return { rules, rule: rules[0] }
  },
  'mall/checkCollectUser': ({ addr, items }, context) => {
    // Called only for its refusals: bad lines stop the request before a guest's code is used up.
    linesIn(context.device, items)
    const given = JSON.parse(addr) as GuestForm & { id?: number }
    // A username marks the form of a guest; without one, the id must be that of an address of the
    // signed-in user.
    if (given.username) return { addrid: admit(context.device, given) }
    if (!given.id || !addressOf(context.device, signedIn(context), given.id)) throw new Refusal('请选择收货地址')
    return { addrid: given.id }
  },
  'presell/getCollectOrder': ({ startdate, enddate, status, ...request }, context) => {
    // New orders are appended, so reversing puts the latest first. map has made a new array, which
    // leaves the stored list in its order.
    const all = collectOrders(context.device, signedIn(context)).map(recordOf).reverse()
    // Dates are compared as text, which sorts correctly only when they are written year first with
    // leading zeros. Both ends are included, and an empty enddate leaves the period open.
    const inPeriod = ({ created }: CollectOrder) => created!.date >= startdate && (!enddate || created!.date <= enddate)
    return paged(all.filter(inPeriod).filter(STATES[status] ?? (() => true)), request)
  },
})

onPaid('collectproduct', ({ device }, { account, data, money, fromWallet }) => {
  const lines = linesIn(device, data?.items)
  const address = data.addrid ? addressOf(device, account, data.addrid) : undefined
  // The rules are worked out again for the address, and the chosen one is found by its aid. A
  // choice that no longer applies gives undefined and is refused.
  const rule = rulesOf(lines, address?.area?.id).find(({ aid }) => aid === data.advancedata?.aid)
  if (!address || !rule) throw new Refusal('请重新选择收货地址和运输方式')
  // Goods, each line's commission and one transport fee: 20 bundles at 10 yuan with a commission
  // of 3 and transport of 15 make 218.
  const price = addMoney(rule.transfee, ...lines.flatMap((line) => [multiplyMoney(line.price, line.quantity), line.buyercomm]))
  // What was paid and what came from the wallet must match the total exactly; otherwise nothing is
  // stored.
  if (addMoney(money, fromWallet) !== price) throw new Refusal('订单金额已变化，请重新确认订单')
  // Only the first line carries the transport fee, so that the fees of all lines together contain
  // it once.
  const placed = lines.map((line, at) => ({
    product: offerOf(device, line.cid),
    line,
    fees: addMoney(line.buyercomm, !at ? rule.transfee : 0),
    at: now(),
  }))
  collectOrders(device, account).push(...placed)
  for (const line of lines) countEndorsedSale(device, account, line)
})
