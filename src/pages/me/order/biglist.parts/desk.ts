import { inject, provide, reactive, type InjectionKey } from 'vue'
import { doOrderAction } from '@/features/orders/actions'
import type { PageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { asList } from '@/services/format/list'
import { askDetails, noteOnRow, renewRows } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { ApiResult } from '@/types/contract'
import type { BigOrder, Order, OrderItem } from '@/types/orders/order'
import type { RebuyGroup } from '@/types/orders/order.api'
import { offer } from './rebuy'

/** What every part of the list can ask of its page. */
export type OrderDesk = ReturnType<typeof makeDesk>

const DESK: InjectionKey<OrderDesk> = Symbol('order desk')

/** New sub-orders are unfolded, the others stay as they are. */
function detailsOf(big: BigOrder, reply: Pick<ApiResult<BigOrder>, 'data'> | null): Partial<BigOrder> | undefined {
  if (!reply?.data) return undefined
  const orders = renewRows(asList(big.orders), asList(reply.data.orders))
  for (const order of orders) if (order.showorder === undefined) noteOnRow(order, { showorder: true })
  return { ...reply.data, orders }
}

/** `noteAct` hears of each act with which an order may leave the list. */
function makeDesk(actions: PageActions, noteAct: () => void) {
  const desk = reactive({
    /** a claim that waits until the rules have been read */
    claim: null as (() => unknown) | null,
    /** the goods that can be bought again */
    groups: [] as RebuyGroup[],

    /** Folds a big order, or unfolds it once its details are there; `force` loads it anew and leaves it unfolded. */
    async toggle(big: BigOrder, force = false): Promise<void> {
      void $monitor({ content: '大订单详情' })
      if (!force && (big.show || big.orders)) return void (big.show = !big.show)
      if (!(await askDetails(big, async () => detailsOf(big, await actions.$send('user/getBigorderDetail', { bid: big.id }))))) return
      const marked = big.marked ?? { bought: new Set<number>(), outer: new Set<number>() }
      noteOnRow(big, { show: true, showorders: true, marked })
    },

    noteAct,
    reload(big: BigOrder): Promise<void> {
      noteAct()
      return desk.toggle(big, true)
    },

    /** After an act on another page: what is unfolded is brought up to date unseen, the others when they are unfolded. */
    async renew(listed: () => BigOrder[]): Promise<void> {
      for (const big of listed()) if (!big.show) delete big.orders
      const ask = (big: BigOrder) => async () => detailsOf(big, await askQuietly(actions, 'user/getBigorderDetail', { bid: big.id }))
      await Promise.all(listed().map((big) => big.show && askDetails(big, ask(big))))
    },

    claimFirst(big: BigOrder, order: Order, { id }: OrderItem): void {
      void $monitor({ content: '申请售后' })
      desk.claim = async () => {
        if (await doOrderAction(actions, order, 'aftersales', id)) await desk.reload(big)
      }
    },

    claimSecond(order: Order, { id }: OrderItem): void {
      desk.claim = () => actions.$goto(`/pages/me/order/aftersales?id=${order.id}&itemid=${id}&aftersalestype=2`)
    },

    async buyAgain({ id }: BigOrder): Promise<void> {
      const reply = await actions.$send('user/doAnotherOrder', { bid: id })
      if (reply?.data) desk.groups = offer(reply.data.groups)
    },
  })
  return desk
}

export function provideDesk(actions: PageActions, noteAct: () => void): OrderDesk {
  const desk = makeDesk(actions, noteAct)
  provide(DESK, desk)
  return desk
}

export const useDesk = (): OrderDesk => inject(DESK)!
