/*
 * Holds the live rooms of a market and the rules about them that the API, the relay and the shelf
 * share: finding a room, a member's role, the ids used outside and what leaving does. The rooms
 * start off air, with goods on their shelves. Each product also gets a live badge that is worked
 * out from the rooms when it is read.
 */
import type { RoomRole } from '../../src/types/live/room'
import type { Product } from '../../src/types/product/product'
import { ON_AIR, type LiveBadge } from '../../src/types/social/social'
import { marketSlice, type Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { firstGoods, products } from '../product/products'

export const OFF_AIR = 20

export interface ShelfRow {
  id: number
  pid: number
  onSale: boolean
}

export interface StoredRoom {
  id: number
  name: string
  picture: string
  /** accounts */
  host: number
  /**
   * An account like the host; undefined where the room has none, which no member's id equals.
   */
  assistant?: number
  status: number
  /** who is in it, and whether their microphone is open */
  present: Map<number, boolean>
  /** who counts as gone unless he is in it when the timer ends */
  awaited: Map<number, NodeJS.Timeout>
  followers: Set<number>
  muted: Set<number>
  shelf: ShelfRow[]
  /** its chat group exists */
  hasGroup: boolean
}

const SEEDS: [name: string, picture: string, host: number][] = [
  ['斗南花市早市直播', 'rose-champagne', 7],
  ['玫瑰专场产地直发', 'rose-red', 7],
  ['晋宁大棚现剪现发', 'sunflower-yellow', 64],
  ['林夏的花艺课', 'lisianthus-purple', 65],
]

export const rooms = marketSlice((device): StoredRoom[] => {
  // Takes the goods whose id ends in 3, such as 3, 13 and 23.
  const goods = firstGoods(device)
    .map(({ id }) => id)
    .filter((id) => id % 10 === 3)
  // Each room gets up to six goods from its own stretch of seven: the first takes positions 0 to
  // 5, the second 7 to 12. Positions 6 and 13 go to no shelf, and no product starts in two rooms.
  const opened = SEEDS.map(([name, picture, host], at): StoredRoom => ({
    id: at + 1,
    name,
    picture,
    host,
    status: OFF_AIR,
    assistant: host === 7 ? 63 : undefined,
    hasGroup: false,
    present: new Map(),
    awaited: new Map(),
    followers: new Set(),
    muted: new Set(),
    shelf: goods.slice(at * 7, at * 7 + 6).map((pid) => ({ id: pid, pid, onSale: true })),
  }))
  // A getter, so the badge follows the rooms as they go on and off air and as goods are taken
  // down. It is enumerable so that it appears when a product is turned into JSON. It cannot be
  // defined twice on the same product: that would throw.
  for (const product of products(device).values())
    Object.defineProperty(product, 'live', { enumerable: true, get: () => badgeOf(product, opened, device) })
  return opened
})

/** A product leads into the room on air that sells it. */
function badgeOf({ id }: Product, among: StoredRoom[], { origin }: Device): LiveBadge | null {
  // If several rooms on air sell the product, the first in the list wins.
  const room = among.find(({ status, shelf }) => status === ON_AIR && shelf.some(({ pid, onSale }) => pid === id && onSale))
  return room
    ? { id: room.id, image: `${origin}/pictures/${room.picture}.gif`, path: `/pages/live/live?rid=${room.id}`, status: ON_AIR }
    : null
}

export function roomOf(device: Device, rid: unknown): StoredRoom {
  // The id may come as text: "2" finds room 2. A missing id becomes NaN, which equals nothing, and
  // is refused.
  const room = rooms(device).find(({ id }) => id === Number(rid))
  if (!room) throw new Refusal('直播间不存在')
  return room
}

export const roleIn = (room: StoredRoom, member: number): RoomRole =>
  member === room.host ? 'anchor' : member === room.assistant ? 'assistant' : 'audience'

export const userIdOf = (member: number): string => `u${member}`
export const roomIdOf = (room: StoredRoom): number => 9000 + room.id

/**
 * Without its host a room is off air, but the others stay listed as present, and the shelf, the
 * followers and the muted members are kept.
 */
export function leave(room: StoredRoom, member: number): void {
  room.present.delete(member)
  if (member === room.host) room.status = OFF_AIR
}
