import { useUnfolding } from '@/components/list/unfolding'
import { asList } from '@/services/format/list'
import { formatDate } from '@/services/format/time'
import { $monitor } from '@/services/monitor'
import type { ApiRequest } from '@/types/contract'
import type { LogisticsEvent } from '@/types/orders/order'

const nowhere = (): LogisticsEvent[] => [{ time: formatDate(new Date(), 'yyyy-MM-dd hh:mm:ss'), event: '暂无物流信息' }]

/** Where the parcel of a listed order has been: shown and hidden by `toggleWay`, drawn by `parcel-way`. */
export function useParcelWay(order: () => object, parcel: () => ApiRequest<'user/getLogisticsData'>) {
  const way = useUnfolding(order, async (call) => {
    const reply = await call('user/getLogisticsData', parcel())
    // only an answer can say that there is nothing yet
    if (!reply || reply.code) return
    const events = asList(reply.data?.timeline)
    return events.length ? { events, number: reply.data?.express_no } : { events: nowhere() }
  })

  function toggleWay(): void {
    void $monitor({ content: '获取物流动态' })
    void way.toggle()
  }

  return { way, toggleWay }
}

export type ParcelWay = ReturnType<typeof useParcelWay>['way']
