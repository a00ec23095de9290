import { isReached } from '@/features/coupons/usable'
import { asList } from '@/services/format/list'
import { addMoney, subtractMoney } from '@/services/format/money'
import { recordIn } from '@/services/format/value'
import type { ReceivingAddress } from '@/types/places/address'
import type { ChosenShopCoupon, ShopConfirmGroup, ShopOrderDraft } from '@/types/supplies/cart.api'

/** A store's goods with what the buyer has chosen for them. */
export interface StoreOrder extends ShopConfirmGroup {
  /** 0 is a type too */
  logistics: number | ''
  remark: string
  transfee?: number
  /** the last question for it has failed: what is shown is that of another choice, or none */
  isFreightUnknown?: boolean
}

/** A store's goods as they have just been loaded, with what was chosen for that store before, as far as it is still offered. */
export function withChoices(group: ShopConfirmGroup, before: StoreOrder[]): StoreOrder {
  const chosen = before.find(({ shopseller }) => shopseller.id === group.shopseller.id)
  const types = asList(group.logistics_type)
  const remark = chosen?.remark ?? ''
  return chosen && types.some(({ lid }) => lid === chosen.logistics)
    ? { ...group, remark, logistics: chosen.logistics, transfee: chosen.transfee }
    : { ...group, remark, logistics: types[0]?.lid ?? '' }
}

export type StoreCoupons = Record<string, ChosenShopCoupon>

/** The coupons that a link names; what is none is left out. */
export const couponsIn = (text: string | undefined): StoreCoupons =>
  Object.fromEntries(Object.entries(recordIn<StoreCoupons>(text) ?? {}).filter(([, coupon]) => coupon?.id))

/** A coupon goes with the goods of its store, and when they no longer cost enough for it. */
export function dropUnreached(coupons: StoreCoupons, groups: StoreOrder[]): void {
  for (const [store, coupon] of Object.entries(coupons))
    if (!isReached(coupon, groups.find(({ shopseller }) => String(shopseller.id) === store)?.sumprice)) delete coupons[store]
}

export const cartidsOf = ({ items }: ShopConfirmGroup): string =>
  asList(items)
    .map(({ id }) => id)
    .join(',')

export function totalsOf(groups: StoreOrder[], coupons: StoreCoupons) {
  const lines = groups.flatMap(({ items }) => asList(items))
  const price = addMoney(...groups.map(({ sumprice }) => sumprice))
  const transfee = addMoney(...groups.map((group) => group.transfee))
  const coupon = {
    num: Object.keys(coupons).length,
    money: addMoney(...Object.values(coupons).map(({ promotionvalue }) => promotionvalue)),
  }
  return {
    price,
    transfee,
    coupon,
    payable: subtractMoney(addMoney(price, transfee), coupon.money),
    category: lines.length,
    quantity: lines.reduce((sum, { quantity }) => sum + Number(quantity), 0),
    weight: addMoney(...groups.map(({ weight }) => weight)),
  }
}

/** Each store's draft is a JSON text of its own within the list's. */
export function supdataOf(
  groups: StoreOrder[],
  { receiver, telphone, areanames, address }: ReceivingAddress,
  coupons: StoreCoupons,
): string {
  const drafts = groups.map((group): ShopOrderDraft => {
    const { sumprice: price, remark, logistics: ltypeid, shopseller } = group
    const coupon = coupons[shopseller.id]
    return {
      price,
      receiver,
      telphone,
      areanames,
      address,
      remark,
      cartids: cartidsOf(group),
      ltypeid,
      id: shopseller.id,
      ...(coupon && { coupon: { id: coupon.id, promotionvalue: coupon.promotionvalue } }),
    }
  })
  return JSON.stringify(drafts.map((draft) => JSON.stringify(draft)))
}
