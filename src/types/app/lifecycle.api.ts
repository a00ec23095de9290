/** A newer version of the app. Without `version` there is none. */
export interface UpdateInfo {
  version?: string
  /** applied also where nobody is asked */
  force?: boolean
  /** what the version brings */
  explain?: string
  /** page from which the app can be downloaded by hand */
  url?: string
  /** address of a full package */
  apk?: string
  /** SHA-256 of the package (the full one, where both are named), hexadecimal */
  digest?: string
  /** address of a package that only replaces the app's own files */
  wgt?: string
}

/** What the push service says of the phone, under that service's names, and the phone itself. */
export interface ClientRegistration {
  system: string
  vendor: string
  model: string
  uuid: string
  imei: string
  [name: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    'pre/checkUpdateV2': Call<object, UpdateInfo>
    'user/registerClient': Call<ClientRegistration, object>
    'user/setPromoteUser': Call<{ ruid: number | string }, object>
  }
}
