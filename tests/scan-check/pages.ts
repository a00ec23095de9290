/*
 * Supplies two order pages with a sent order made beforehand; the names in braces in an address
 * stand for values of that order.
 */
import { pastOrder } from '../orders/sample-orders'
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  {
    address: '/pages/me/order/scan?boid={boid}',
    as: 'buyer',
    shows: '数量',
    storage: { guides: { me_order_scan: true } },
    async prepare(server) {
      const order = await pastOrder(server, 'sent')
      const [first, second] = (await server.api('user/getOrderScan', { boid: order.boid })).items[0].items
      // Reads the whole first item and one label of the second, so the page has scans to show when
      // it opens.
      for (const code of [...first.barcodes, second.barcodes[0]]) await server.api('user/updateOrderScan', { code })
      return order
    },
  },
  {
    address: '/pages/me/order/casedetail?case_no={number}-1',
    as: 'buyer',
    shows: '装箱数量',
    prepare: (server) => pastOrder(server, 'sent'),
  },
]
