/*
 * Generates news records from a few titles, serves them by tag and title, and counts cheers. seed
 * builds the complete list on each call, with ids that depend on position alone; that is why an id
 * from a list still finds the same record when the article is asked for. The cheers are the only
 * state kept.
 */
import type { News } from '../../src/types/news'
import { daysAgo, paged, type Family } from '../family'
import { slice } from '../world'

const titles: Record<string, string[]> = {
  news: [
    '斗南今日到货：卡罗拉、雪山、粉荔枝大量上市，A 级货源充足',
    '情人节备货指南：红玫瑰怎样选级别，才能兼顾花期和利润',
    '昆明连续降雨，洋桔梗与绣球产量下降，预计本周价格小幅上涨',
    '冷链车次调整：成都、重庆线路提前一小时发车',
    '新手开店第一课：鲜切花到店后的醒花与养护',
    '康乃馨价格走势：母亲节前后的进货节奏',
    '尤加利、喷泉草、小米果：本季热门配叶怎么搭',
    '从花田到花店：一束玫瑰 36 小时的旅程',
  ],
  notice: [
    '关于元旦期间发货时间调整的通知',
    '平台售后规则更新：签收 24 小时内上传照片即可申请',
    '昆明分站系统维护公告（今晚 23:30 至次日 00:30）',
    '新增三个自提点，欢迎就近提货',
  ],
  help: ['怎样申请售后', '怎样开具发票', '怎样修改收货地址'],
}
/**
 * The empty last entry leaves every fourth news record without a source.
 */
const sources = ['斗南花市', '花卉协会', '云花资讯', '']
const pictures = ['rose-red', 'lisianthus-purple', 'hydrangea-blue', 'carnation-pink', 'tulip-yellow', 'lily-white', 'eucalyptus-green']

/** how many records a tag has; the archive is there to try long lists with */
const counts: Record<string, number> = { news: 76, archive: 2000 }

export function seed(origin: string): News[] {
  // The archive repeats the news titles. A tag's position sets its block of ids: news 1 to 76,
  // notice from 10001, help from 20001, archive from 30001. Reordering the tags would move the
  // ids. A tag without a fixed count gets three records a title, so 4 notices make 12.
  return Object.entries({ ...titles, archive: titles.news! }).flatMap(([tag, texts], family) =>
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

const cheers = slice(() => new Map<string, number>())

export const news: Family = {
  'main/getNewsList': (request, { origin }) =>
    paged(
      seed(origin).filter((item) => item.tag === request.q__tag && item.title.includes(request.q__title__icontains)),
      request,
    ),
  'main/comeOnBaby': ({ title }, { world }) => {
    // The third cheer for a title gives 3 for the own counts, 321 in total and 15 today.
    const mine = (cheers(world).get(title) ?? 0) + 1
    cheers(world).set(title, mine)
    return { total_me: mine, today_me: mine, total: 318 + mine, today: 12 + mine }
  },
}
