import { subtractMoney } from '@/services/format/money'
import type { LogisticsRule } from '@/types/confirm/delivery'

const isPrepaid = ({ rawtransfee }: LogisticsRule) => !Number(rawtransfee)
const hasFee = (rule: LogisticsRule) => isPrepaid(rule) || Number(rule.transfee) > 0

/** What a recommended rule costs, without packing. None for one that is paid on delivery. */
export const recommendedFee = (rule: LogisticsRule): number | null => (hasFee(rule) ? subtractMoney(rule.transfee, rule.packfee) : null)

/** What another rule costs; the collective-purchase station has fees of its own. */
export function listedFee(rule: LogisticsRule, atStation: boolean): number | null {
  if (atStation) return isPrepaid(rule) ? subtractMoney(rule.rotetransfee) : null
  return hasFee(rule) ? subtractMoney(rule.transfee) : null
}
