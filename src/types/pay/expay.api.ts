import type { PayForm } from './pay'

/** A payment for another, as the person sees it who pays. */
export interface ExPayRequest {
  key: string
  /** yuan */
  money: number | string
  /** Unix seconds */
  expiry?: number
  /** what was to be paid */
  data: Pick<PayForm, 'payfor' | 'title'> & { data?: Record<string, any> | null }
}

declare module '../contract' {
  interface ApiContract {
    'pay/readyExPay': Call<{ key: string }, ExPayRequest>
  }
}
