/*
 * Keeps what endorsers say about products, their profiles, and the sales made through them.
 * Endorsements belong to a market and profiles to a user. `countEndorsedSale` appends to an
 * endorsement's `sales`, from which the endorser's figures are later summed.
 */
import { multiplyMoney } from '../../src/services/format/money'
import type { PricedLine } from '../../src/types/confirm/collect-order.api'
import type { EndorsedWords, Spokesman } from '../../src/types/endorsers/endorser.api'
import { offers } from '../collect/offers'
import { accounts, type Account } from '../core/accounts'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { daysAgo } from '../core/handlers'
import { avatarOf } from '../sites/avatars'

export interface Endorsement extends EndorsedWords {
  id: number
  /** the endorser's account */
  by: number
  /**
   * The endorsed offer's id, under which the product is looked up again for each view.
   */
  collectproduct_id: number
  created: ReturnType<typeof daysAgo>
  /**
   * Goes up when somebody other than the endorser opens the details.
   */
  click: number
  /**
   * One entry per purchase, so a buyer can appear repeatedly. Seeded buyers count down from 0;
   * real ones carry their account id.
   */
  sales: { buyer: number; quantity: number; sumprice: number }[]
}

/** VIPs may endorse. */
export const mayEndorse = ({ user }: Account): boolean => !!user.vipflag

/**
 * The starting profile; saving writes new words into this same object.
 */
export const profiles = userSlice(({ id, user }, { origin }): Spokesman => ({
  id,
  name: user.name ?? '',
  slogan: '斗南十年老买手，只推自己用的花',
  intro: '每天凌晨在基地挑花，品质不好不发货。',
  logo: avatarOf(origin, id),
}))

/** The newest first. The wholesaler has two already. */
export const endorsements = marketSlice((device) =>
  offers({ device })
    .filter(({ needspokesman, collectordersdetail }) => !needspokesman && collectordersdetail?.length)
    .slice(0, 2)
    .map(({ id, name, images, sellprice, collectordersdetail }, at): Endorsement => ({
      id: at + 1,
      by: accounts.vip!.id,
      collectproduct_id: id,
      created: daysAgo(3 + at * 9),
      click: 312 - at * 140,

      title: `${name}今早现采，花头大开放好`,
      intro: '这批我亲自去基地看过，杆子直、花头齐，醒花四小时就能用。店里日常用花和婚礼都合适。',
      images,
      video: 'None',
      sales: collectordersdetail!.map(({ quantity = 0 }, buyer) => ({ buyer: -buyer, quantity, sumprice: quantity * sellprice })),
    })),
)

/** Counts a purchase for the endorser through whose offer it was made, if there is one. */
export function countEndorsedSale(device: Device, buyer: Account, { spoid, cid, quantity, price }: PricedLine): void {
  // Both ids must match, so a line that names an endorsement of another product counts for nobody.
  // A missing `spoid` becomes NaN and matches nothing.
  const endorsement = endorsements(device).find(({ id, collectproduct_id }) => id === Number(spoid) && collectproduct_id === Number(cid))
  endorsement?.sales.push({ buyer: buyer.id, quantity, sumprice: multiplyMoney(price, quantity) })
}
