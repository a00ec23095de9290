/*
 * Four samples of the pages around one claim. They share `claimed`, which signs in a buyer and
 * prepares an order in that state; the ids it yields bear the names of the placeholders in the
 * addresses.
 */
import { pastOrder } from '../orders/sample-orders'
import type { Sample } from '../support/samples'

const claimed = { as: 'buyer', prepare: (server) => pastOrder(server, 'claimed') } satisfies Partial<Sample>

export const samples: Sample[] = [
  { ...claimed, address: '/pages/me/order/aftersales?id={id}&itemid={itemid}', shows: '撤销申请' },
  { ...claimed, address: '/pages/me/order/aftersales_detail?id={id}&itemid={itemid}', shows: '问题描述' },
  { ...claimed, address: '/pages/me/order/aftersales_connect?id={id}&itemid={itemid}&aftersalestype=1', shows: '供货商赔偿金额' },
  { ...claimed, address: '/pages/me/order/aftersales_deprecate?id={id}&itemid={itemid}&cur=aftersale', shows: '示例图片' },
]
