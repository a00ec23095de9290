/*
 * Reports how many bundles were ordered through pickup sites, by site, period, month and buyer.
 * sitesOf settles whose sites the caller may see, and ordersOf narrows the live orders to those
 * sites, so most handlers serve keeper and regional agent alike. Totals are counted from all
 * matching orders before the list is cut into pages.
 */
import type { OwnSite } from '../../src/types/sites/site.api'
import { now } from '../core/clock'
import { handle, paged, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import type { MarketOrder } from '../orders/market-orders'
import { avatarOf } from '../sites/avatars'
import { between, bundlesIn, byBuyer, liveOrders, ordersAt } from '../sites/customers'
import { allSites, ownSite } from '../sites/pickup-sites'
import { isZoneAgent } from '../zone/zone-orders'

/** The regional agent looks after all sites, a keeper after his own. */
const sitesOf = (context: Context): OwnSite[] => (isZoneAgent(signedIn(context)) ? allSites(context.device) : [ownSite(context)])

/**
 * Orders are matched by the id of their pickup site.
 */
function ordersOf(context: Context): MarketOrder[] {
  const sites = sitesOf(context)
  return liveOrders(context.device).filter(({ big }) => sites.some(({ id }) => id === big.pickupsite?.id))
}

/**
 * Months are compared as text, year first: "2024-05-17" belongs to "2024-05".
 */
const monthOf = ({ big }: MarketOrder) => big.date.date.slice(0, 7)
const inMonth = (orders: MarketOrder[], month: string) => orders.filter((order) => monthOf(order) === month)

handle({
  'pickup/getPickAgent': ({ start, end, ...request }, context) => {
    // The period limits each site's quantity but not the list: a site without orders in it still
    // appears.
    const sites = sitesOf(context).map((site) => ({ ...site, quantity: bundlesIn(between(ordersAt(context.device, site), start, end)) }))
    return { ...paged(sites, request), stat: { quantity: bundlesIn(between(ordersOf(context), start, end)) } }
  },
  'pickup/getPicksiteAgentInfo': ({ start, end }, context) => {
    // Always the caller's own site, even for a regional agent.
    const pickupsite = ownSite(context)
    const orders = between(ordersAt(context.device, pickupsite), start, end)
    return { pickupsite, stat: { boct: orders.length, quantity: bundlesIn(orders) } }
  },
  'pickup/getPickAgentIncome': ({ key, ...request }, context) => {
    // Any key but 'lastmonth' means the current month. Setting day 0 also works from a long month:
    // 31 March becomes the last day of February.
    const day = new Date(now())
    // day 0 is the last of the month before
    if (key === 'lastmonth') day.setDate(0)
    const month = timeValue(day).date.slice(0, 7)
    return paged(
      sitesOf(context).map((site) => ({ ...site, quantity: { sumq: bundlesIn(inMonth(ordersAt(context.device, site), month)) } })),
      request,
    )
  },
  'pickup/getPickSiteIncome': ({ pid, start, end }, context) => {
    // The search covers only sites the caller looks after, so a keeper who asks for another's site
    // gets the same refusal as for an unknown id.
    const site = sitesOf(context).find(({ id }) => id === Number(pid))
    if (!site) throw new Refusal('自提点不存在')
    const orders = between(ordersAt(context.device, site), start, end)
    // One row for each month that has orders, in the order in which the months first turn up;
    // months without orders are missing. A month cut by start or end counts only its orders within
    // the period.
    const items = [...new Set(orders.map(monthOf))].map((month) => ({
      year: Number(month.slice(0, 4)),
      month: Number(month.slice(5)),
      sumq: bundlesIn(inMonth(orders, month)),
    }))
    return { ...site, items }
  },
  'pickup/getPicksiteAgentDetail': ({ selectdate, ...request }, context) => {
    // allv covers all months, while the entries are those of selectdate.
    const all = ordersOf(context)
    const entries = inMonth(all, selectdate).map(({ buyer, big }) => ({
      id: big.id,
      reason: `${buyer.user.name}在${big.pickupsite!.name}拼单`,
      quantity: big.bigorderquantity,
      created: big.date,
    }))
    return { ...paged(entries, request), allv: bundlesIn(all) }
  },
  'pickup/getPicksiteRefDetail': (request, context) => {
    // lasttime comes from orders at any site, lastpicktime from those at the caller's sites, so
    // they differ for a buyer who has since ordered elsewhere. find takes the first match, so it
    // relies on the order in which liveOrders gives them.
    const all = liveOrders(context.device)
    const invitees = byBuyer(ordersOf(context)).map(([newest]) => {
      const { id, user } = newest!.buyer
      return {
        id,
        icon: avatarOf(context.origin, id),
        name: user.name ?? '',
        code: user.code,
        lasttime: all.find(({ buyer }) => buyer.id === id)?.big.date,
        lastpicktime: newest!.big.date,
      }
    })
    return paged(invitees, request)
  },
})
