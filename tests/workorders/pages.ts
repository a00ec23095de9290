/*
 * Sample pages of the work orders and the feedback form.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/workorder/list', as: 'buyer', shows: '已答复' },
  { address: '/pages/me/workorder/create', as: 'buyer', shows: /^工单分类:/ },
  {
    address: '/pages/me/workorder/detail?id={id}',
    as: 'buyer',
    shows: '客服小蔡',
    // The first work order in the list supplies the {id} above.
    prepare: async ({ api }) => (await api('user/getWorkorderList')).items[0],
  },
  { address: '/pages/other/feedback', shows: '联系方式', still: true },
]
