import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { formatDate } from '@/services/format/time'
import { $monitor } from '@/services/monitor'
import type { BigOrder, Shipment } from '@/types/orders/order'
import { flip } from './marks'

const CITY_DELIVERY = 'zuvwl'

/** Shows where the parcel of a big order has been, or hides it; it is asked for once. */
export async function showWay(big: BigOrder, parcel: Shipment): Promise<void> {
  void $monitor({ content: '获取物流动态' })
  flip(big, 'showlogistic')
  if (!big.showlogistic || big.logisticsItems) return
  const { key, id, logisticnum = '' } = parcel
  $doing()
  const reply = await $callapi('user/getLogisticsData', {
    lognum: key === CITY_DELIVERY ? big.bigordernum : logisticnum,
    logtype: key ?? '',
    logid: id ?? '',
  })
  $done()
  const timeline = asList(reply?.data?.timeline)
  big.logisticsItems = timeline.length ? timeline : [{ time: formatDate(new Date(), 'yyyy-MM-dd hh:mm:ss'), event: '暂无物流信息' }]
  if (timeline.length) parcel.express_no = reply?.data?.express_no
}
