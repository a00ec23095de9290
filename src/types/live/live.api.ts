/*
 * Types the requests and replies of the live room calls by adding them to the shared
 * `ApiContract`, so each call's name fixes what goes in and what comes back. It emits no code of
 * its own. Calls about one room take its `rid`, while the two room lists do without.
 */
import type { ModelName } from '../app/share'
import type { ProductPanel, PushedProduct, QuickText, Room, RoomHost, RoomInitData, RoomMember, RoomProduct, RoomRole } from './room'

export interface LiveRoom {
  id: number
  name: string
}

/**
 * Beyond `id` and `name` nothing is certain to be there, so a reader has to cope with gaps.
 */
export interface ListedRoom extends LiveRoom {
  image?: string
  /** the moving cover */
  live?: { image?: string } | null
  status?: number
  user?: { icon?: string } | null
  host?: string
  /**
   * The reply to "mark" or "unmark" is typed as a bare object, so it promises no new value for
   * this.
   */
  ismarked?: boolean
  products?: { id: number; image?: string; price?: number; sales?: number; buy_path?: string }[] | null
  path?: string
}

type InRoom = { rid: number | string }

/**
 * Merges into the contract module, whose exported `PageRequest` therefore needs no import here.
 */
declare module '../contract' {
  interface ApiContract {
    'live/getMyLiveRooms': Call<object, { items: LiveRoom[] }>
    'live/addProductToRoom': Call<InRoom & { model: ModelName; objid: number | string }, object>
    'live/getLiveRoomList': Call<{ keyword: string } & PageRequest, PagedResult<ListedRoom>>
    'live/doUserLiveRoomAction': Call<InRoom & { action: 'mark' | 'unmark' }, object>
    'live/getRoomInitData': Call<InRoom, RoomInitData>
    'live/enterLiveRoom': Call<InRoom & { utype: RoomRole }, { shopCart?: ProductPanel | null }>
    'live/roomHeartBeat': Call<InRoom & { utype: RoomRole }, { room?: Partial<Room>; mc?: Partial<RoomHost> }>
    'live/updateUserState': Call<InRoom & { stated: { id: number; mic: boolean } }, object>
    /** `close` ends the room for everybody */
    'live/leaveLiveRoom': Call<InRoom & { close?: boolean }, object>
    'live/getMembers': Call<InRoom, { items: RoomMember[] }>
    'live/getQuickTexts': Call<InRoom, { items: QuickText[] }>
    'live/getProductDetail': Call<InRoom & { pid: number | string }, PushedProduct>
    'live/getProductList': Call<InRoom & { gkey: string | null; keyword: string } & PageRequest, PagedResult<RoomProduct>>
    'live/doProductsAction': Call<InRoom & { ids: number | number[]; action: string }, object>
  }
}
