import type { PayForm } from '../pay'

/** A payment that somebody else is asked for. */
export interface ExPay {
  key?: string
  /** address of the QR picture to show; one is made from the key unless the server gives it */
  qrcode?: string
  title?: string
  /** Unix seconds */
  expiry?: number
  /** yuan */
  total?: number | string
}

/** The same as the person sees it who pays. */
export interface ExPayRequest {
  key: string
  /** yuan */
  money: number | string
  /** Unix seconds */
  expiry?: number
  /** what the asking person wanted to pay */
  data: PayForm
}

declare module './contract' {
  interface ApiContract {
    'pay/createExPay': Call<PayForm, ExPay>
    'pay/checkExPay': Call<{ key: string }, { paidtime?: number; [key: string]: unknown }>
    'pay/readyExPay': Call<{ key: string }, ExPayRequest>
  }
}
