/*
 * Shows and hides the tracking events of a big order, and loads them the first time they are
 * shown. Both the events and the open state are kept on the order's own record.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { formatDate } from '@/services/format/time'
import { $monitor } from '@/services/monitor'
import type { BigOrder, Shipment } from '@/types/orders/order'
import { flip } from './marks'

const CITY_DELIVERY = 'zuvwl'

/** Shows where the parcel of a big order has been, or hides it; it is asked for once. */
export async function showWay({ $send }: PageActions, big: BigOrder, parcel: Shipment): Promise<void> {
  void $monitor({ content: '获取物流动态' })
  flip(big, 'showlogistic')
  // The mark has just been flipped, so this stops both on hiding and when events are already
  // there.
  if (!big.showlogistic || big.logisticsItems) return
  const { key, id, logisticnum = '' } = parcel
  const reply = await $send('user/getLogisticsData', {
    lognum: key === CITY_DELIVERY ? big.bigordernum : logisticnum,
    logtype: key ?? '',
    logid: id ?? '',
  })
  const timeline = asList(reply?.data?.timeline)
  // An empty timeline is replaced by one entry with the current time, so the list has something to
  // show and counts as loaded.
  big.logisticsItems = timeline.length ? timeline : [{ time: formatDate(new Date(), 'yyyy-MM-dd hh:mm:ss'), event: '暂无物流信息' }]
  if (timeline.length) big.express_no = reply?.data?.express_no
}
