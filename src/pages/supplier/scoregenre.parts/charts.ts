/*
 * Turns a supplier's scores into chart data: one dimension over time, or the dimensions together
 * on a radar. The order of `DIMENSIONS` sets both the radar's labels and its figures, so the two
 * stay matched.
 */
import type { ChartData } from '@/components/chart/chart-options'
import { $round } from '@/services/format/number'
import { FULL_MARKS, type Dimension, type ScoreGenreItem, type Scores } from '@/types/supplier/figures.api'

export const DIMENSIONS: { field: Dimension; title: string; rules: string }[] = [
  {
    field: 'productquality',
    title: '售后比例',
    rules: '售后比例=质量问题售后卖家理赔金额/该卖家总订单花款金额。售后比例≤1%的不扣分，每增加0.1%扣1分。最高扣40分。',
  },
  { field: 'usercomment', title: '用户评价', rules: '1条差评扣3分，上限15分。' },
  { field: 'qualityinspection', title: '质检检查', rules: '被质检部降级降价处理一次的扣3分，没有的不扣分。' },
  { field: 'productimages', title: '商品图片', rules: '所上架商品图片数量不足3张的扣2分。' },
  { field: 'deliverytime', title: '送货时间', rules: '本项默认满分为15分，被系统催货一次的扣5分，最高扣15分。' },
  {
    field: 'productsales',
    title: '促销参与分',
    rules: '商品促销功能：薄利多销、预存、满赠促销，视频带货奖励，每设置一个商品，加1分，上限10分。',
  },
  { field: 'socialscore', title: 'Tavimo', rules: '所发作品数量，得分=1*作品数 （最高30分），视频被锁定扣1分' },
]

/**
 * Cuts "yyyy-mm-dd" down to "mm-dd" for the axis. A missing score becomes null, while a score of 0
 * stays 0.
 */
export const trendOf = (items: ScoreGenreItem[], field: keyof Scores): ChartData => ({
  categories: items.map(({ created }) => created?.date?.slice(5, 10) ?? ''),
  series: [{ name: '分数', data: items.map((item) => item[field] ?? null) }],
})

/** No score stands at the middle of the radar, where the lines would meet: none is at 50, a full one at 150. */
const FLOOR = 50
/**
 * Where a full score lies, 50 + 100 = 150; it must follow `FLOOR`.
 */
export const RADAR_RIM = FLOOR + 100

/**
 * Each score is taken as a percentage of its full mark: 12 of 15 gives 80, drawn at 130. A missing
 * score counts as 0 and lies at 50.
 */
export const radarOf = (scores: Partial<Scores>): ChartData => ({
  categories: DIMENSIONS.map(({ field, title }) => `${title}${scores[field] ?? 0}分`),
  series: [{ name: '', data: DIMENSIONS.map(({ field }) => $round((100 * (scores[field] ?? 0)) / FULL_MARKS[field] + FLOOR, 2)) }],
})
