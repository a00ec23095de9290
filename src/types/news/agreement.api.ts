import type { News } from './news'

export interface SignatureRequest {
  /** what the signature pad hands over */
  signature: string
  newsid: number
  /** the agreement's version, which its `intro` names */
  version?: string
}

declare module '../contract' {
  interface ApiContract {
    /** an agreement as the user has signed it */
    'user/getUserContract': Call<{ id: number | string }, News>
    /** the supplier agreement, as the user stands to it */
    'main/getSupProtocolDetail': Call<object, News>
    'user/saveUserContract': Call<SignatureRequest, { id: number | string }>
  }
}
