/*
 * Makes up the reviews of a product from fixed texts and buyers, and serves them in pages with
 * counts by kind. reviewsOf is the one source, for the product page too, so both show the same
 * reviews.
 */
import type { Review, ReviewKind } from '../../src/types/product/review.api'
import { daysAgo, paged, handle } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'

const said: [star: number, text: string][] = [
  [5, '花头大，杆子直，醒花半天就全开了，客人都说好看。'],
  [5, '包装很用心，冰袋还没化，一扎都没坏。'],
  [4, '新鲜度不错，有两枝外瓣碰伤，剥掉就好。'],
  [5, '回购第五次了，每次等级都稳定。'],
  [3, '颜色比图片浅一点，做花束还行。'],
  [4, '到货时间比预计晚了两小时，花没问题。'],
  [5, '开放度刚好，第二天就能出货。'],
  [2, '这批杆子偏细，客人不太满意。'],
  [5, '性价比高，活动用花首选。'],
]
const buyers = ['花间集花艺', '小森林花店', '半日闲鲜花', '阿青的花铺', '春***里', '锦绣花坊']

/**
 * 5 and 4 stars give 0, 3 gives 1, and 2 or fewer give 2.
 */
export const kindOf = (star: number): ReviewKind => (star >= 4 ? 0 : star === 3 ? 1 : 2)

/** The reviews of one product, the same at every look. */
export function reviewsOf(productid: number, origin: string): Review[] {
  // The id seeds the draws, and their order counts: one more draw in between would change the
  // reviews that follow.
  const random = randomFrom(`reviews ${productid}`)
  // Gives 0 to 33 reviews, so an id of productid * 100 + i cannot run into the next product's.
  return Array.from({ length: Math.floor(random() * 34) }, (_, i) => {
    const [product_star, content] = said[Math.floor(random() * said.length)]!
    return {
      id: productid * 100 + i,
      user: { name: buyers[Math.floor(random() * buyers.length)]!, icon: i % 4 ? `${origin}/pictures/rose-pink.webp` : '' },
      product_star,
      content,
      created: daysAgo(i * 0.8 + random()),
    }
  })
}

handle({
  'mall/getProductComments': (request, { origin }) => {
    const all = reviewsOf(Number(request.productid), origin)
    const count = (kind: ReviewKind) => all.filter(({ product_star }) => kindOf(product_star) === kind).length
    // -1 asks for every kind. The comparison is strict, so type must be a number.
    const wanted = all.filter(({ product_star }) => request.type === -1 || kindOf(product_star) === request.type)
    // The counts come from all reviews, not from the wanted ones, and so stay the same when
    // another kind is chosen.
    return { ...paged(wanted, request), infodata: { good: count(0), normal: count(1), bad: count(2) }, desc: '仅展示最近一个月的口碑' }
  },
})
