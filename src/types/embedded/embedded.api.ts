export interface MiniProgramInfo {
  /** what the package is installed under; several programs may share one */
  uniid: string
  version: string
  /** address of the package */
  wgturl: string
  icon?: string
  /** written by the client: its own copy of the icon */
  licon?: string
}

declare module '../contract' {
  interface ApiContract {
    'pre/getUniMpInfo': Call<{ appid: string }, MiniProgramInfo>
  }
}
