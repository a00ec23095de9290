/*
 * Lists the pages of the confirmation flow with the account, if any, that opens them and a text
 * they must show. A name in braces within an address, such as {cid}, stands for the field of that
 * name in what prepare returns.
 */
import { listed } from '../orders/sample-orders'
import type { Sample } from '../support/samples'

const citems = JSON.stringify([{ cid: 1011, quantity: 30 }])

export const samples: Sample[] = [
  { address: '/pages/mall/confirmcart?whid=1&cids=1,2', as: 'vip', shows: '总金额' },
  { address: '/pages/utils/choose-need', as: 'vip', shows: '花头要大' },
  {
    address: '/pages/utils/choose-logistics?rulecachekey={rulecachekey}',
    as: 'vip',
    shows: '冷链专车次日达',
    // The logistics page needs the key that comes with a price answer, so the cart is priced
    // first.
    prepare: ({ api }) => api('mall/getConfirmCart', { whid: 1, cartids: '1,2' }),
  },
  { address: '/pages/utils/choose-picksite?addressid=1001', as: 'buyer', shows: '斗南花市自提点' },
  {
    address: '/pages/mall/confirmcarthour?whid=1&cids={cid}',
    as: 'buyer',
    shows: '骑手专送',
    // The cart line's id is looked up on the server instead of being written into the address.
    prepare: (server) => listed(server, 'hours'),
  },
  {
    address: '/pages/mall/confirmcartpfm?itemtype=collects&whid=1&cartids={cid}',
    as: 'buyer',
    shows: '总金额',
    prepare: (server) => listed(server, 'collects'),
  },
  { address: '/pages/mall/collectconfirmcart?citems={citems}', as: 'buyer', shows: '打包费：', prepare: async () => ({ citems }) },
  { address: '/pages/mall/collectconfirmcart?guest=1&citems={citems}', shows: '填写收货人信息', prepare: async () => ({ citems }) },
  { address: '/pages/mall/makeorder', shows: '链接不完整', still: true },
]
