/** An account that has signed in on this device. */
export interface DeviceAccount {
  id: number
  code: string
  showname: string
  icon?: string | null
}

export interface PasswordChange {
  oldPasswd: string
  newPasswd: string
  confirmPasswd: string
}

/** `paypassword` is the old one, empty where there is none; `password` repeats the new one. */
export interface PayPasswordChange {
  paypassword: string
  newpassword: string
  password: string
}

export interface PayPasswordReset {
  phoneNum: string
  verifyCode: string
  newpassword: string
  confirmPasswd: string
}

/** Kept by the server; the whole record goes back with every change. */
export interface UserSetting {
  /** push notices are wanted */
  apppush?: boolean
  [key: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    /** the account signed in now comes first */
    'user/getLoginedUsers': Call<object, { items: DeviceAccount[] }>
    'user/switchLoginUser': Call<{ uid: number }, object>
    /** where a further account is signed in */
    'user/readyAddUser': Call<object, { path?: string }>
    /** takes an account off the device: the one signed in, unless another is named */
    'user/logout': Call<{ uid?: number }, object>
    'user/closeAccount': Call<object, { closed: boolean; msg: string }>
    'user/changePassword': Call<PasswordChange, object>
    'user/changePayPassword': Call<{ param: PayPasswordChange | PayPasswordReset }, object>
    'user/resetpwd': Call<{ username: string; password: string; phoneverify: string }, { goto?: string }>
    'user/getUserSetting': Call<object, UserSetting>
    'user/setUserSetting': Call<UserSetting, UserSetting>
    /** how the server sees the caller's connection */
    'main/getNetInfo': Call<object, { items: { title: string; value: string }[] }>
  }
}
