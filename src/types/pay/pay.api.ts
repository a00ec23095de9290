import type { TimeValue } from '../account/user'

/** One way to pay, as the server offers it. */
export interface PayType {
  /** 0 is paid by the marketplace itself, any other by a channel */
  id: number | string
  /** "balance" is the wallet, "expay" another person */
  key: string
  name: string
  logo?: string
  /** "fastpay": a bank card with a code by SMS */
  type?: string
  /** why it cannot be used now */
  tips?: string
  /** where that can be mended */
  url?: string
  /** the page that takes the payment over */
  goto?: string
}

export interface PayOffer {
  types: PayType[]
  /** what the wallet holds */
  money?: number | string
  /** the wallet can pay a part */
  balance?: boolean
}

/** The request as the server gets it. */
export interface PayFields {
  /** yuan; without what the wallet pays where the order is made */
  money: number | string
  payfor: string
  title?: string
  detail?: string
  extitle?: string
  /** what belongs to the purpose, as JSON text */
  datajson?: string
  balance: boolean
}

export interface PayOrder {
  id: number | string
  title?: string
  paymoney?: number | string
}

/** A finished payment. `payres` is what it brought about, for example the orders it made. */
export interface PaidData {
  paidtime?: TimeValue | number | string
  payres?: Record<string, any>
  [key: string]: unknown
}

/** Values that travel along from step to step of a payment by bank card. */
export type PaySteps = Record<string, unknown>

export interface ReadyRequest {
  poid: number | string
  ptid: number | string
  /** comes with a payment that the server has prepared */
  paykey?: string
  kwargs: PaySteps
}

/** How the payment goes on outside. */
export interface PayInvocation {
  invoketype: string
  data?: any
  provider?: string
  orderInfo?: unknown
  path?: string
  url?: string
  /** the API name that tells whether it is paid */
  checkurl?: string
  kwargs?: PaySteps
}

/** A payment that is done already, or how it goes on. */
export type ReadyData = PaidData & { ready?: PayInvocation }
interface CodeData {
  success?: boolean
  kwargs?: PaySteps
}

/** A payment that another person makes. */
export interface PayByOther {
  key: string
  /** a picture of the code to scan; made from the key when absent */
  qrcode?: string
  title?: string
  /** Unix seconds */
  expiry?: number
  total?: number | string
}

declare module '../contract' {
  interface ApiContract {
    'pay/getMoneyPayTypes': Call<{ money: number | string; payfor: string }, PayOffer>
    'pay/payRequest': Call<PayFields, PayOrder>
    'pay/readyPay': Call<ReadyRequest, ReadyData>
    'pay/readyPayFast': Call<ReadyRequest, ReadyData>
    'pay/fastPaySendSms': Call<ReadyRequest, CodeData>
    'pay/fastPayConfirm': Call<ReadyRequest, CodeData>
    'pay/checkPayResult': Call<{ poid: number | string }, PaidData>
    'pay/createExPay': Call<PayFields, PayByOther>
    'pay/checkExPay': Call<{ key: string }, PaidData>
  }
}
