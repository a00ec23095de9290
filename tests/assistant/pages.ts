/*
 * Two samples of one page for a buyer; the second has a question asked on the server first.
 */
import type { Sample } from '../support/samples'

const asked =
  (question: string): Sample['prepare'] =>
  (server) =>
    server.steer('askAssistant', question)

export const samples: Sample[] = [
  { address: '/pages/zai/index', as: 'buyer', shows: '嗨！我是您的AI助手 Mirva' },
  { address: '/pages/zai/index?chatid={id}', as: 'buyer', shows: '猜你想问', prepare: asked('今天玫瑰什么价格？') },
]
