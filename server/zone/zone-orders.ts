/*
 * Picks the orders that fall to a zone and works out what they bring in. An order gets its rule
 * attached in zoneOrders, and earningsOf needs that rule for its rate, so the sums take ruled
 * orders only. agentsOrders checks the account first and throws before any order is read.
 */
import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import { RULE_STATUS } from '../../src/types/zone/rule.api'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { daysAgo, Refusal, signedIn, type Context } from '../core/handlers'
import type { MarketOrder } from '../orders/market-orders'
import { liveOrders } from '../sites/customers'
import { covers, zoneRules, type StoredRule } from './rules'

export type RuledOrder = MarketOrder & { rule: StoredRule }

export const isZoneAgent = ({ user }: Account): boolean => !!user.flag?.includes('[zone]')

export function zoneAgent(context: Context): Account {
  const account = signedIn(context)
  if (!isZoneAgent(account)) throw new Refusal('您不是区域代理')
  return account
}

/** The orders that go to an area of an enabled rule, the newest first. */
export function zoneOrders(device: Device): RuledOrder[] {
  const rules = zoneRules(device).filter(({ status }) => status === RULE_STATUS.on)
  return liveOrders(device).flatMap((order) => {
    // The first enabled rule that covers the area wins, so an order is counted once even where
    // rules overlap.
    const rule = rules.find(({ areas }) => covers(areas, Number(order.big.addr?.area?.id)))
    return rule ? [{ ...order, rule }] : []
  })
}

/** The same, for the signed-in agent only. */
export const agentsOrders = (context: Context): RuledOrder[] => (zoneAgent(context), zoneOrders(context.device))

/** of the freight, what the carrier gets */
const CARRIAGE = 0.85

/**
 * With a freight of 100, a shortfee of 10, a productfee of 200 and a crate of 5, the carrier gets
 * 85, transprofit is 100 + 10 - 85 = 25, and areaprofit1 is 200 × 5 × 0.01 = 10.
 */
export function earningsOf({ big, rule }: RuledOrder) {
  const { alltransportfee: trstotal = 0, shortfee = 0 } = big
  const transfee = multiplyMoney(trstotal, CARRIAGE)
  return {
    trstotal,
    shortfee,
    transfee,
    transprofit: subtractMoney(addMoney(trstotal, shortfee), transfee),
    areaprofit1: multiplyMoney(big.productfee, rule.crate, 0.01),
  }
}

export const turnoverOf = (orders: RuledOrder[]): number => addMoney(...orders.map(({ big }) => big.allfee))
export const profitOf = (orders: RuledOrder[]): number =>
  addMoney(...orders.map(earningsOf).flatMap(({ transprofit, areaprofit1 }) => [transprofit, areaprofit1]))

/** Whether a day lies in a preset, or else between the two dates; an empty bound is open. */
export function inPeriod(
  day: string,
  { datekey, startDate, endDate }: { datekey?: string; startDate?: string; endDate?: string },
): boolean {
  // A known datekey outweighs both dates; an unknown one is ignored and the dates decide.
  if (datekey === 'today' || datekey === 'yesterday') return day === daysAgo(datekey === 'today' ? 0 : 1).date
  if (datekey === 'thismonth') return day.startsWith(daysAgo(0).date.slice(0, 7))
  // Days are compared as text, which follows the calendar as long as year, month and day stand in
  // that order with leading zeros. Both bounds are included.
  return (!startDate || day >= startDate) && (!endDate || day <= endDate)
}
