import type { ProfileCounts, User, ZoneInfo } from '../user'

declare module './contract' {
  interface ApiContract {
    'user/getUserInfo': Call<{ nologin?: boolean }, User>
    'user/getProfile': Call<{ itemtype: string }, ProfileCounts>
    'main/getUserArea': Call<object, ZoneInfo>
  }
}
