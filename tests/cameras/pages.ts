/*
 * One sample, the camera page at its bare address.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [{ address: '/pages/tools/nvrlive', shows: '一号分拣线' }]
