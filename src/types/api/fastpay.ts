/** A bank card on which quick pay is open. */
export interface FastPayCard {
  id: number | string
  title?: string
  /** the bank's logo */
  image?: string | null
  accttype_text?: string
  /** the bank card itself */
  card?: { id: number | string } | null
}

interface FastPayStep {
  poid?: number | string
  ptid?: number | string
  paykey?: string
  /** `fastpay` is the chosen card, `code` the digits of the message; the rest is carried from reply to reply */
  kwargs: { fastpay?: number | string; code?: string; step?: number; [key: string]: unknown }
}

interface FastPayResult {
  success?: boolean
  kwargs?: Record<string, unknown>
}

declare module './contract' {
  interface ApiContract {
    'pay/getFastPayCards': Call<object, { cards: FastPayCard[] }>
    'pay/fastPaySendSms': Call<FastPayStep, FastPayResult>
    'pay/fastPayConfirm': Call<FastPayStep, FastPayResult>
  }
}

export {}
