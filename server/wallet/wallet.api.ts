/*
 * Answers the calls about a user's money: the wallet log, its kinds, a monthly comparison,
 * withdrawals and the rebate log. The wallet calls read the rows of walletEntries and narrow or
 * sum them per request, while the rebate log has rows of its own. A withdrawal is booked through
 * moveMoney and then noted in a separate list for each user, which the wallet log hands back as
 * `apply`.
 */
import { addMoney, subtractMoney } from '../../src/services/format/money'
import { formatDate } from '../../src/services/format/time'
import type { MoneyLogRequest, Withdrawal } from '../../src/types/wallet/wallet.api'
import { now } from '../core/clock'
import { userSlice } from '../core/devices'
import { handle, paged, Refusal, signedIn, timeValue } from '../core/handlers'
import { bankCards } from './bank-cards'
import { rebateLog, rebateMoney } from './rebate-money'
import { balanceOf, moveMoney, walletEntries } from './wallet'
import { MONEY_TYPES, type WalletEntry } from './wallet-entry'

const MONTHS_COMPARED = 6

const withdrawals = userSlice((): Withdrawal[] => [])

/**
 * Only the first seven characters count, so "2024-05-17" asks for "2024-05"; an empty or undefined
 * date matches every entry.
 */
const isInMonth = (at: number, date = '') => timeValue(at).date.startsWith(date.slice(0, 7))
const sumOf = (entries: { money: number }[]) => addMoney(...entries.map(({ money }) => money))
const isOut = ({ money }: WalletEntry) => money < 0

/** Days that are named go before the month. */
function isAsked({ at, kind, title }: WalletEntry, { selectdate, date, startDate, endDate, fkey, searchval }: MoneyLogRequest): boolean {
  const day = timeValue(at).date
  // A bound that is not given is replaced by the entry's own day, so that side holds. Days are
  // compared as text.
  const inTime = startDate || endDate ? day >= (startDate || day) && day <= (endDate || day) : isInMonth(at, selectdate ?? date)
  return inTime && (!fkey || fkey === kind) && title.includes(searchval ?? '')
}

handle({
  'user/getMoneylogList': (request, context) => {
    const account = signedIn(context)
    const found = walletEntries(context.device, account).filter((entry) => isAsked(entry, request))
    // The totals below are taken from `found`, not from `listed`, so both stay filled when the
    // user looks at one direction only.
    const listed = found.filter((entry) => !request.valuetype || isOut(entry) === (request.valuetype === 'n'))
    const apply = withdrawals(context.device, account)
    // The balance before is worked back from the row: -20 that left 80 shows "100.00" before and
    // "80.00" after.
    const entries = listed.map(({ id, title, money, balance, at }) => ({
      id,
      reason: title,
      value: money.toFixed(2),
      before: subtractMoney(balance, money).toFixed(2),
      after: balance.toFixed(2),
      created: timeValue(at),
      time: `周${'日一二三四五六'[new Date(at).getDay()]}`,
    }))
    return {
      ...paged(entries, request),
      balance: balanceOf(account).toFixed(2),
      apply: apply.length ? apply : undefined,
      statis: { expenditure: sumOf(found.filter(isOut)), income: sumOf(found.filter((entry) => !isOut(entry))) },
    }
  },
  'user/getMoneyType': () => ({ items: Object.entries(MONEY_TYPES).map(([value, name]) => ({ value, name })) }),
  'user/getMoneyLog': ({ tag, date }, context) => {
    const entries = walletEntries(context.device, signedIn(context)).filter((entry) => isOut(entry) === (tag === 'expenditure'))
    const ofMonth = (month: string) => entries.filter(({ at }) => isInMonth(at, month))
    const [year = 0, month = 0] = date.split('-').map(Number)
    // Date carries months below 0 into the year before: for "2024-03" the first index gives month
    // -3, October 2023, and the last gives March 2024.
    const months = Array.from({ length: MONTHS_COMPARED }, (_, index) => new Date(year, month - MONTHS_COMPARED + index, 1))
    const kinds = Object.entries(MONEY_TYPES).map(([kind, name]) => ({
      name,
      value: sumOf(ofMonth(date).filter((each) => each.kind === kind)),
    }))
    return {
      months: { items: months.map((first) => ({ month: first.getMonth() + 1, value: sumOf(ofMonth(formatDate(first, 'yyyy-MM'))) })) },
      detail: { items: kinds.filter(({ value }) => value) },
    }
  },
  'user/drawMoney': ({ money, paypassword, cardno }, context) => {
    const account = signedIn(context)
    const amount = addMoney(money)
    const card = bankCards(context.device, account).find((each) => each.cardno === cardno)
    if (!card) throw new Refusal('银行卡不存在')
    // Written as a negation so that NaN is refused too.
    if (!(amount > 0)) throw new Refusal('提现金额必须大于0')
    if (account.payPassword && account.payPassword !== paypassword) throw new Refusal('交易密码不正确')
    if (amount > balanceOf(account)) throw new Refusal('可提现余额不足')
    // All refusals come before this, so a refused request changes nothing. Without the explicit
    // kind, a negative amount would be booked as "pay".
    moveMoney(context.device, account, -amount, `提现到${card.banktype?.value}(${cardno.slice(-4)})`, 'withdraw')
    const waiting = withdrawals(context.device, account)
    // `unshift` returns the new length, which equals the id just given: with two waiting, both are
    // 3.
    return { id: waiting.unshift({ id: waiting.length + 1, created: timeValue(now()), extendvalue: amount.toFixed(2) }) }
  },
  'rbt/getRbtMoneyLog': (request, context) => {
    const account = signedIn(context)
    // These rows carry seconds, whereas isInMonth takes milliseconds.
    const entries = rebateLog(context.device, account).filter(({ created }) => isInMonth(created.timestamp * 1000, request.selectdate))
    const monthmoney = sumOf(entries.filter(({ money }) => money > 0))
    return { ...paged(entries, request), money: rebateMoney(context.device, account).money, monthmoney }
  },
})
