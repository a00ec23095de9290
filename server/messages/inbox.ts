/*
 * Turns a fixed set of seeds into an account's inbox and lets other code read and extend it.
 * tellUser and the marking handler change the array in place, so both need inboxOf to hand back
 * the same array on later calls.
 */
import type { Message } from '../../src/types/messages/message.api'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { daysAgo } from '../core/handlers'

type Seed = [days: number, title: string, content: string, link?: string]

/**
 * Counts places after sorting: the seeds aged 0.02, 0.3 and 1 start unread, while a supplier's
 * contract, aged 2, lands on place 3 and starts read.
 */
const UNREAD = 3
const seeds: Seed[] = [
  [
    0.02,
    'AI助手 Mirva 上线了',
    '比价格、认品种、问养护，都可以问问 Mirva。按住说话也行，她会从今天在售的鲜花里为您挑选。',
    '/pages/zai/index',
  ],
  [0.3, '客服给您留了言', '您的专属客服小蔡已上线，订单、物流和售后的问题都可以在线沟通。', '/pages/chat/chat'],
  [1, '您的订单已发货', '您昨天采购的鲜花已打包发出，到货后请及时开箱醒花，并在 24 小时内确认品质。', '/pages/me/order/biglist'],
  [4, '降温提醒', '本周多地降温，建议下单时选择保温包装。'],
  [11, '交易规则更新', '等级标准和售后时效有所调整，请在下次采购前查看最新的交易规则。', '/pages/news/detail?tag=traderule'],
  [45, '欢迎来到 Vandoro', '产地直采，当日采摘，祝您生意兴隆。'],
]
const forSuppliers: Seed = [2, '请签署供货商协议', '为保障双方权益，请阅读供货商协议并签字确认。', '/pages/news/contract']

/** A user's messages, newest first. */
export const inboxOf = userSlice((account): Message[] =>
  [...seeds, ...(account.user.supplier ? [forSuppliers] : [])]
    .sort(([a], [b]) => a - b)
    .map(([days, title, content, link], at) => ({ id: at + 1, title, content, link, created: daysAgo(days), isreaded: at >= UNREAD })),
)

export const unreadMessages = (device: Device, account: Account): number =>
  inboxOf(device, account).filter(({ isreaded }) => !isreaded).length

export function tellUser(device: Device, account: Account, message: Pick<Message, 'title' | 'content' | 'link'>): void {
  const inbox = inboxOf(device, account)
  // Nothing here removes messages, so length + 1 is a free id: six seeds, then 7.
  inbox.unshift({ ...message, id: inbox.length + 1, created: daysAgo(0), isreaded: false })
}
