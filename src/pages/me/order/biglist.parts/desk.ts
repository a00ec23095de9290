import { inject, provide, reactive, type InjectionKey } from 'vue'
import { doOrderAction } from '@/features/orders/actions'
import type { PageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'
import type { BigOrder, Order, OrderItem } from '@/types/orders/order'
import type { RebuyGroup } from '@/types/orders/order.api'
import { offer } from './rebuy'

/** What every part of the list can ask of its page. */
export type OrderDesk = ReturnType<typeof makeDesk>

const DESK: InjectionKey<OrderDesk> = Symbol('order desk')

function makeDesk(actions: PageActions) {
  const desk = reactive({
    /** a claim that waits until the rules have been read */
    claim: null as (() => unknown) | null,
    /** the goods that can be bought again */
    groups: [] as RebuyGroup[],

    /** Folds a big order, or unfolds it once its details are there; `force` loads it anew and leaves it unfolded. */
    async toggle(big: BigOrder, force = false): Promise<void> {
      void $monitor({ content: '大订单详情' })
      if (!force && (big.show || big.orders)) return void (big.show = !big.show)
      const reply = await actions.$send('user/getBigorderDetail', { bid: big.id })
      if (!reply?.data) return
      Object.assign(big, reply.data, { show: true, showorders: true })
      big.marked ??= { bought: new Set(), outer: new Set() }
      for (const order of asList(big.orders)) order.showorder = true
    },

    reload: (big: BigOrder) => desk.toggle(big, true),

    /** After an act on another page: what is unfolded is brought up to date unseen, the others when they are unfolded. */
    async renew(listed: () => BigOrder[]): Promise<void> {
      for (const big of listed()) if (!big.show) delete big.orders
      const renewed = listed().map(async ({ id, show }) => {
        const reply = show && (await askQuietly(actions, 'user/getBigorderDetail', { bid: id }))
        const big = listed().find((each) => each.id === id)
        if (!reply || !big) return
        const folded = asList(big.orders).flatMap((order) => (order.showorder ? [] : order.id))
        Object.assign(big, reply.data)
        for (const order of asList(big.orders)) order.showorder = !folded.includes(order.id)
      })
      await Promise.all(renewed)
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

export function provideDesk(actions: PageActions): OrderDesk {
  const desk = makeDesk(actions)
  provide(DESK, desk)
  return desk
}

export const useDesk = (): OrderDesk => inject(DESK)!
