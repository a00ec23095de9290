/*
 * Labels a bank card; without a type only the shortened number remains.
 */
import { $stringLast } from '@/services/format/text'
import type { BankCard } from '@/types/wallet/bank-card'

export const cardName = ({ banktype, cardno }: BankCard): string => `${banktype?.value ?? ''}(***${$stringLast(cardno)})`
