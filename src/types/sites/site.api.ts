import type { PickupSite } from '../confirm/delivery'

/** `status` of a site that takes no orders */
export const SITE_CLOSED = -10

export interface OwnSite extends PickupSite {
  fullname?: string
  status?: number
}

/** An application, or with an `id` the keeper's own site. Area and position go along only when a place was chosen. */
export interface SiteRecord {
  tag: 'pickupsite'
  id: number | null
  fullname?: string
  name?: string
  principal?: string
  telphone?: string
  areanames: string
  address: string
  area?: number | string | null
  latitude?: number | string
  longitude?: number | string
  status?: number | string
}

declare module '../contract' {
  interface ApiContract {
    /** `order_count` is that of today */
    'user/getUserPickupsitelist': Call<PageRequest & { keyword?: string }, PagedResult<PickupSite & { order_count?: number }>>
    /** the user's application under review, and the site that he runs */
    'user/getApplyPickupsite': Call<object, { applypickupsite?: object | null; mypickupsite?: OwnSite | null }>
    'user/setPickupsiteInfo': Call<SiteRecord, { id: number }>
  }
}
