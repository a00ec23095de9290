/*
 * Lists the supplies pages with a text each must show. Pages that need a cart or an order prepare
 * it on the sample server, and the returned keys fill the placeholders in the address.
 */
import type { ShopOrder } from '../../src/types/supplies/order.api'
import type { Sample, SampleServer } from '../support/samples'
import { fillCart, ordersOf, unpaidOrder } from './prepare'

/**
 * Picks the first order whose given field is truthy, so the sample data must hold such an order;
 * otherwise reading its id throws.
 */
const orderWith = (field: keyof ShopOrder) => async (server: SampleServer) => ({
  id: (await ordersOf(server)).find((order) => order[field])!.id,
})

export const samples: Sample[] = [
  { address: '/pages/shop/list', shows: '雾面欧雅纸' },
  { address: '/pages/shop/detail?id=1', as: 'buyer', shows: '商品属性' },
  { address: '/pages/shop/store?id=1', as: 'buyer', shows: '薄利多销' },
  { address: '/pages/shop/shopcart', as: 'buyer', shows: '园艺剪刀', prepare: fillCart },
  { address: '/pages/shop/confirmorder?cartids={cartids}', as: 'buyer', shows: '物流类型', prepare: fillCart },
  { address: '/pages/shop/order/orderlist', as: 'buyer', shows: '取消订单', prepare: unpaidOrder },
  { address: '/pages/shop/order/detail?oid={id}', as: 'buyer', shows: '售后信息', prepare: orderWith('aftersales') },
  { address: '/pages/shop/order/aftersales?oid={id}', as: 'buyer', shows: '卖家处理回馈', prepare: orderWith('aftersales') },
  { address: '/pages/shop/order/comment?id={id}', as: 'buyer', shows: '评分', prepare: orderWith('commentable') },
]
