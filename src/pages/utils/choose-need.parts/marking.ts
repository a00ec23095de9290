import { asList } from '@/services/format/list'
import type { ReturnType, SpecialNeed, SpecialNeedsChoice } from '@/types/confirm/delivery'

const isReturnType = (key: string): key is ReturnType => key === 'demotion' || key === 'return'

const marksOf = (choice: SpecialNeedsChoice, key: string) => asList(choice[key] as string[])

export const isMarked = (choice: SpecialNeedsChoice, { key, value }: SpecialNeed): boolean =>
  isReturnType(key) ? choice.returntype === key : marksOf(choice, key).includes(value)

/** The choice after a tap. Of the ways to return goods there is one at most; needs with the same text go together. */
export function toggled(choice: SpecialNeedsChoice, need: SpecialNeed): SpecialNeedsChoice {
  const { key, value } = need
  const marked = isMarked(choice, need)
  if (!isReturnType(key)) {
    const marks = marksOf(choice, key)
    return { ...choice, [key]: marked ? marks.filter((each) => each !== value) : [...marks, value] }
  }
  const { returntype: _, ...rest } = choice
  return marked ? rest : { ...rest, returntype: key }
}
