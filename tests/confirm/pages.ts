import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/mall/confirmcart?whid=1&cids=1,2', as: 'vip', shows: '总金额' },
  { address: '/pages/utils/choose-need', as: 'vip', shows: '花头要大' },
  {
    address: '/pages/utils/choose-logistics?rulecachekey={rulecachekey}',
    as: 'vip',
    shows: '冷链专车次日达',
    prepare: ({ api }) => api('mall/getConfirmCart', { whid: 1, cartids: '1,2' }),
  },
  { address: '/pages/utils/choose-picksite?addressid=1001', as: 'buyer', shows: '自提点' },
]
