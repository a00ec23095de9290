/*
 * Reports how many pieces sellers sold in a period, as a list with a total per seller and as one
 * seller's list by product. Both handlers go through salesOf, which checks the user's permission,
 * turns the period into days with daysOf and adds up soldOn for each product and day.
 */
import type { Supplier } from '../../src/types/product/product'
import type { Period } from '../../src/types/supplier/figures.api'
import { daysAgo, handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { suppliers } from '../product/catalogue/sellers'
import { attributeText, goodsOf, soldOn } from './goods'

const DAYS: Record<string, number> = { last7: 7, last30: 30 }
/** days for which sales are kept */
const HISTORY = 366

function daysOf({ datekey, startdate, enddate }: Period): string[] {
  const last = (count: number) => Array.from({ length: count }, (_, at) => daysAgo(at).date)
  // A diy period with a date missing ends up here too; its key has no entry in DAYS, so it gives
  // today alone.
  if (datekey !== 'diy' || !startdate || !enddate) return last(DAYS[datekey] ?? 1)
  const [from, to] = [startdate, enddate].sort()
  // Both ends count, and sorting them lets the dates come in either order. Days before the kept
  // history drop out.
  return last(HISTORY).filter((day) => day >= from! && day <= to!)
}

const sum = (quantities: number[]) => quantities.reduce((total, each) => total + each, 0)

function salesOf(context: Context, supplier: Supplier, period: Period) {
  if (!signedIn(context).user.flag?.includes('[canshowsupstatis]')) throw new Refusal('您没有查看卖家销量的权限')
  const days = daysOf(period)
  const items = goodsOf(context.device, supplier)
    .map((product) => ({ name: product.name, attr: attributeText(product), quantity: sum(days.map((day) => soldOn(product, day))) }))
    .filter(({ quantity }) => quantity)
  return { items, quantity: sum(items.map(({ quantity }) => quantity)) }
}

handle({
  'user/getSupplierStatis': (request, context) =>
    paged(
      suppliers.map((supplier) => ({ id: supplier.id, name: supplier.name, quantity: salesOf(context, supplier, request).quantity })),
      request,
    ),
  'user/getSupplierStatisDetail': (request, context) => {
    const supplier = suppliers.find(({ id }) => id === Number(request.supid))
    if (!supplier) throw new Refusal('卖家不存在')
    const { items, quantity } = salesOf(context, supplier, request)
    return { supplier, statis: { count: items.length, quantity }, items }
  },
})
