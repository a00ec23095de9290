import type { TimeValue } from '../account/user'
import type { ReceivingAddress } from '../places/address'
import type { AttributeName } from '../product/product'

/** A line of a collective product as the server has priced it; it goes back unchanged. Money in yuan. */
export interface PricedLine {
  cid?: number
  /** the endorsed product through which it is bought */
  spoid?: number
  quantity: number
  price: number
  /** kg, of the whole line */
  weight: number
  buyercomm: number
}

export interface CollectRule {
  aid?: number
  aname?: string
  /** prepaid: `packfee` for packing and `rotetransfee` for the freight */
  transfee?: number | null
  packfee?: number
  rotetransfee?: number
  /** when it arrives */
  remark?: string
}

/** Who orders without being signed in; `username` is the phone, `phoneverify` the code sent to it. */
export interface GuestForm {
  area_id: number
  receiver: string
  username: string
  address: string
  phoneverify: string
}

export interface CollectOrder {
  ordernum: string
  created?: TimeValue
  firstimg?: string
  collectproduct?: { name?: string } | null
  price: number
  attribute?: Partial<Record<AttributeName, { value: string }>> | null
  needquantity: number
  confirmquantity: number
  /** of the delivery */
  date?: TimeValue | null
  is_finished?: boolean
  is_confirmed?: boolean
  is_unconfirm?: boolean
  totalprice: number
  transfee: number
  finalprice: number
}

declare module '../contract' {
  interface ApiContract {
    /** `items` and `addr` are JSON where they are texts */
    'mall/confirmCollectProduct': Call<
      { items: string },
      { cartitems?: PricedLine[] | null; loginaddr?: boolean; defaultaddr?: ReceivingAddress | null }
    >
    'mall/getCollectAdvanceruledata': Call<
      { areaid: number; items: string; addrid?: number },
      { rules?: CollectRule[] | null; rule?: CollectRule | null }
    >
    'mall/checkCollectUser': Call<{ addr: string; items: PricedLine[] }, { addrid?: number }>
    'presell/getCollectOrder': Call<PageRequest & { startdate: string; enddate: string; status: string }, PagedResult<CollectOrder>>
  }
}
