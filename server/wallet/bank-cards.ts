/*
 * Supplies the bank cards each user starts with and draws the pictures behind them. A seed names
 * its bank by the dictionary's word, which is looked up when the list is built. The picture's
 * address carries the bank's id, and the file handler reads it back to choose the colours.
 */
import type { BankCard } from '../../src/types/wallet/bank-card'
import { userSlice } from '../core/devices'
import { serveFiles } from '../core/files'
import { daysAgo } from '../core/handlers'
import { sendPicture } from '../core/raster'
import { dictionary, word } from '../product/catalogue/dictionary'

/**
 * Leaving fastpay out differs from null: the card then has no such field, and quick payment is
 * refused for it.
 */
type Seed = [bank: string, cardno: string, fastpay?: boolean | null]

/**
 * Keyed by user id; a user without an entry starts with no cards.
 */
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

export const banks = () => dictionary(['banktype']).banktype!

const CARD_COLOURS = [
  ['#c7353b', '#8f1d2c'],
  ['#12897a', '#0a5c58'],
  ['#2563c4', '#173a85'],
  ['#b83a5a', '#6f1d47'],
  ['#2e8540', '#175c33'],
]

/**
 * The path must keep matching the pattern served below, with the id as its first number.
 */
export const cardBack = (origin: string, bank: { id: number }) => `${origin}/bank-cards/${bank.id}.webp`

serveFiles(/^\/bank-cards\//, (url, response) => {
  // Ids beyond the table wrap round: bank 7 gets 7 % 5 = 2, the third pair. A path without a
  // number gets the first.
  const [from, to] = CARD_COLOURS[Number(/\d+/.exec(url.pathname)?.[0] ?? 0) % CARD_COLOURS.length]!
  return sendPicture(
    response,
    url,
    (width) =>
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${width / 2}" viewBox="0 0 200 100">` +
      `<linearGradient id="g" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path d="M0 0h200v100H0z" fill="url(#g)"/>` +
      `<g fill="#fff" opacity=".07"><circle cx="176" cy="24" r="52"/><circle cx="146" cy="98" r="44"/></g></svg>`,
  )
})

/** The bank cards of each user; a card that is bound joins them. */
export const bankCards = userSlice(({ id, user }, { origin }): BankCard[] =>
  (seeds[id] ?? []).map(([bank, cardno, fastpay], index) => ({
    id: id * 100 + index + 1,
    banktype: word('banktype', bank),
    cardno,
    name: user.name,
    cardback: cardBack(origin, word('banktype', bank)),
    ...(fastpay !== undefined && { fastpay }),
    created: daysAgo(90 + index * 40),
  })),
)
