/*
 * Works out what an hour-delivery order costs, lays its goods out as lines and builds the form for
 * the payment. `hourPayment` takes the charged amount from `totalOf`, so the total on the page and
 * the amount paid come from one calculation. Inside the form the mall part and the supplies are
 * priced separately, and those prices need not add up to the amount charged.
 */
import { addressFields, ORDER_LIST, ORDER_TITLE } from '@/features/confirm/paying'
import { $firstImage } from '@/services/config/image'
import { asList } from '@/services/format/list'
import { addMoney, formatMoney, subtractMoney } from '@/services/format/money'
import { roundText } from '@/services/format/number'
import type { LogisticsRule } from '@/types/confirm/delivery'
import type { HourMallPart, HourShopPart } from '@/types/confirm/hours.api'
import type { PayForm } from '@/types/pay/pay'
import type { ReceivingAddress } from '@/types/places/address'

export interface HourOrder {
  mall: HourMallPart
  shop: HourShopPart[]
  /**
   * Null as long as no way of delivery is chosen for the mall part.
   */
  rule: LogisticsRule | null
}

export interface ProductListLine {
  image?: string
  name?: string
  quantity?: number
  text?: string
  price?: number
}

/**
 * Missing or unreadable values count as 0, so one absent weight does not turn the sum into NaN.
 */
const sum = (numbers: unknown[]) => numbers.reduce<number>((all, each) => all + (Number(each) || 0), 0)

/**
 * `goods` leaves out fees and discount; `sumprice` adds the fees of the rule and of each shop and
 * then takes off `scpmoney`. The commission that goes into the mall's own price is not counted
 * here. `count` takes each line of supplies as one, whereas `quantity` adds up its pieces.
 */
export function totalOf({ mall, shop, rule }: HourOrder) {
  const lines = shop.flatMap(({ items }) => asList(items))
  const goods = addMoney(mall.sumprice, ...shop.map(({ sumprice }) => sumprice))
  return {
    goods,
    discount: formatMoney(mall.scpmoney),
    sumprice: formatMoney(subtractMoney(addMoney(goods, rule?.transfee, ...shop.map(({ transfee }) => transfee)), mall.scpmoney)),
    weight: roundText(sum([mall, ...shop].map(({ weight }) => weight))),
    count: sum([mall.count, lines.length]),
    quantity: sum([mall, ...lines].map(({ quantity }) => quantity)),
  }
}

export const mallLines = ({ products }: HourMallPart): ProductListLine[] =>
  asList(products).map(({ product, cartitem }) => ({
    image: $firstImage(product?.images, 'small'),
    name: cartitem?.productname,
    quantity: cartitem?.quantity,
    text: cartitem?.attrtext,
    price: cartitem?.price,
  }))

/**
 * Entries of `skudata` that must not appear in the text of a line.
 */
const NO_ATTRIBUTES = ['price', 'stock', 'quantity', 'images']

export const shopLines = ({ items }: HourShopPart): ProductListLine[] =>
  asList(items).map(({ product, skudata, quantity, price }) => ({
    image: $firstImage(skudata?.images, 'small') || $firstImage(product?.images, 'small'),
    name: product?.name,
    quantity,
    price,
    text: Object.entries(skudata ?? {})
      .flatMap(([name, value]) => (value && !NO_ATTRIBUTES.includes(name) ? [value] : []))
      .join(' '),
  }))

interface Placed {
  address: ReceivingAddress
  remark: string
  scpids?: string
  userlockshopids: unknown
}

/** The flowers' part carries its own price, with the commission and without the coupons; what is charged is the total. */
export function hourPayment(order: HourOrder, { address, remark, scpids, userlockshopids }: Placed): PayForm {
  const { mall, shop, rule } = order
  // The id is split off because the two parts of the form name it differently: `addressid` in the
  // mall order, `address_id` for the supplies.
  const { addressid, ...receiver } = addressFields(address)
  const price = formatMoney(addMoney(mall.sumprice, mall.buyercomm, rule?.transfee))
  // Without `cartids` this stays falsy, and the spread below then adds no `mallorder` at all.
  const mallorder = mall.cartids && {
    ...receiver,
    addressid,
    cartids: mall.cartids,
    prids: mall.prids,
    money: price,
    remark,
    ltype: rule?.typeid,
    price,
    whid: mall.warehouse?.id,
    signature: mall.signature,
    advanceruleid: rule?.id,
    scpids,
  }
  const supdata = shop.map((part) => {
    const cartids = asList(part.items)
      .map(({ id }) => id)
      .join(',')
    // Each shop's part travels as JSON text with its cart lines joined, as in "8,9". Its
    // `transfee` is not in this price and counts only in the total.
    return JSON.stringify({
      price: part.sumprice,
      ...receiver,
      remark: part.remark,
      cartids,
      ltypeid: part.logistics,
      id: part.shopseller?.id,
    })
  })
  const orderdata = {
    ...(mallorder && { mallorder }),
    ...(shop.length > 0 && { shoporder: { supdata, address_id: addressid, userlockshopids } }),
  }
  const money = totalOf(order).sumprice
  return {
    title: ORDER_TITLE,
    payfor: 'hoursorder',
    result: ORDER_LIST,
    once: true,
    money,
    data: { paytype: 'immediate', money, orderdata },
  }
}
