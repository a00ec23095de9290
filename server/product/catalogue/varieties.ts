/** The flowers of the market: how they are called, drawn, packed and priced. */
export interface Variety {
  /**
   * The class number times 100 plus a running number; product ids add the grade as one more digit.
   */
  id: number
  name: string
  /** the name under which the picture is drawn */
  picture: string
  /**
   * An id from classifies; it also decides which brand a product may carry.
   */
  classify: number
  /**
   * Must be one of the dictionary's color words, or building the products throws.
   */
  colour: string
  /**
   * Must be one of the dictionary's norm words, for the same reason.
   */
  norm: string
  /** yuan a bundle in the best grade */
  price: number
}

/**
 * The ids equal the hundreds digit of the variety ids.
 */
export const classifies = [
  { id: 1, name: '玫瑰' },
  { id: 2, name: '洋桔梗' },
  { id: 3, name: '康乃馨' },
  { id: 4, name: '百合' },
  { id: 5, name: '绣球' },
  { id: 6, name: '菊类' },
  { id: 7, name: '郁金香' },
  { id: 8, name: '配花' },
  { id: 9, name: '配叶' },
]

/**
 * Five of the arguments are neighbouring strings or numbers that the compiler cannot tell apart
 * when swapped, such as name and picture.
 */
const variety = (id: number, name: string, picture: string, classify: number, colour: string, norm: string, price: number): Variety => ({
  id,
  name,
  picture,
  classify,
  colour,
  norm,
  price,
})

/**
 * The number chosen for a new variety has effects elsewhere: odd ones are offered for presale by
 * day, and those ending in 01 or 02 can be bought in advance. The picture name rose-red also gives
 * a product its video.
 */
export const varieties: Variety[] = [
  variety(101, '卡罗拉', 'rose-red', 1, '红色', '20枝', 22.8),
  variety(102, '雪山', 'rose-white', 1, '白色', '20枝', 19.5),
  variety(103, '粉荔枝', 'rose-pink', 1, '粉色', '10枝', 28),
  variety(104, '卡布奇诺', 'rose-champagne', 1, '香槟色', '20枝', 26.5),
  variety(105, '橙色芭比', 'rose-orange', 1, '橙色', '20枝', 18.9),
  variety(106, '蜜桃雪山', 'rose-champagne', 1, '香槟色', '20枝', 21.6),
  variety(201, '罗莎红', 'lisianthus-purple', 2, '紫色', '10枝', 24),
  variety(202, '宫廷粉', 'lisianthus-pink', 2, '粉色', '10枝', 23),
  variety(203, '罗莎白', 'lisianthus-white', 2, '白色', '10枝', 22),
  variety(301, '自由', 'carnation-pink', 3, '粉色', '20枝', 12.5),
  variety(302, '马斯特', 'carnation-red', 3, '红色', '20枝', 13.2),
  variety(401, '西伯利亚', 'lily-white', 4, '白色', '10枝', 36),
  variety(402, '木门', 'lily-yellow', 4, '黄色', '10枝', 32),
  variety(501, '无尽夏', 'hydrangea-blue', 5, '蓝色', '1枝', 8.8),
  variety(502, '绿绣球', 'hydrangea-green', 5, '绿色', '1枝', 7.5),
  variety(601, '乒乓菊', 'chrysanthemum-yellow', 6, '黄色', '10枝', 15),
  variety(602, '向日葵', 'sunflower-yellow', 6, '黄色', '5枝', 14.5),
  variety(603, '弗朗', 'gerbera-orange', 6, '橙色', '10枝', 9.9),
  variety(701, '法国之光', 'tulip-yellow', 7, '黄色', '10枝', 29),
  variety(702, '粉色印象', 'tulip-pink', 7, '粉色', '10枝', 31),
  variety(801, '满天星', 'gypsophila-white', 8, '白色', '500g', 16.8),
  variety(901, '尤加利大叶', 'eucalyptus-green', 9, '绿色', '1kg', 12),
]
