import type { User } from './user'

export interface LoginResult {
  userinfo: User
  /** the account has signed in for the first time */
  firstuser?: boolean
}

declare module '../contract' {
  interface ApiContract {
    'user/phoneLogin': Call<{ phone: string; code: string }, LoginResult>
    /** `verify` is the answer to a captcha picture */
    'user/login': Call<{ username: string; verify: string; password: string }, LoginResult>
    /** the phone's own proof of its number, just as the phone gives it */
    'user/loginWithUniPhone': Call<Record<string, unknown>, LoginResult>
  }
}
