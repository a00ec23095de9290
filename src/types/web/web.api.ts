/** What a web page inside the app asks of it. Each action reads fields of its own. */
export interface BridgeMessage {
  action?: string
  /** the page's callback; without it there is no answer */
  _cbk?: string
  /** the fragment that is to carry the answer, in place of the current one */
  _hash?: string
  [field: string]: any
}

declare module '../contract' {
  interface ApiContract {
    'user/getAuthToken': Call<Record<string, unknown>, unknown>
    /** of the type "url": the page that asks the user, and answers with `auth` */
    'user/readyWebAppAuth': Call<BridgeMessage, { type?: string; url?: string; auth?: unknown }>
  }
}
