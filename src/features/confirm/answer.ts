import { asList } from '@/services/format/list'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { LogisticsRule } from '@/types/confirm/delivery'

/** The rule that an order starts with; none when the buyer has to choose. */
export function chooseRule({ advanceruledata, bigorder, rulefee, forceid }: ConfirmData): LogisticsRule | null {
  const { rule, rules } = advanceruledata ?? {}
  // an order that the purchase goes into has its rule already
  if (rule && (bigorder || rule.default)) return Number(rulefee) > 0 ? { ...rule, transfee: Number(rulefee) } : rule
  return (
    asList(rules)
      .filter((each) => forceid || each.default)
      .at(-1) ?? null
  )
}

const FILLED_IN = ['returntype', 'remark', 'productremark', 'logistpackremark'] as const

/** What staff have filled in for the buyer; what they left empty stays as it is. */
export const addedByStaff = ({ otherinfo }: ConfirmData): Partial<Record<(typeof FILLED_IN)[number], string>> =>
  Object.fromEntries(FILLED_IN.filter((name) => otherinfo?.[name]).map((name) => [name, otherinfo![name]!]))
