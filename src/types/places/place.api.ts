import type { AreaGroup, NamedPlace, Position } from './place'

declare module '../contract' {
  interface ApiContract {
    /** from the top level down to the area itself */
    'pre/getAreaParents': Call<{ areaid: number | string }, { id: number; name: string }[]>
    /** of words, of an area, or of an address in the buyer's book, which comes back in words */
    'main/getLatByAddress': Call<
      { address?: string; addressid?: number | string; areaid?: number | string },
      Position & { address?: string }
    >
    /** what stands at a point of the map (GCJ-02) and around it, or what fits the words */
    'main/queryPlaceLocations': Call<Position | { keywords: string }, { name?: string; address?: string; pois?: NamedPlace[] | null }>
    /** the areas below one, by their initial letters; "" asks for the top level */
    'pre/getGroupAreas': Call<{ pid: number | '' }, { items: AreaGroup[] }>
    'main/getAddressByLatLng': Call<
      Position & { coordtype: 'wgs84' },
      Partial<Position> & { areanames?: string; area?: { id: number; name?: string }; address?: string }
    >
  }
}
