import type { Position } from '../place'

declare module './contract' {
  interface ApiContract {
    /** from the top level down to the area itself */
    'pre/getAreaParents': Call<{ areaid: number | string }, { id: number; name: string }[]>
    'main/getLatByAddress': Call<{ address: string }, Position>
    'main/getAddressByLatLng': Call<Position & { coordtype: 'wgs84' }, { areanames?: string; area?: { id: number }; address?: string }>
  }
}
