import type { BankCard } from '../../src/types/wallet/bank-card'
import { userSlice } from '../core/devices'
import { daysAgo } from '../core/handlers'
import { word } from '../product/catalogue/dictionary'

type Seed = [bank: string, cardno: string, fastpay?: boolean | null]

const seeds: Record<number, Seed[]> = {
  1: [
    ['招商银行', '6214830000004217', true],
    ['中国工商银行', '6222020000000038865', true],
    ['中国建设银行', '6217000000000059034', null],
  ],
  2: [
    ['中国农业银行', '6228480000000071128', true],
    ['中国邮政储蓄银行', '6217990000000026601'],
  ],
}

/** The bank cards of each user; a card that is bound joins them. */
export const bankCards = userSlice(({ id, user }, { origin }): BankCard[] =>
  (seeds[id] ?? []).map(([bank, cardno, fastpay], index) => ({
    id: id * 100 + index + 1,
    banktype: word('banktype', bank),
    cardno,
    name: user.name,
    cardback: `${origin}/pictures/hydrangea-blue.webp?w=686&h=240`,
    ...(fastpay !== undefined && { fastpay }),
    created: daysAgo(90 + index * 40),
  })),
)
