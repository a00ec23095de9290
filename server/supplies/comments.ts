/*
 * Makes up a device's first buyer comments from fixed names and texts, dated back from now by
 * product and position; real ones are later put in front.
 */
import { now } from '../core/clock'
import { marketSlice } from '../core/devices'
import { DAY } from '../core/handlers'
import { supplies } from './catalogue'

const AUTHORS = ['拾光花店', '南山花事', '花与爱丽丝婚礼花艺设计工作室', '一朵小院', '半亩花田']
/**
 * Picked by product and position: product 1's third comment has four stars and no words.
 */
const WORDS = ['质量好，和图片没有色差，已经是第三次回购了。', '物流快,包装好', '', '价格比本地市场便宜不少，节日前多囤了一些。']

/** What buyers have said of supplies, newest first. */
export const comments = marketSlice((device) =>
  supplies(device)
    .flatMap(({ id, store }) =>
      Array.from({ length: id === 1 ? 12 : id % 4 }, (_, at) => ({
        product: id,
        store,
        author: id + at,
        name: AUTHORS[(id + at) % AUTHORS.length]!,
        content: WORDS[(id + at - 1) % WORDS.length]!,
        product_star: at % 3 === 2 ? 4 : 5,
        service_star: 5,
        at: now() - (at * 2.3 + id * 0.41) * DAY,
      })),
    )
    .sort((a, b) => b.at - a.at),
)
