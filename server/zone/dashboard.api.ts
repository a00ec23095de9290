/*
 * Computes the figures of the zone dashboard, for orders and for users. Orders are narrowed by
 * period and rule first, and the same summing function then serves both the totals and the table
 * row of each rule. User figures come from running the list of users through one filter per
 * figure, and each figure links to the user page with that filter.
 */
import { formatMoney } from '../../src/services/format/money'
import { handle } from '../core/handlers'
import { bundlesIn, byBuyer } from '../sites/customers'
import { zoneRules } from './rules'
import { areasOf, fits, userworks, zoneUsers } from './users'
import { agentsOrders, inPeriod, profitOf, turnoverOf, type RuledOrder } from './zone-orders'

const sumsOf = (orders: RuledOrder[]) => ({
  count: orders.length,
  buyers: byBuyer(orders).length,
  bundles: bundlesIn(orders),
  turnover: formatMoney(turnoverOf(orders)),
  profit: formatMoney(profitOf(orders)),
})
/**
 * Apart from `name`, the keys have to match the fields of sumsOf; their order is the order of the
 * columns.
 */
const COLUMNS = { name: '规则', count: '订单数', buyers: '下单用户', bundles: '扎数', turnover: '交易额', profit: '收益' }

/** Each figure of users is the count of one filter of the list of users. */
const SELECTIONS: Record<string, Record<string, string>> = {
  vipcount: { vip: '1' },
  unvipcount: { vip: '0' },
  allusercount: {},
  newusercount: { habit: 'new' },
  normalusercount: { habit: 'normal' },
  unnormalusercount: { habit: 'leave30|leave60' },
  leave30usercount: { habit: 'leave30' },
  leave60usercount: { habit: 'leave60' },
  znotdata: { work: 'none' },
  ...Object.fromEntries(userworks.map(({ id, key }) => [key, { work: String(id) }])),
}

handle({
  'zone/getDashboardOrdersV2': (filter, context) => {
    // An empty or missing rule id becomes 0 or NaN, and both mean all rules.
    const rid = Number(filter.rid)
    const orders = agentsOrders(context).filter(({ big, rule }) => inPeriod(big.date.date, filter) && (!rid || rule.id === rid))
    const { count, buyers, bundles, turnover, profit } = sumsOf(orders)
    const rules = zoneRules(context.device).map(({ id, name }) => ({ id, name }))
    // With no orders the average divides by 1 instead of 0. The table keeps a row for a rule
    // without orders, and a chosen rule leaves just its own row.
    return {
      statis: [
        { title: '订单数', value: count, suffix: '单' },
        { title: '下单用户', value: buyers, suffix: '人' },
        { title: '花材数量', value: bundles, suffix: '扎' },
        { title: '交易额', value: turnover, prefix: '￥' },
        { title: '客单价', value: formatMoney(Number(turnover) / (count || 1)), prefix: '￥' },
        { title: '收益', value: profit, prefix: '￥', ismaster: true },
      ],
      rules: [{ id: '', name: '全部规则' }, ...rules],
      titles: Object.entries(COLUMNS).map(([field, title]) => ({ field, title })),
      tables: rules
        .filter(({ id }) => !rid || id === rid)
        .map(({ id, name }) => ({ name, ...sumsOf(orders.filter(({ rule }) => rule.id === id)) })),
    }
  },
  'zone/getDashboardUsers': (filter, context) => {
    const users = zoneUsers(context)
    // The figure's own parameters are spread last and win over the same fields of the request's
    // filter. A count of zero stays a bare 0, without a link.
    const statis = Object.entries(SELECTIONS).map(([key, param]) => {
      const value = users.filter((user) => fits(user, { ...filter, ...param })).length
      return [key, value && { value, url: { turl: '/pages/zone/user', param } }]
    })
    // The areas come from all users, whatever the filter.
    return { statis: Object.fromEntries(statis), areaids: areasOf(users) }
  },
})
