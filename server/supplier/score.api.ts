/*
 * Answers a supplier's request for its scores with marks generated per day, oldest day first and
 * cut off at the asked end date; the last day left supplies the headline figures.
 */
import { FULL_MARKS, type ScoreGenreItem, type Scores } from '../../src/types/supplier/figures.api'
import { now } from '../core/clock'
import { DAY, daysAgo, handle, timeValue } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'
import { callingSupplier } from './goods'

/** days for which scores are kept */
const HISTORY = 90

function scoresOn(supplierId: number, at: number): ScoreGenreItem {
  const created = timeValue(at)
  // The seed holds the date but not the hour, so a day has the same seed whenever it is asked for.
  const random = randomFrom(`${supplierId} ${created.date}`)
  const marks = Object.entries(FULL_MARKS).map(([name, full]) => [name, Math.round(full * (0.6 + 0.4 * random()))] as const)
  return { ...(Object.fromEntries(marks) as Scores), score: marks.reduce((sum, [, mark]) => sum + mark, 0), created }
}

handle({
  'sup/getSupplierScoreGenre': ({ size, enddate }, context) => {
    const { id } = callingSupplier(context)
    const days = Array.from({ length: HISTORY }, (_, at) => scoresOn(id, now() - (HISTORY - 1 - at) * DAY))
    // The first day is kept whatever enddate says, so that until.at(-1) below exists.
    const until = days.filter(({ created }, at) => !at || !enddate || created!.date <= enddate)
    return {
      ...until.at(-1)!,
      items: until.slice(-size),
      updated: timeValue(now()),
      addscore: 2,
      remark: '准时送货',
      addvalidates: daysAgo(-7),
    }
  },
})
