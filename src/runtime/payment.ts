export interface AppPayment {
  /** names the payment app */
  provider: string
  /** made by the server for that app */
  orderInfo: unknown
}

/** Pays in a payment app on the phone. Such apps take orders from other apps only: from a browser it always fails. */
export async function requestPayment({ provider }: AppPayment): Promise<void> {
  throw new Error(`requestPayment:fail no payment app "${provider}"`)
}
