import type { ProfileCounts, User, ZoneInfo } from './user'

/** What somebody tells about the own business; the position as maps show it (GCJ-02). */
export interface BusinessAnswers {
  /** id of an entry of the dictionary "userWork" */
  work: number
  area_id: number
  address: string
  latitude: number
  longitude: number
}

/** What the user tells about the own person. */
export interface PersonalInfo {
  name: string
  icon: string
  /** "yyyy-MM-dd" */
  birthday: string
  /** 1 male, 2 female */
  gender: number
}

declare module '../contract' {
  interface ApiContract {
    'user/getUserInfo': Call<{ nologin?: boolean }, User>
    'user/getProfile': Call<{ itemtype: string }, ProfileCounts>
    /** what is left out stays as it is */
    'user/saveUserInfo': Call<Partial<BusinessAnswers & PersonalInfo>, User>
    'main/getUserArea': Call<object, ZoneInfo>
    /** buys in the zone of an area from now on */
    'main/setUserArea': Call<{ aid: number; addressId?: number }, ZoneInfo>
  }
}
