/** Where a named navigation target leads. */
export interface NavInfo {
  type: 'url' | 'app' | (string & {})
  url?: string
  title?: string
  /** the whole screen, without a title bar */
  full?: boolean
  /** the target is a page that answers with another target */
  select?: boolean
  app?: { ios?: { uri: string; url?: string }; android?: { uri: string; apkurl?: string; package?: string } }
}

declare module '../contract' {
  interface ApiContract {
    'main/decryptPhone': Call<{ ep: string; path: string; reason?: string }, { phone: string }>
    'pre/getNavInfo': Call<{ target: string }, NavInfo>
    'user/readyOpenUrl': Call<{ url: string }, { url: string }>
  }
}
