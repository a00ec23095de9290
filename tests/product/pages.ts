/*
 * Names the product page's sample address, user and expected text.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [{ address: '/pages/mall/detail?pid=1011', as: 'buyer', shows: '卡罗拉' }]
