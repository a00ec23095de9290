/*
 * Lists the message and contract pages to be sampled, each with its user and an expected text.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/message/list', as: 'buyer', shows: '降温提醒' },
  {
    address: '/pages/message/chat?bigorder_id={id}',
    as: 'buyer',
    shows: '质检时发现',
    // The order is made by `prepare`; its `id` bears the name that stands in braces in the
    // address.
    prepare: async (server) => ({ id: await server.steer('feedbackOrder') }),
  },
  { address: '/pages/news/contract', as: 'supplier', shows: '我已阅读并同意协议内容，签字确认' },
]
