/*
 * Shows a zone agent the orders that fall under the zone's rules: sums by period, a searchable
 * list and the lines of one order. Each call starts from agentsOrders. The list filters the raw
 * orders, turns them into views, and only then filters by settlement and sorts, because those
 * steps need values that the view works out.
 */
import { formatMoney } from '../../src/services/format/money'
import { ORDER_STATUS } from '../../src/types/orders/order'
import type { ZoneOrder } from '../../src/types/zone/office.api'
import { now } from '../core/clock'
import { DAY, daysAgo, handle, paged, Refusal } from '../core/handlers'
import { linesOf } from '../orders/bundles'
import { propertiesOf } from '../orders/order-views'
import { bundlesIn, byBuyer } from '../sites/customers'
import { typeText } from './rules'
import { agentsOrders, earningsOf, inPeriod, profitOf, turnoverOf, type RuledOrder } from './zone-orders'

/**
 * `all` has to be the unfiltered orders, since the buyer's running count is taken from it: of a
 * buyer's orders 5, 8 and 12, order 8 is number 2 even if a search hides order 5.
 */
function viewOf(order: RuledOrder, all: RuledOrder[]): ZoneOrder {
  const { buyer, big, rule } = order
  const { id, bigordernum, feedback, bigordermark, addr, pickupsite, date } = big
  // The timestamp is in seconds and DAY in milliseconds, hence the division.
  const settled = date.timestamp + DAY / 1000
  // Settled holds the moment of settlement, or 0 while the order is unfinished or that moment lies
  // ahead. The city drops the first part of the area names, so "A B C" becomes "BC".
  return {
    id,
    created: date,
    settled: big.status === ORDER_STATUS.finished && settled * 1000 <= now() ? settled : 0,
    ...earningsOf(order),

    weight: big.possibleweight ?? 0,
    quantity: big.bigorderquantity,
    allfee: big.allfee ?? 0,
    bigtype: rule.bigtype,
    bigtype_text: typeText(rule.bigtype),
    buyer: { phone: buyer.phone, vipflag: buyer.user.vipflag, vipflag_text: buyer.user.vipflag_text },
    bigorder: {
      id,
      bigordernum,
      feedback,
      bigordermark,
      pickupsite,
      pickupsite_id: pickupsite?.id,
      advancerule_text: big.logisticsmsg,
      routename: rule.name,
      receiver: addr?.receiver,
      city: addr?.areanames?.split(' ').slice(1).join(''),
      address: addr?.address,
      bigordercount: all.filter((each) => each.buyer.id === buyer.id && each.big.id <= id).length,
    },
  }
}

/**
 * Keyed by the sort names a request may send, without the leading minus.
 */
const SORTS: Record<string, (order: ZoneOrder) => number> = {
  bigorder__bigordercount: ({ bigorder }) => bigorder!.bigordercount,
  allfee: ({ allfee }) => allfee,
  quantity: ({ quantity }) => quantity,
}

handle({
  'zone/getZoneIndex': (_request, context) => {
    const all = agentsOrders(context)
    // `datekey` selects the orders, while `time` is only the caption.
    const block = (title: string, time: string, datekey: string) => {
      const orders = all.filter(({ big }) => inPeriod(big.date.date, { datekey }))
      const statis = [
        { title: '订单', value: orders.length, suffix: '单' },
        { title: '交易额', value: Math.round(turnoverOf(orders)), suffix: '元' },
        { title: '收益', value: formatMoney(profitOf(orders)), suffix: '元' },
      ]
      return { title, time, statis }
    }
    const today = daysAgo(0).date
    const sums = [
      { title: '下单用户', value: byBuyer(all).length },
      { title: '花材', value: bundlesIn(all), suffix: '扎' },
      { title: '收益', value: formatMoney(profitOf(all)), suffix: '元' },
    ]
    return {
      title: '西南区域',
      items: [block('今日', today, 'today'), block('本月', today.slice(0, 7), 'thismonth'), { title: '累计', statis: sums }],
    }
  },
  'zone/getBigOrderZoneExtends': (
    { stype, keyword = '', q__date__gte: startDate, q__date__lte: endDate, orderby = '', ...request },
    context,
  ) => {
    const all = agentsOrders(context)
    // An empty keyword is contained in any text, so it keeps every order that has at least one of
    // the four.
    const orders = all
      .filter(({ big }) => inPeriod(big.date.date, { startDate, endDate }))
      .filter(({ buyer, big }) =>
        [big.bigordernum, big.addr?.receiver, buyer.user.name, buyer.phone].some((text) => text?.includes(keyword.trim())),
      )
      .map((order) => viewOf(order, all))
      .filter(({ settled }) => !stype || !!settled === (stype === 'settled'))
    const valueOf = SORTS[orderby.replace(/^-/, '')]
    // A leading minus turns the order round: with "-allfee", 8 comes before 5. An unknown or empty
    // name leaves the rows as they were.
    if (valueOf) orders.sort((a, b) => (valueOf(a) - valueOf(b)) * (orderby.startsWith('-') ? -1 : 1))
    return { ...paged(orders, request), ismaster: true }
  },
  'zone/getOrderItemZoneExtends': ({ bozeid }, context) => {
    // The id is looked up among the agent's own orders only, so another order is refused as not
    // existing.
    const big = agentsOrders(context).find((order) => order.big.id === Number(bozeid))?.big
    if (!big) throw new Refusal('订单不存在')
    const items = linesOf(big).map(({ order, item }) => ({
      key: String(item.id),
      name: item.name,
      att: propertiesOf(item),
      sup: order.supplier?.name ?? '',
      price: item.price,
      quantity: item.quantity,
      sumprice: item.sumprice,
    }))
    const sumprice = big.productfee ?? 0
    // The price is the average per unit: 90 for 30 units gives 3.
    return { items, quantity: big.bigorderquantity, sumprice, price: sumprice / big.bigorderquantity }
  },
})
