import type { Position } from './place'

/** Where somebody is, as the server names it. */
export interface LocationAddress extends Position {
  area_id: number
  area: { id: number; name: string }
  /** "云南省 昆明市 呈贡区" */
  areastext: string
  /** the whole address, the areas' names at its beginning */
  address: string
  /** the same point as maps show it; added by the client */
  gcj02?: Position
}

declare module '../contract' {
  interface ApiContract {
    /** 0 and 0 ask for the place that the network address tells */
    'main/getLocationAddress': Call<Position, LocationAddress>
    'main/getLocationAddressText': Call<Position, LocationAddress>
    'main/getAreaAddress': Call<Position, LocationAddress>
  }
}
