export const MONEY_TYPES = {
  pay: '消费',
  recharge: '充值',
  online: '在线支付',
  refund: '退款',
  withdraw: '提现',
  deposit: '押金',
  income: '收益',
}

export type MoneyKind = keyof typeof MONEY_TYPES

export interface WalletEntry {
  id: number
  title: string
  kind: MoneyKind
  /** yuan; below 0 when paid out */
  money: number
  /** what the wallet held afterwards */
  balance: number
  at: number
}

export type Booking = Omit<WalletEntry, 'id' | 'balance'>
