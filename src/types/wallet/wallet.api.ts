import type { TimeValue } from '../account/user'
import type { PageRequest } from '../contract'

/** One booking of the wallet. */
export interface MoneyLogEntry {
  id: number
  created?: TimeValue
  /** what it was for; may hold an order number */
  reason?: string
  before?: number | string
  after?: number | string
  /** above 0 for money in */
  value: number | string
  time?: string
}

export interface Withdrawal {
  id: number
  created?: TimeValue
  /** yuan */
  extendvalue: number | string
}

export interface MoneyLogRequest extends PageRequest {
  /** a month, or a day in it */
  selectdate?: string
  /** a day of the month */
  date?: string
  /** the money type */
  fkey?: string | number
  /** "n" money out, "p" money in */
  valuetype?: string
  startDate?: string
  endDate?: string
  searchval?: string
}

export interface MoneyLog {
  items: MoneyLogEntry[]
  start: number
  total: number
  balance?: number | string
  /** those that are being processed */
  apply?: Withdrawal[]
  statis?: { expenditure?: number | string; income?: number | string }
}

export interface MoneyType {
  value: string | number
  name: string
}

export interface MoneyAnalysis {
  months?: { items?: { month: string | number; value: number }[] }
  detail?: { items?: { name: string; value: number }[] | Record<string, { name: string; value: number }> }
}

export interface DepositOrder {
  id: number
  /** 0 unpaid, 1 in force, 1000 returned */
  status: number
  title?: string
  finalprice: number
  created?: TimeValue
  paymented?: TimeValue
  retreated?: TimeValue
  /** usage notes */
  logs?: string
}

export interface RebateEntry {
  rtype_text?: string
  reason?: string
  /** below 0 when taken out */
  money: number
  created?: TimeValue
}

interface DrawRequest {
  money: string
  paypassword: string
  cardno: string
  bankname: string
  carduser?: string
}

declare module '../contract' {
  interface ApiContract {
    'user/getMoneylogList': Call<MoneyLogRequest, MoneyLog>
    'user/getMoneyType': Call<object, { items: MoneyType[] }>
    'user/getMoneyLog': Call<{ tag: string; date: string }, MoneyAnalysis>
    'user/drawMoney': Call<DrawRequest, { id: number }>
    'user/getDepositOrder': Call<PageRequest & { tag?: string }, PagedResult<DepositOrder>>
    'rbt/getRbtMoneyLog': Call<PageRequest & { selectdate: string }, PagedResult<RebateEntry> & { money: number; monthmoney: number }>
  }
}
