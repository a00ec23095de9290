import type { PayForm } from '../pay/pay'
import type { PayOrder, PayType } from '../pay/pay.api'

/** A payment that the server has prepared, way to pay and all. */
export interface PreparedPayment {
  payorder: PayOrder
  paytype: PayType
  paykey?: string
}

declare module '../contract' {
  interface ApiContract {
    /** a sign-in that another device asks for; `city` is where that stands */
    'user/doAuthAction': Call<{ key: string; action: 'ready' | 'confirm' | 'cancel' }, { city?: string }>
    'pay/getDelay': Call<{ key: string }, PreparedPayment>
    'pay/doCodePayAction': Call<{ key: string; action: 'ready' | 'finish' | 'abandon' }, { payform?: PayForm }>
  }
}
