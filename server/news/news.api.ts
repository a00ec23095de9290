/*
 * Generates the news list from a few titles and counts cheers by title. seed rebuilds the same ids
 * and titles on every call, so the list and the article lookup agree on a record without storing
 * it.
 */
import type { News } from '../../src/types/news/news'
import { marketSlice } from '../core/devices'
import { daysAgo, paged, handle } from '../core/handlers'
import { helps, notices } from './articles/notices'
import { stories } from './articles/stories'
import type { Text } from './articles/text'
import { updates } from './articles/updates'

const titlesOf = (texts: Text[]) => texts.map(({ title }) => title)
/**
 * The order of keys sets the id ranges in seed: news 0, notice 1, help 2, then archive 3 and
 * update 4.
 */
const titles: Record<string, string[]> = { news: titlesOf(stories), notice: titlesOf(notices), help: titlesOf(helps) }
const sources = ['斗南花市', '花卉协会', '云花资讯', '']
const pictures = ['rose-red', 'lisianthus-purple', 'hydrangea-blue', 'carnation-pink', 'tulip-yellow', 'lily-white', 'eucalyptus-green']

/** how many records a tag has; the archive is there to try long lists with */
const counts: Record<string, number> = { news: 76, archive: 2000, help: helps.length, update: updates.length }

/**
 * Ids are family * 10_000 + i + 1, so the first notice is 10_001 and a tag must stay within 10,000
 * records. Titles repeat in turn, and rising i means older, which keeps a tag newest first.
 */
export function seed(origin: string): News[] {
  return Object.entries({ ...titles, archive: titles.news!, update: titlesOf(updates) }).flatMap(([tag, texts], family) =>
    Array.from({ length: counts[tag] ?? texts.length * 3 }, (_, i): News => ({
      id: family * 10_000 + i + 1,
      tag,
      title: texts[i % texts.length]!,
      source: tag === 'news' ? sources[i % sources.length] : '',
      image: i % 7 === 5 ? '' : `${origin}/pictures/${pictures[i % pictures.length]}.webp`,
      created: daysAgo(i * 1.3),
      istop_text: i === 0 ? '是' : '否',
    })),
  )
}

const cheers = marketSlice(() => new Map<string, number>())

handle({
  'main/getNewsList': (request, { origin }) =>
    paged(
      seed(origin).filter((item) => item.tag === request.q__tag && item.title.includes(request.q__title__icontains ?? '')),
      request,
    ),
  'main/comeOnBaby': ({ title }, { device }) => {
    // A title without cheers counts from 0, so its first cheer answers total 319 and today 13.
    const mine = (cheers(device).get(title) ?? 0) + 1
    cheers(device).set(title, mine)
    return { total_me: mine, today_me: mine, total: 318 + mine, today: 12 + mine }
  },
})
