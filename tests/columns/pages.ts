/*
 * Lists the column pages to open as staff, each with a text it must show.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  {
    address: '/pages/mall/reccolumn',
    as: 'staff',
    shows: '老周选花',
    prepare: ({ api }) => api('user/addUserCollection', { model: 'reccolumn', objid: 7 }),
  },
  { address: '/pages/mall/reccolumndetails?recid=5', as: 'staff', shows: '卡罗拉' },
]
