/** What admits a user to the chat service. */
export interface ChatAccess {
  qxchat_appid: string
  qxchat_url: string
  param: { token: string; target?: number | string | null }
}

declare module '../contract' {
  interface ApiContract {
    'main/getqxChatData': Call<{ target: string | null }, ChatAccess>
  }
}
