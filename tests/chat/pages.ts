/*
 * Two samples of a buyer's chat, without and with a target.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/chat/chat', as: 'buyer', shows: '客服小蔡' },
  { address: '/pages/chat/chat?target=9001', as: 'buyer', shows: '您想了解什么？' },
]
