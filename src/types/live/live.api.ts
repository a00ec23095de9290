import type { ModelName } from '../app/share'

export interface LiveRoom {
  id: number
  name: string
  [key: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    'live/getMyLiveRooms': Call<object, { items: LiveRoom[] }>
    'live/addProductToRoom': Call<{ rid: number; model: ModelName; objid: number | string }, object>
  }
}
