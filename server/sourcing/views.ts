/*
 * Turns orders and their lines into the shapes the client receives. Nothing is stored: amounts and
 * status come from the helpers in orders, names and pictures from the catalogue. orderView embeds
 * lineView for each of its lines, and the stock-in list uses lineView alone, so a change to a
 * line's shape reaches both.
 */
import { multiplyMoney } from '../../src/services/format/money'
import { DEMAND_STATUS, type DemandOrder, type StockInItem } from '../../src/types/sourcing/demand'
import type { Device } from '../core/devices'
import { timeValue } from '../core/handlers'
import { addressOf } from '../places/addresses'
import { dictionary } from '../product/catalogue/dictionary'
import { classifies } from '../product/catalogue/varieties'
import { pictureOf } from './catalogue'
import { boughtOf, isUntouched, paidFor, statusOfOrder, sumOf, waitingOf, type Line, type Order } from './orders'

const STATUS_TEXTS: Record<number, string> = {
  [DEMAND_STATUS.open]: '未确认',
  [DEMAND_STATUS.confirmed]: '已确认',
  [DEMAND_STATUS.finished]: '已完成',
}
/**
 * Multiplied by an order's whole quantity: 50 bundles show a total weight of 40.
 */
const KG_A_BUNDLE = 0.8
/** of the price paid, for a product whose price has not been set */
const MARKUP = 1.2

/**
 * Compares as numbers, so text ids work; an unknown id gives undefined.
 */
export const logisticsType = (id: unknown) => dictionary(['logisticstype']).logisticstype!.find((each) => each.id === Number(id))

const buyerOf = ({ buyer }: Order) => ({ id: buyer.id, name: buyer.user.name })

export function lineView(device: Device, order: Order, line: Line): StockInItem {
  const { id, variety, attribute, quantity, price, info, remark, records } = line
  // With nothing bought the && stops at 0 and avoids a division by zero. 50 bought for 200 average
  // 4, and the suggested product price is then 4 × 1.2 = 4.8. At 0 the suggestion starts from the
  // expected price, or else from the variety's.
  const avgprice = boughtOf(line) && multiplyMoney(paidFor(line), 1 / boughtOf(line))
  const classify = classifies.find((each) => each.id === variety.classify)
  return {
    id,
    name: variety.name,
    quantity,
    price,
    info,
    remark,
    items: records,
    order: { id: order.id, buyer: buyerOf(order) },
    product: { name: variety.name, images: pictureOf(variety, device.origin), attribute, classify, pproduct: { id: variety.id } },
    avgprice,
    avgsumprice: paidFor(line),
    sumprice: multiplyMoney(price, quantity),
    comtostock: line.stocked,
    surtostock: waitingOf(line),
    productprice: line.productprice ?? multiplyMoney(avgprice || price || variety.price, MARKUP),
    pickrecord: records.filter(({ pickrecord }) => pickrecord).map((record) => ({ pid: record.productid, quantity: record.quantity })),
  }
}

/**
 * The order number joins the creation day and the id padded to four digits: order 7 of 2024-03-05
 * becomes XQ2403050007. `count` is the number of different varieties, so two lines of one variety
 * count once.
 */
export function orderView(device: Device, order: Order): DemandOrder {
  const { id, lines, remark, confirmed } = order
  const status = statusOfOrder(order)
  const quantity = sumOf(lines, (line) => line.quantity)
  const handler = confirmed ? { name: '中心站' } : null
  return {
    id,
    remark,
    status,
    quantity,
    status_text: STATUS_TEXTS[status],
    buyer: buyerOf(order),
    cancelable: isUntouched(order),
    ordernum: `XQ${timeValue(order.createdAt).date.replaceAll('-', '').slice(2)}${String(id).padStart(4, '0')}`,
    created: timeValue(order.createdAt),
    date: timeValue(new Date(`${order.date}T00:00`)),
    logisticstype: logisticsType(order.logisticid),
    address: addressOf(device, order.owner, order.aid),
    count: new Set(lines.map(({ variety }) => variety)).size,
    totalweight: multiplyMoney(quantity, KG_A_BUNDLE),
    sumcompletion: sumOf(lines, boughtOf),
    sumsurtostock: sumOf(lines, waitingOf),
    bigorder: confirmed ? { id } : null,
    seatcount: 0,
    xpackager: handler,
    xdeliveryman: handler,
    items: lines.map((line) => lineView(device, order, line)),
  }
}
