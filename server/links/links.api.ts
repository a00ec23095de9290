import { randomUUID } from 'node:crypto'
import type { NavInfo } from '../../src/types/links/links.api'
import { Refusal, handle } from '../core/handlers'

const targets: Record<string, NavInfo> = {
  market: { type: 'url', url: '/h5/market', title: '斗南花市行情', full: true },
  news: { type: 'url', url: '/pages/news/list' },
  // the link gives back what the user decides
  consent: { type: 'url', url: '/pages/news/detail?tag=traderule&agreement=1', select: true },
  supsign: { type: 'url', url: '/pages/news/detail?tag=supprotocol&esign=1', select: true },
}

handle({
  'pre/getNavInfo': ({ target }) => {
    const info = Object.hasOwn(targets, target) ? targets[target] : undefined
    if (!info) throw new Refusal(`没有目标 ${target}`)
    return info
  },
  // the page behind the address knows the user by the key
  'user/readyOpenUrl': ({ url }, { device }) => {
    const address = new URL(url)
    if (device.account) address.searchParams.set('login', randomUUID())
    return { url: address.href }
  },
})
