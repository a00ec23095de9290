/*
 * One sample, a buyer's page that must show roses.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [{ address: '/pages/home/collectpicklist', as: 'buyer', shows: '玫瑰' }]
