import { multiplyMoney } from '../../src/services/format/money'
import type { CartRow, Product } from '../../src/types/product/product'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { DAY } from '../core/handlers'
import { accountById } from '../core/session'
import { bigOrdersOf } from '../orders/orders'
import type { StoredOrder } from '../orders/stored-order'
import { firstGoods } from '../product/products'
import { moveMoney } from '../wallet/wallet'
import { community } from './community'
import { FIRST_POSTS } from './seed'
import type { Deed, StoredPost } from './stored-post'

/** the author's share of what is bought from a post */
const RATE = 0.02

/** Goods that somebody took from a post, and what became of them. */
export interface Referral extends Deed {
  id: number
  post: StoredPost
  product: Product
  quantity: number
  /** the buyer's orders up to this one were placed before */
  lastOrder: number
  order?: Pick<StoredOrder, 'received' | 'status'>
  /** yuan for the goods, once ordered */
  amount?: number
  paid?: number
}

export const rewardOf = ({ amount }: Referral): number => multiplyMoney(amount, RATE)

const referrals = marketSlice((device): Referral[] =>
  community(device)
    .posts.filter(({ id, goods }) => id <= FIRST_POSTS && goods?.type === 'product' && goods.ids.length)
    .flatMap((post) => {
      const product = firstGoods(device).find(({ id }) => id === post.goods!.ids[0])
      if (!product) return []
      return [0, 1, 2].map((stage) => {
        const quantity = 10 + stage * 15
        const ordered = { order: { status: 10 }, amount: multiplyMoney(product.price, quantity), paid: stage > 1 ? now() - DAY : undefined }
        return {
          id: post.id * 10 + stage,
          by: stage % 2 ? 2 : 10,
          at: post.at,
          post,
          product,
          quantity,
          lastOrder: Infinity,
          ...(stage ? ordered : {}),
        }
      })
    }),
)

/** Credits an addition to the purchase list to the post that its source names. */
export function creditSource(device: Device, buyer: Account, source: string | undefined, { product }: CartRow, quantity: number): void {
  const id = Number(/^SocialInfo:(\d+)$/.exec(source ?? '')?.[1])
  const post = id ? community(device).posts.find((each) => each.id === id) : undefined
  if (!post || post.by === buyer.id || quantity <= 0 || !post.goods?.ids.includes(product.id)) return
  const lastOrder = Math.max(0, ...bigOrdersOf(device, buyer).map((big) => big.id))
  referrals(device).unshift({ id: ++community(device).lastId, by: buyer.id, at: now(), post, product, quantity, lastOrder })
}

function findOrder(device: Device, referral: Referral, all: Referral[]): void {
  const later = bigOrdersOf(device, accountById(device, referral.by)!).filter(({ id }) => id > referral.lastOrder)
  for (const order of later.flatMap(({ orders }) => orders)) {
    const item = order.items.find(({ pid }) => pid === referral.product.id)
    const isCredited = all.some((other) => other.order === order && other.product.id === referral.product.id)
    if (item && !isCredited) return void Object.assign(referral, { order, amount: item.sumprice })
  }
}

/** All referrals, brought up to date with the buyers' orders: the reward is paid once the goods are received. */
export function settledReferrals(device: Device): Referral[] {
  const all = referrals(device)
  for (const referral of all) {
    if (!referral.order) findOrder(device, referral, all)
    if (referral.paid || !referral.order?.received) continue
    referral.paid = now()
    moveMoney(device, accountById(device, referral.post.by)!, rewardOf(referral), '视频奖励')
  }
  return all
}
