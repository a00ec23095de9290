/*
 * Lists the day's flash sales, worked out from the products on each request. salesOf keeps the
 * products that have a slot and sorts them; both handlers then filter and page its result. The V2
 * request also brings the three slots and the categories to choose from.
 */
import { formatDate } from '../../src/services/format/time'
import { ENDED, RUNNING, type ListedSale, type Slot } from '../../src/types/flash-sales/sale.api'
import type { Device } from '../core/devices'
import { handle, paged } from '../core/handlers'
import { classifies } from '../product/catalogue/varieties'
import { products, stationOf } from '../product/products'
import { saleOf, slotOf, slotTimes } from './sales'

/** Today's sales, or those of one slot: what runs first, what is sold out last. */
export const salesOf = (device: Device, slot?: Slot): ListedSale[] =>
  [...products(device).values()]
    .filter((product) => slotOf(product) && (!slot || slotOf(product) === slot))
    .map((product) => ({ ...saleOf(device, product)!, warehouse: stationOf(product) }))
    .sort((a, b) => Number(b.status === RUNNING) - Number(a.status === RUNNING) || Number(a.sellout) - Number(b.sellout))

function slotRecord(slot: Slot) {
  // The first slot starts at hour -1, which is 23:00 of the evening before.
  const { start, status } = slotTimes(slot)
  return { time: formatDate(new Date(start), 'hh:mm'), status: status === RUNNING ? '抢购中' : status === ENDED ? '已结束' : '即将开始' }
}

handle({
  'mall/getSecProductsV2': (request, { device }) => {
    // Kept apart from the filter by cid, so that classify still offers the slot's other categories
    // once one is chosen. Without a tag, all slots are included.
    const sales = salesOf(device, request.tag)
    return {
      ...paged(
        sales.filter(({ classifyid }) => !request.cid || classifyid === Number(request.cid)),
        request,
      ),
      onedates: slotRecord('first'),
      secdates: slotRecord('second'),
      thirddates: slotRecord('third'),
      classify: classifies.filter(({ id }) => sales.some(({ classifyid }) => classifyid === id)),
    }
  },
  'mall/getSecProducts': (request, { device }) => {
    // '1,2' becomes [1, 2]. A missing parameter becomes NaN, which matches no status and gives an
    // empty list.
    const states = String(request.q__status__in).split(',').map(Number)
    return paged(
      salesOf(device).filter(({ status }) => states.includes(status!)),
      request,
    )
  },
})
