/*
 * Lists address and map pages as samples, each with a text it shows; entries without `as` name no
 * account.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/address/list', as: 'buyer', shows: '默认' },
  { address: '/pages/me/address/edit?id=1001', as: 'buyer', shows: '提交' },
  { address: '/pages/utils/choose-location?longitude=102.8&latitude=24.88', shows: '农贸市场' },
  { address: '/pages/utils/choose-area?from=home', shows: '安徽省' },
]
