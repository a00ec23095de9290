import { inject, provide, reactive, type InjectionKey } from 'vue'
import { doOrderAction } from '@/features/orders/actions'
import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $goto } from '@/services/links/goto'
import { $monitor } from '@/services/monitor'
import type { BigOrder, Order, OrderItem } from '@/types/orders/order'
import type { RebuyGroup } from '@/types/orders/order.api'
import { offer } from './rebuy'

/** What every part of the list can ask of its page. */
export type OrderDesk = ReturnType<typeof makeDesk>

const DESK: InjectionKey<OrderDesk> = Symbol('order desk')

function makeDesk() {
  const desk = reactive({
    /** a claim that waits until the rules have been read */
    claim: null as (() => unknown) | null,
    /** the goods that can be bought again */
    groups: [] as RebuyGroup[],

    /** Folds a big order or unfolds it; `force` loads it anew and leaves it unfolded. */
    async toggle(big: BigOrder, force = false): Promise<void> {
      void $monitor({ content: '大订单详情' })
      big.show = force || !big.show
      if (!big.show || (big.orders && !force)) return
      $doing()
      const reply = await $callapi('user/getBigorderDetail', { bid: big.id })
      $done()
      if (!reply?.data) return
      Object.assign(big, reply.data, { show: true, showorders: true })
      for (const order of asList(big.orders)) order.showorder = true
    },

    reload: (big: BigOrder) => desk.toggle(big, true),

    claimFirst(big: BigOrder, order: Order, { id }: OrderItem): void {
      void $monitor({ content: '申请售后' })
      desk.claim = async () => {
        if (await doOrderAction(order, 'aftersales', id)) await desk.reload(big)
      }
    },

    claimSecond(order: Order, { id }: OrderItem): void {
      desk.claim = () => $goto(`/pages/me/order/aftersales?id=${order.id}&itemid=${id}&aftersalestype=2`)
    },

    async buyAgain({ id }: BigOrder): Promise<void> {
      $doing()
      const reply = await $callapi('user/doAnotherOrder', { bid: id })
      $done()
      if (reply?.data && !reply.code) desk.groups = offer(reply.data.groups)
    },
  })
  return desk
}

export function provideDesk(): OrderDesk {
  const desk = makeDesk()
  provide(DESK, desk)
  return desk
}

export const useDesk = (): OrderDesk => inject(DESK)!
