/*
 * Prices collective-purchase lines against the current offers, works out what the carriers charge
 * for them, and builds a user's past orders as the client reads them. A requested line goes
 * through priced, which finds its offer with offerOf; rulesOf then needs lines that already carry
 * the weight priced gave them. The sample orders run through both, and recordOf derives an order's
 * state from its age on reading, so no status is stored.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { CollectProduct } from '../../src/types/collect/collect'
import type { CollectOrder, CollectRule, PricedLine } from '../../src/types/confirm/collect-order.api'
import { offers } from '../collect/offers'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { DAY, Refusal, timeValue } from '../core/handlers'

const COMMISSION = 0.015
const CARRIERS: [aid: number, aname: string, perKg: number, remark: string][] = [
  [201, '冷链专车', 1.35, '每天 18 点发车，省内次日达，省外 2 至 3 天。'],
  [202, '航空', 3.8, '当天起飞，到港后自提或转送。'],
]

/** An order as it is kept; its state follows from its age. */
export interface Placed {
  product: CollectProduct
  line: PricedLine
  /** yuan beside the goods */
  fees: number
  at: number
}

export function offerOf(device: Device, cid: unknown): CollectProduct {
  const offer = offers({ device }).find(({ id }) => id === Number(cid))
  if (!offer) throw new Refusal('集采商品不存在或已结束')
  return offer
}

/** The price is the server's, whatever the line says. */
export function priced(device: Device, line: Pick<PricedLine, 'cid' | 'quantity'>): PricedLine {
  const { stock, minquantity = 1, sellprice, bulkset, weight, buyercommdisable } = offerOf(device, line.cid)
  const quantity = Number(line.quantity)
  // Text that is no number becomes NaN, which fails the integer test, so it is refused here too.
  if (!Number.isInteger(quantity) || quantity < minquantity) throw new Refusal(`该商品${minquantity}扎起订`)
  if (quantity > stock) throw new Refusal(`库存不足，仅剩${stock}扎`)
  // The last tier that the quantity reaches wins, so bulkset has to be sorted by rising quantity.
  // With tiers from 20 and 50, 30 bundles get the price of the 20 tier; 10 bundles reach none and
  // pay sellprice.
  const price = bulkset?.filter((tier) => tier.quantity <= quantity).at(-1)?.price ?? sellprice
  const buyercomm = buyercommdisable ? 0 : multiplyMoney(price, quantity, COMMISSION)
  return { ...line, quantity, price, weight: multiplyMoney(weight, quantity), buyercomm }
}

export function rulesOf(lines: PricedLine[], areaId: unknown): CollectRule[] {
  const kg = addMoney(...lines.map(({ weight }) => weight))
  const far = String(areaId).startsWith('53') ? 1 : 1.5
  return CARRIERS.map(([aid, aname, perKg, remark]) => {
    // Packing is charged for each started 15 kg, and the distance factor raises the freight alone.
    // 40 kg with carrier 201 outside the "53" areas: 3 boxes make 18, 40 × 1.35 × 1.5 makes 81,
    // together 99.
    const [packfee, rotetransfee] = [Math.ceil(kg / 15) * 6, multiplyMoney(kg, perKg, far)]
    return { aid, aname, remark, packfee, rotetransfee, transfee: addMoney(packfee, rotetransfee) }
  })
}

/** A user's collective orders, oldest first. */
export const collectOrders = userSlice((account, device): Placed[] =>
  (account.hasPast ? offers({ device }).slice(0, 3) : []).map((product, at) => {
    const line = priced(device, { cid: product.id, quantity: 30 * (at + 1) })
    // The index picks the age, so the three entries must match the slice of three offers. At 20, 1
    // and 0.05 days, recordOf shows them as finished, confirmed and unconfirmed.
    return { product, line, fees: addMoney(line.buyercomm, rulesOf([line], 53)[0]!.transfee), at: now() - [20, 1, 0.05][at]! * DAY }
  }),
)

export function recordOf({ product, line: { price, quantity }, fees, at }: Placed, index: number): CollectOrder {
  const days = (now() - at) / DAY
  const [created, totalprice] = [timeValue(at), multiplyMoney(price, quantity)]
  return {
    ordernum: `C${created.date.replaceAll('-', '')}${1001 + index}`,
    created,
    date: timeValue(at + 2 * DAY),
    firstimg: product.firstimg,
    collectproduct: { name: product.name },
    attribute: product.attribute,
    price,

    needquantity: quantity,
    confirmquantity: days < 0.5 ? 0 : quantity,
    is_unconfirm: days < 0.5,
    is_confirmed: days >= 0.5,
    is_finished: days > 3,
    totalprice,
    transfee: fees,
    finalprice: addMoney(totalprice, fees),
  }
}
