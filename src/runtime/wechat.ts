export interface MiniProgramLaunch {
  id: string
  path: string
  type: number | string
  [key: string]: unknown
}

/** A card for a chat ("session") or the timeline: of a mini-program where one is named, else of a web link. */
export interface WeChatShare {
  scene: 'session' | 'timeline'
  title: string
  imageUrl: string
  href: string
  miniProgram?: MiniProgramLaunch & { webUrl: string }
}

export interface WeChat {
  share(card: WeChatShare): void
  launchMiniProgram(launch: MiniProgramLaunch): void
  login(): Promise<{ code: string }>
}

/** The id of the mini-program that the client runs as. A browser runs it as none. */
export const miniProgramId = (): string => ''

/** WeChat's services for other apps. A browser has none. */
export async function findWeChat(): Promise<WeChat | undefined> {
  return undefined
}
