import type { Position } from './place'

declare module '../contract' {
  interface ApiContract {
    /** from the top level down to the area itself */
    'pre/getAreaParents': Call<{ areaid: number | string }, { id: number; name: string }[]>
    /** of words, or of an address in the buyer's book, which comes back in words */
    'main/getLatByAddress': Call<{ address?: string; addressid?: number | string }, Position & { address?: string }>
    'main/getAddressByLatLng': Call<Position & { coordtype: 'wgs84' }, { areanames?: string; area?: { id: number }; address?: string }>
  }
}
