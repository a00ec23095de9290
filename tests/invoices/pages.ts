/*
 * Lists the invoice pages to sample; two of them first fetch a finished order, whose boid their
 * addresses name in braces.
 */
import { pastOrder } from '../orders/sample-orders'
import type { Sample } from '../support/samples'

const finished = { as: 'buyer', prepare: (server) => pastOrder(server, 'finished') } satisfies Partial<Sample>

export const samples: Sample[] = [
  { ...finished, address: '/pages/me/order/invoice/ready?boid={boid}', shows: '物流费' },
  { ...finished, address: '/pages/me/order/invoice/edituser?boid={boid}&oids={id},alltransportfee', shows: '共2张发票' },
  { address: '/pages/me/order/invoice/list', as: 'buyer', shows: '重新开票' },
]
