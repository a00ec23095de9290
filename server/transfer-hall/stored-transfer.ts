import type { RobItem, TransferAddress, TransOrder } from '../../src/types/transfer-hall/order'
import type { Account } from '../core/accounts'

export type Florist = Pick<Account, 'id' | 'phone'> & { name: string }

export interface Offer extends Omit<RobItem, 'robber'> {
  price: number
  by: Florist
}

/** What the publisher writes. */
export interface Terms extends TransferAddress, Pick<TransOrder, 'intro' | 'images' | 'greeting' | 'special' | 'orderphone' | 'quoteway'> {
  price: number
  /** ms */
  arrives: number
  ends: number
}

export interface Transfer {
  id: number
  publisher: Florist
  status: number
  terms: Terms
  /** an edit that counts once the difference is paid */
  dearer?: Terms
  /** yuan that the platform holds */
  payment: number
  offers: Offer[]
  cancelling?: { by: number; reason: string }
  viewers: Set<number>
}
