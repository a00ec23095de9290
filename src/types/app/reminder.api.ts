export interface ReminderRequest {
  /** what is reminded of */
  key: string
  name: string
  /** the page that the reminder opens */
  link: string
  /** 0 subscribes, -1 cancels */
  status: 0 | -1
  auto: 1
}

declare module '../contract' {
  interface ApiContract {
    '/api/updateUserSubscribe': Call<ReminderRequest, object>
  }
}
