import { formatMoney, subtractMoney, type Amount } from '@/services/format/money'
import type { PayForm } from '@/types/pay/pay'
import type { PayFields } from '@/types/pay/pay.api'

const amountText = (money: PayForm['money']) =>
  typeof money !== 'number' ? money : Number.isFinite(money) ? formatMoney(money) : String(money)

export function payFields({ title, detail, extitle, money, payfor, data, datajson, balance }: PayForm): PayFields {
  return {
    title,
    detail,
    money: amountText(money ?? ''),
    payfor,
    datajson: datajson || (data ? JSON.stringify(data) : undefined),
    balance: balance === true,
    ...(extitle && { extitle }),
  }
}

/** What other means have to pay: all, or what the wallet leaves when it pays first. */
export function restToPay({ money, balance }: PayFields, wallet: Amount): number | string {
  if (!balance) return money
  const rest = subtractMoney(money, Math.max(0, Number(wallet) || 0))
  return rest > 0 ? formatMoney(rest) : 0
}

/** An order of points whose freight costs nothing: there is nothing to choose. */
export const isFree = ({ payfor, money }: PayFields): boolean => payfor === 'scoreorder' && parseFloat(String(money)) === 0
