/*
 * Holds what the social features share: the community's posts, comments and follows, and a profile
 * for each member with privacy choices and reading times. The functions answer who is looking, who
 * follows whom and who is admitted, and build the short member view shown beside posts and
 * comments. State belongs to the market and is reached through a device, which also tells who the
 * viewer is.
 */
import type { PrivacyChoices } from '../../src/types/social/member.api'
import type { InfoTag, Member } from '../../src/types/social/post'
import { marketSlice, type Device } from '../core/devices'
import { accountById } from '../core/session'
import { seedCommunity } from './seed'
import type { Deed } from './stored-post'

export const TAGS: InfoTag[] = [
  { id: 3, key: 'fastshare', name: '随手拍' },
  { id: 4, key: 'seckill', name: '秒杀' },
  { id: 1, key: 'videogoods', name: '秀花' },
  { id: 2, key: 'flowerart', name: '花艺' },
]

/** who may see something; a post may also be `PAID` */
export const AUDIENCE = { everybody: 0, followers: 10, self: 20 }

interface Profile extends PrivacyChoices {
  cover: number
  /** when each kind of news was looked at last */
  seen: Partial<Record<'comment' | 'share' | 'following' | 'posts', number>>
}

export const community = marketSlice(seedCommunity)

const profiles = marketSlice(() => new Map<number, Profile>())

/**
 * Made on first request and stored, so a caller may write to the result and the change lasts. The
 * first cover is the id modulo 4, the number of covers offered: member 6 starts with cover 2.
 */
export function profileOf(device: Device, id: number): Profile {
  const all = profiles(device)
  if (!all.has(id)) all.set(id, { cover: id % 4, voteuppem: AUDIENCE.everybody, followpem: AUDIENCE.everybody, seen: {} })
  return all.get(id)!
}

/**
 * 0 stands for nobody signed in, so guests can go through the same comparisons as members.
 */
export const viewerOf = (device: Device): number => device.account?.id ?? 0

/**
 * The direction matters: `by` is the one who follows, `up` the one followed.
 */
export const isFollowing = (device: Device, by: number, up: number): boolean =>
  community(device).follows.some((follow) => follow.by === by && follow.up === up)

/** Whether the device's user belongs to the audience that a member has chosen. */
export function isAdmitted(device: Device, owner: number, audience: number): boolean {
  const viewer = viewerOf(device)
  // Comes first, or a choice of `self` would shut out the owner too. After it, any value besides
  // `followers` and `self` admits everybody, so a paid post needs its own lock check.
  if (viewer === owner) return true
  return audience === AUDIENCE.followers ? isFollowing(device, viewer, owner) : audience !== AUDIENCE.self
}

const FACES = ['carnation-pink', 'tulip-yellow', 'lily-white', 'rose-red', 'sunflower-yellow', 'hydrangea-blue', 'gerbera-orange']

export function memberOf(device: Device, id: number): Member {
  // An unknown account still gets a name and a picture. `||` lets an empty icon fall back as well;
  // member 9 then gets 9 % 7 = 2, 'lily-white'.
  const user = accountById(device, id)?.user
  return { id, showname: user?.name ?? '花友', icon: user?.icon || `${device.origin}/pictures/${FACES[id % FACES.length]}.webp` }
}

/** Gives a like, or takes it back. */
export function toggleLike(liked: { likes: Deed[] }, by: number, at: number) {
  const others = liked.likes.filter((like) => like.by !== by)
  // Equal lengths mean there was no like to remove, so one is added. With likes by 3 and 5, a call
  // for 5 leaves one like and answers false.
  const is_voteup = others.length === liked.likes.length
  liked.likes = is_voteup ? [...others, { by, at }] : others
  return { is_voteup, voteup: liked.likes.length }
}
