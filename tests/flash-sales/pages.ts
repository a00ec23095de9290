/*
 * One row for the sale page, matched by pattern because the percentage varies.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [{ address: '/pages/mall/seckill', as: 'buyer', shows: /已抢\d+%/ }]
