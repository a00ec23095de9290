/*
 * Serves a user's wallet: the coupons held, by state and kind, the details of one, and the packets
 * given to others; it also lists what can be collected. Coupons that name a store are grouped
 * under it by `byStore`, while those of the platform stay single rows. Calls about the user's own
 * coupons need a sign-in; browsing offers or a packet does not.
 */
import type { StoreGroup } from '../../src/types/coupons/wallet.api'
import { handle, paged, Refusal, signedIn } from '../core/handlers'
import { avatarOf } from '../core/pictures/avatars'
import { coupons, isOver, offersFor, type Held, type Offer } from './coupons'
import { makePacket, packetCoupons } from './packets'

/**
 * A used coupon stays "used" after its end date has passed.
 */
const stateOf = (coupon: Held) => (coupon.used ? 'used' : isOver(coupon) ? 'dead' : 'activate')
const genreOf = (coupon: Held) => (coupon.is_redpacket ? 'redpacket' : 'mall')
/**
 * One record can stand for several coupons: records with 3, 2 and no `uccount` make 6.
 */
const countOf = (held: Held[]) => held.reduce((sum, { uccount = 1 }) => sum + uccount, 0)

/**
 * Drops whatever names no store, so callers must add those themselves. Groups keep the order in
 * which their stores first appear.
 */
function byStore<C extends Held | Offer>(all: C[], origin: string): StoreGroup<C>[] {
  const groups = new Map<string, StoreGroup<C>>()
  for (const each of all.filter(({ subobj }) => subobj)) {
    const [store, tag] = [each.subobj!, each.shop ? 'shop' : 'supplier']
    // The tag is part of the key, so supplier 1 and flagship store 1 stay two groups.
    const group = groups.get(tag + store.id) ?? { ...store, icon: avatarOf(origin, store.id), tag, items: [] }
    group.items!.push(each)
    groups.set(tag + store.id, group)
  }
  return [...groups.values()]
}

/**
 * Red packets are listed singly even when a store issues them. A tag other than "redpacket" or
 * "mall" selects store groups, and an unknown one gives an empty list.
 */
function offersUnder(tag: string | undefined, all: Offer[], origin: string): (Offer | StoreGroup<Offer>)[] {
  if (tag === 'redpacket') return all.filter((offer) => offer.is_redpacket)
  const plain = all.filter((offer) => !offer.is_redpacket)
  return tag === 'mall' ? plain.filter((offer) => !offer.subobj) : byStore(plain, origin).filter((group) => group.tag === tag)
}

/** What a user holds, gives away and can collect. */
handle({
  'user/getUsercouponList': ({ status = 'activate', genre = 'mall' }, context) => {
    // Records whose coupons were all given away remain at 0, because the giver can still take them
    // back from the packet.
    const held = coupons(context.device, signedIn(context)).filter(({ uccount }) => uccount)
    const those = (state: string, kind: string) => held.filter((each) => stateOf(each) === state && genreOf(each) === kind)
    const wanted = those(status, genre)
    // `genre` counts both kinds within the chosen status; the state counts cover all three states
    // within the chosen kind.
    return {
      items: genre === 'redpacket' ? wanted : [...wanted.filter(({ subobj }) => !subobj), ...byStore(wanted, context.origin)],
      genre: { mall: countOf(those(status, 'mall')), redpacket: countOf(those(status, 'redpacket')) },
      ...Object.fromEntries(['activate', 'used', 'dead'].map((state) => [state, countOf(those(state, genre))])),
    }
  },
  'user/makeCouponPacketV2': ({ items, all }, context) => {
    const giver = signedIn(context)
    // The coupons leave the giver's wallet here, before anybody opens the link.
    const key = makePacket(context.device, giver, items, !!all)
    return {
      share: {
        title: `${giver.user.name}送你优惠券`,
        content: all ? '一人领全部，先到先得' : '每人领一张，先到先得',
        path: `/pages/me/coupon/promotion?tag=package&key=${key}`,
      },
    }
  },
  'user/getUsercouponDetail': ({ id }, context) => {
    const coupon = coupons(context.device, signedIn(context)).find((each) => each.id === Number(id))
    if (!coupon) throw new Refusal('卡券不存在')
    return { ...coupon, actived: coupon.created }
  },
  'user/getCouponpromoteDetail': ({ id }, { device }) => {
    const offer = offersFor(device, device.account).find((each) => each.id === Number(id))
    if (!offer) throw new Refusal('活动不存在或已结束')
    return offer
  },
  'user/getCouponpromoteList': (request, { device, origin }) => {
    const { tag, key, q__name__icontains: keyword = '' } = request
    // An unknown key gives an empty list. For store groups the keyword below is matched against
    // the store's name, not its offers.
    const rows = tag === 'package' ? packetCoupons(device, key) : offersUnder(tag, offersFor(device, device.account), origin)
    return paged(
      rows.filter(({ name }) => name.toLowerCase().includes(keyword.toLowerCase())),
      request,
    )
  },
})
