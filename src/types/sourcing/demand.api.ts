import type { ReceivingAddress } from '../places/address'
import type { Product, Warehouse } from '../product/product'
import type { AttributeRecord, CatalogueProduct, DemandItem, DemandOrder, OrderData } from './demand'

type Id = number | string

export type OrderAction = 'delete' | 'copy' | 'comfirm'

/** An order's header; the fields of a loaded order go back with it. */
export interface DemandForm {
  id?: Id
  warehouse: Warehouse
  warehouseid?: number
  deliverydate: string | null
  status: string
  remark: string | null
  discount: unknown
  otherfee: unknown
  logisticid: number | null
  /** the international-edition buyer for whom staff place it */
  new_buyer_id: number | null
  aid?: number
  buyer?: DemandOrder['buyer']
}

/** A line as it is saved; the fields of a loaded one go back with it. */
export interface ItemForm extends Omit<OrderData, 'id'> {
  id: Id | null
  /** none opens a new order */
  o_id?: Id | null
  item_id?: Id | null
  pproduct_id: Id
  pproduct?: CatalogueProduct
  attribute: AttributeRecord
  quantity: Id | null
  price: Id | null
  remark: string | null
  info?: string
  pickquantity?: number
  pickdetail?: { quantity: Id; pid: number }[]
  pickrecord?: DemandItem['pickrecord']
  new_buyer_id?: Id | null
  /** of a stock product */
  images?: string
}

export interface ItemDeletion {
  action: 'delete'
  item_id: number
  o_id: Id
  new_buyer_id: number | null
}

export interface ItemsRequest extends Omit<OrderData, 'id'> {
  productlist: Product[]
  o_id: Id | null
  item_id: Id | null
  /** takes the goods from their sellers' stock */
  needpick?: true
}

declare module '../contract' {
  interface ApiContract {
    'trans/getTransferOrderList': Call<PageRequest & { q__date: string; q__status: Id }, PagedResult<DemandOrder>>
    /** a copy answers the new order */
    'trans/doOrderAction': Call<{ oid: number; action: OrderAction }, DemandOrder>
    'trans/getTransferOrder': Call<{ o_id: Id }, DemandOrder>
    'trans/getTransferConfirm': Call<object, { defaultaddr?: ReceivingAddress | null }>
    'trans/getIntUser': Call<object, { uid: number; name: string }[]>
    'trans/editTransferOrder': Call<DemandForm, DemandOrder>
    'trans/getTransferOrderitem': Call<{ o_id: Id; item_id: Id }, DemandItem>
    /** one of the user's own products */
    'trans/getProduct': Call<{ pid: Id }, Partial<Omit<ItemForm, 'attribute'>> & { attribute?: AttributeRecord | null }>
    /** a line answers its order, a stock product its id */
    'trans/editTransferItem': Call<ItemForm | ItemDeletion, { id?: number; order?: { id: number } }>
    'trans/editTransferItems': Call<ItemsRequest, { order?: { id: number } }>
    /** `oid` is the line's id */
    'trans/delTransferItemRec': Call<{ oid: number; pid: number }, object>
  }
}
