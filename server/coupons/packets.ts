import { randomUUID } from 'node:crypto'
import type { PacketCoupon } from '../../src/types/coupons/wallet.api'
import type { Account } from '../core/accounts'
import { marketSlice, type Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { handOver, isOver, unused, type Held } from './coupons'

interface Item {
  id: number
  coupon: Held
  left: number
  takers: Set<number>
  revoked?: boolean
}

/** Coupons that their holder has set aside for others. */
interface Packet {
  giver: number
  /** one person takes everything; else each person one coupon */
  all: boolean
  items: Item[]
}

const MOST_SINGLY = 20

const packets = marketSlice(() => new Map<string, Packet>())
/** collected under the same call as offers, so their ids lie apart */
let lastId = 900_000

/** Takes the coupons from their holder; answers the key under which others find them. */
export function makePacket(device: Device, giver: Account, wanted: { cid: number; count: number }[], all: boolean): string {
  const counts = new Map<Held | undefined, number>()
  for (const { cid, count } of wanted ?? []) {
    const coupon = unused(device, giver).find(({ id }) => id === Number(cid))
    if (!coupon || coupon.is_redpacket) throw new Refusal('优惠券已使用、已赠送或已过期')
    counts.set(coupon, (counts.get(coupon) ?? 0) + count)
    if (!Number.isInteger(count) || count < 1 || counts.get(coupon)! > coupon.uccount!) throw new Refusal('数量不足')
  }
  const items = [...counts].map(([coupon, left]): Item => ({ id: ++lastId, coupon: coupon!, left, takers: new Set() }))
  if (!items.length) throw new Refusal('请选择优惠券')
  if (!all && items.reduce((sum, { left }) => sum + left, 0) > MOST_SINGLY) throw new Refusal(`一次最多赠送${MOST_SINGLY}张`)
  for (const { coupon, left } of items) coupon.uccount! -= left
  const key = randomUUID()
  packets(device).set(key, { giver: giver.id, all, items })
  return key
}

/** Why a user gets nothing of these coupons; "" where there is something. */
function barred({ giver, all, items }: Packet, item: Item, user: number | undefined): string {
  if (item.revoked) return '已撤回'
  if (!item.left) return '已领完'
  if (isOver(item.coupon)) return '已过期'
  if (user === giver) return ''
  const takers = items.flatMap(({ takers }) => [...takers])
  if (all) return takers.some((id) => id !== user) ? '已被领取' : ''
  return takers.includes(user!) ? '限领一张' : ''
}

export function packetCoupons(device: Device, key: string | undefined): PacketCoupon[] {
  const packet = packets(device).get(key ?? '')
  const user = device.account?.id
  return (packet?.items ?? []).map((item) => {
    const { name, promotionvalue, minconsume, start, end, remark, subid, shop } = item.coupon
    const reason = barred(packet!, item, user)
    return {
      id: item.id,
      name,
      promotionvalue,
      minconsume,
      start,
      end,
      remark,
      quantity: item.left,
      user: { id: packet!.giver },
      subtype_text: shop ? '资材券' : subid ? '店铺券' : '平台券',
      isreceive: item.takers.has(user!),
      status: reason ? 'closed' : 'normal',
      status_text: reason,
    }
  })
}

/** Hands a user coupons of a packet; the giver gets back what is left. Nothing for an id that is of no packet. */
export function takeFromPacket(device: Device, account: Account, id: unknown): Held | undefined {
  const packet = [...packets(device).values()].find(({ items }) => items.some((each) => each.id === Number(id)))
  const item = packet?.items.find((each) => each.id === Number(id))
  if (!packet || !item) return
  const reason = barred(packet, item, account.id)
  if (reason) throw new Refusal(reason)
  item.revoked = account.id === packet.giver
  const count = packet.all || item.revoked ? item.left : 1
  item.left -= count
  if (item.revoked) return Object.assign(item.coupon, { uccount: item.coupon.uccount! + count })
  item.takers.add(account.id)
  return handOver(device, account, item.coupon, count)
}
