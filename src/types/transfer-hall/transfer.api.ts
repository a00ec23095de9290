/*
 * Adds the transfer hall's calls to the shared ApiContract, tying each endpoint path to its
 * request and its answer. Reading calls give a TransOrder or pages of them, while changes to
 * orders and offers answer with an id alone, so the new state takes another read.
 */
import type { Side, TransferAddress, TransferForm, TransOrder } from './order'

type Id = number | string
type Done = { id: number }
/**
 * One order can be read from both sides, so the side goes with the id: { id: 7, order_type: '发单' }
 * is the publisher's.
 */
type OfSide = { id: Id; order_type: Side }
type OfOffer = { trans_id: Id; bargin_id?: Id }

/**
 * Any field may be absent, and greeting_content has to be mapped to the greeting of TransferForm.
 */
interface ReadOrder {
  greeting_content?: string
  special?: string
  receiver?: string
  address?: string
  phone?: string
}

/**
 * PageRequest and PagedResult need no import, as names in here resolve against the exports of
 * '../contract'.
 */
declare module '../contract' {
  interface ApiContract {
    /** the position is the map's (GCJ-02) */
    'florist/getRobTransOrder': Call<
      PageRequest & { status: string; user_longitude: number; user_latitude: number },
      PagedResult<TransOrder>
    >
    'florist/getSendTransOrder': Call<PageRequest & { status: string }, PagedResult<TransOrder>>
    'florist/getFloristTransOrderDetail': Call<OfSide, TransOrder>
    'florist/saveFloristTransOrder': Call<TransferForm & TransferAddress & { id?: Id }, Done>
    /** a grab, or with a price a counter-offer */
    'florist/saveFloristRobItem': Call<{ id: Id; price?: number }, Done>
    'florist/deleteBarginItem': Call<{ bargin_id?: Id }, Done>
    'florist/acceptBarginItem': Call<OfOffer, Done>
    'florist/checkAccept': Call<OfOffer & { diff_price: string }, Done>
    'florist/cancleTransOrder': Call<OfSide & { resason?: string }, Done>
    'florist/replyCancelRequest': Call<OfSide & { reply: '同意' | '拒绝' }, Done>
    'florist/revokeCancel': Call<OfOffer, Done>
    'florist/sendGoods': Call<{ id: Id; images: string }, Done>
    /** the grabber reminds, the publisher confirms */
    'florist/receiveGoods': Call<OfSide, Done>
    'florist/testImageRecognition': Call<{ image: string }, ReadOrder>
    'user/getTextAddressInfo': Call<{ text: string }, Omit<TransferAddress, 'area_id'> & { areanames?: string; area?: { id: number } }>
  }
}
