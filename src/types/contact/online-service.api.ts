/** One way to reach customer service. */
export interface OnlineService {
  title: string
  type: 'call' | 'page' | 'url' | 'image' | 'qrcode' | (string & {})
  /** a phone number, a link or the address of a picture; for "qrcode" what the mini-program's picture view shows */
  value: any
}

/** Without fields the general ways are asked for. */
export interface ServiceSubject {
  subtype?: 'product' | 'supplier'
  subid?: number | string
}

declare module '../contract' {
  interface ApiContract {
    'main/getOnlineService': Call<ServiceSubject, { services: OnlineService[] }>
  }
}
