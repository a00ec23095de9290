import type { TimeValue } from '../account/user'

/** A bank card that the user has bound. */
export interface BankCard {
  id: number
  banktype?: { id: number; value: string } | null
  cardno: string
  /** the holder */
  name?: string
  /** picture behind the card */
  cardback?: string
  /** set while quick pay is open; absent where the bank has none */
  fastpay?: boolean | null
  created?: TimeValue
}
