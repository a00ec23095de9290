/*
 * Lists the purchase pages with the user and a text to expect, and fills some of them beforehand.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/mall/shopcart', as: 'vip', shows: '全选' },
  {
    address: '/pages/mall/colshopcart',
    as: 'vip',
    shows: '批次：',
    async prepare({ api }) {
      for (const product_id of [1010, 1011, 2010]) await api('user/addShopCart', { product_id, quantity: 10, itemtype: 'collects' })
    },
  },
  { address: '/pages/mall/frequently?tab=frequent', as: 'buyer', shows: '库存:' },
  {
    address: '/pages/mall/fast',
    as: 'buyer',
    shows: '保存为常购清单',
    // Takes the id from the user's saved lists and exports the first, so that there is something
    // on the page to save.
    async prepare({ api }) {
      const { items } = await api('mall/getFastOftenList')
      await api('mall/doFastPurchase', { puid: items[0].id, action: 'export' })
    },
  },
  { address: '/pages/other/listing', as: 'buyer', shows: '立即采购' },
]
