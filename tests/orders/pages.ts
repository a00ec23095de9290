/*
 * Lists the order pages with the account, a text each shows and, where needed, a past order to
 * prepare, whose boid and id fill the placeholders in the address.
 */
import type { Sample } from '../support/samples'
import { pastOrder } from './sample-orders'

export const samples: Sample[] = [
  { address: '/pages/me/order/biglist', as: 'buyer', shows: '实付：' },
  { address: '/pages/me/order/detail?id={id}', as: 'buyer', shows: '订单编号', prepare: (server) => pastOrder(server, 'sent') },
  { address: '/pages/me/order/aggregation', shows: '集采订单', still: true },
  { address: '/pages/me/order/comment?id={id}', as: 'buyer', shows: '单笔小计', prepare: (server) => pastOrder(server, 'finished') },
  { address: '/pages/me/order/collectorder', as: 'buyer', shows: '需求数' },
  { address: '/pages/me/order/ruku?bids={boid}', as: 'hourshop', shows: '采购价', prepare: (server) => pastOrder(server, 'claimed') },
  {
    address: '/pages/me/order/confirmruku',
    as: 'hourshop',
    shows: '采购价',
    prepare: (server) => pastOrder(server, 'claimed'),
    // This address carries no id: the lines to take in come from storage, so the prepared itemid
    // goes there.
    storage: ({ itemid }) => ({ 'ruku-items': [{ itemid, quantity: '5', price: '19.9', pid: '' }] }),
  },
]
