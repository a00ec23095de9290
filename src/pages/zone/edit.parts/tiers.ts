import { asList } from '@/services/format/list'
import type { MarkupTier, RuleEntry } from '@/types/zone/rule.api'

export const DEFAULT_ENTRY: RuleEntry = { model: 'None', id: 0, key: 'None:0', text: '默认规则' }

export const endsWithDefault = (entries: RuleEntry[]): boolean => entries.at(-1)?.key === DEFAULT_ENTRY.key

/** The list with those of the entries that it lacks. A default entry at its end stays there. */
export function withEntries(list: RuleEntry[], added: RuleEntry[]): RuleEntry[] {
  const entries = [...list]
  for (const entry of added) {
    if (!entries.some(({ key }) => key === entry.key)) entries.splice(endsWithDefault(entries) ? -1 : entries.length, 0, entry)
  }
  return entries
}

/** A further tier begins where the last one ends. */
export function withTier(tiers: MarkupTier[]): MarkupTier[] {
  const last = tiers.at(-1)
  return [...tiers, { min: last?.max ?? '', max: '', exp: '', key: Math.max(Date.now(), (last?.key || 0) + 1) }]
}

/** One tier changed; the next one follows its upper bound. */
export function withChange(tiers: MarkupTier[], at: number, change: Partial<MarkupTier>): MarkupTier[] {
  return tiers.map((tier, place) => {
    if (place === at) return { ...tier, ...change }
    return place === at + 1 && change.max !== undefined ? { ...tier, min: change.max } : tier
  })
}

const rangeOf = ({ min, max }: MarkupTier) => `${min}~${max}`
const boundOf = (typed: string | number) => parseFloat(String(typed || 0))
const isSameBound = (a: string | number, b: string | number) => a === b || (a !== '' && b !== '' && Number(a) === Number(b))

/** Ranges that run backwards, and neighbours that do not meet. */
export function rangeFaults(given: MarkupTier[] | undefined): string[] {
  const tiers = asList(given)
  return tiers.flatMap((tier, at) => {
    const before = tiers[at - 1]
    return [
      ...(tier.max !== '' && boundOf(tier.min) > boundOf(tier.max) ? [`${rangeOf(tier)}设置错误`] : []),
      ...(before && !isSameBound(before.max, tier.min) ? [`${rangeOf(before)}和${rangeOf(tier)}不连贯`] : []),
    ]
  })
}
