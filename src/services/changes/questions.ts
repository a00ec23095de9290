import type { Page } from '@/runtime/pages'

/** A call with which a page loads something; those of one name are told apart by their fields. */
interface Question {
  name: string
  /** as of which moment its last good answer is true */
  answered?: number
  /** when it was asked last */
  asked: number
  underWay: number
  /** it has not been asked again by the refresh that goes on */
  isLeft: boolean
}

const questions = new WeakMap<Page, Map<string, Question>>()

const withoutCommon = (field: string, value: unknown) => (field.startsWith('_') ? undefined : value)

/** Notes that a page loads something; the result hears whether an answer has come. */
export function noteQuestion(page: Page, name: string, fields: object, moment: number): (isAnswered: boolean) => void {
  const ofPage = questions.get(page) ?? new Map<string, Question>()
  const key = name + JSON.stringify(fields, withoutCommon)
  const question = ofPage.get(key) ?? { name, asked: moment, underWay: 0, isLeft: false }
  questions.set(page, ofPage.set(key, question))
  Object.assign(question, { asked: moment, underWay: question.underWay + 1, isLeft: false })
  return (isAnswered) => {
    question.underWay--
    if (isAnswered) question.answered = Math.max(moment, question.answered ?? 0)
  }
}

const questionsOf = (page: Page, names: readonly string[]) =>
  [...(questions.get(page) ?? [])].filter(([, { name }]) => names.includes(name))

/** Whether `isOutdated` holds for an answer that the page shows, or that is on its way to it. */
export const hasAnswer = (page: Page, names: readonly string[], isOutdated: (name: string, asOf: number) => boolean): boolean =>
  questionsOf(page, names).some(([, { name, underWay, asked, answered }]) => {
    const asOf = underWay ? asked : answered
    return asOf !== undefined && isOutdated(name, asOf)
  })

/** Loads anew. What is not asked again is not shown any more, unless what was asked in its place has had no answer. */
export async function askAnew(page: Page, names: readonly string[], load: () => unknown): Promise<void> {
  for (const [, question] of questionsOf(page, names)) question.isLeft = true
  await load()
  const asked = questionsOf(page, names)
  const unanswered = asked.filter(([, { isLeft, answered }]) => !isLeft && answered === undefined).map(([, { name }]) => name)
  for (const [key, { name, isLeft }] of asked) if (isLeft && !unanswered.includes(name)) questions.get(page)?.delete(key)
}

/** What these calls have answered is not shown any more. */
export function forgetAnswers(page: Page, names: readonly string[]): void {
  for (const [key] of questionsOf(page, names)) questions.get(page)?.delete(key)
}
