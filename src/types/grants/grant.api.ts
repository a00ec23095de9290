import type { GrantRequest, ShareData } from '../app/share'

/** A grant that is ready to be handed to somebody. */
export interface GrantShare {
  title?: string
  /** a picture */
  qrcode: string
  tips?: string
  share: ShareData
}

export const GRANT_VALID = 100

/** A grant that somebody has accepted. Times are Unix seconds. */
export interface Grant {
  id: number
  /** the grantee */
  user?: { icon?: string; showname?: string } | null
  target_text: string
  status: number
  status_text: string
  /** empty for one without an end */
  expire?: number | null
  last?: number | null
  subtitle?: string
}

/** What the grantee is told. */
export interface GrantOffer {
  icon?: string
  title: string
  /** who grants it */
  auth_text: string
  expire?: number | null
  qrcode?: string
  /** the granted page */
  path?: string
}

declare module '../contract' {
  interface ApiContract {
    'user/getTAuthList': Call<PageRequest, PagedResult<Grant>>
    'user/getTAuthTargets': Call<object, { items: (GrantRequest & { title: string })[] }>
    'user/readyTAuthShare': Call<GrantRequest, GrantShare>
    'user/delTAuth': Call<{ taid: number }, { id: number }>
    /** `join` accepts; without it the grantee only looks */
    'user/readyTAuthJoin': Call<{ key?: string; join: boolean }, GrantOffer>
  }
}
