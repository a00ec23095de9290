export interface MiniProgramLaunch {
  id: string
  path: string
  type: number | string
  [key: string]: unknown
}

export interface WeChat {
  launchMiniProgram(launch: MiniProgramLaunch): void
  login(): Promise<{ code: string }>
}

/** WeChat's services for other apps. A browser has none. */
export async function findWeChat(): Promise<WeChat | undefined> {
  return undefined
}
