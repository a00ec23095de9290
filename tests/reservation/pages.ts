/*
 * Opens the hall as a buyer and looks for its countdown.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [{ address: '/pages/mall/premall', as: 'buyer', shows: '休市倒计时' }]
