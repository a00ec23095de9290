/** WGS-84 unless said otherwise; maps work in GCJ-02. */
export interface Position {
  longitude: number
  latitude: number
}

/** A place that the user has picked on the map. */
export interface PickedLocation extends Position {
  name: string
  address: string
  /** the same point as the map showed it */
  gcj02: Position
}

/** A place that the server has found. */
export interface NamedPlace {
  name: string
  address: string
  loc: { lat: number; lng: number }
}

export interface AreaGroup {
  /** the initial letter */
  group: string
  areas: { id: number; name: string }[]
}

/** What the location input holds. */
export interface LocationValue {
  /** street, building, house number */
  address: string
  /** the names of the region's levels, separated by blanks */
  areanames: string
  /** null before anything was chosen */
  area_id: number | null
  /** "" before anything was chosen */
  latitude: number | ''
  longitude: number | ''
}

/** A pin on a map, in the map's own positions. */
export interface MapMarker extends Position {
  id: number
  /** for who cannot see it */
  title: string
  color: string
  /** always shown */
  label?: string
  /** shown after a tap */
  callout?: string
}
