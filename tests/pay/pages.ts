import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/utils/wxapay?id=7', shows: '正在支付请稍等...', still: true },
  {
    address: '/pages/utils/expay?key={key}',
    as: 'buyer',
    shows: '支付',
    prepare: async ({ steer }) => ({ key: await steer('proxyOrder') }),
  },
]
