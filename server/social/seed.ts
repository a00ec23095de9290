/*
 * Fills a new market's community with posts, comments and follows, and extends the feed with older
 * posts on demand. A post follows from its index, the clock and the goods in stock: the index
 * picks story, place, age, views and likes by remainders, so the stories repeat in a cycle.
 * Comments are derived from the finished posts, which must therefore exist first.
 */
import { PAID } from '../../src/types/social/post'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { firstGoods } from '../product/products'
import { CLIPS } from './clips'
import type { Community, StoredComment, StoredPost } from './stored-post'

const HOUR = 3_600_000
/**
 * The order matters: positions decide who likes a post, and the first members other than the
 * author write its comments.
 */
const MEMBERS = [64, 65, 3, 2, 10, 7, 1]
const PLACES = ['昆明 · 斗南花市', '晋宁 · 玫瑰基地', '', '成都 · 三圣乡']

type Story = [by: number, picture: string, content: string, goods?: NonNullable<StoredPost['goods']>['type']]

/** A picture that has a clip is posted as a video. */
const STORIES: Story[] = [
  [64, 'rose-pink', '今早五点刚剪的粉玫瑰，花头饱满，下午就进冷库 #产地直发 #玫瑰', 'product'],
  [65, 'lisianthus-purple', '洋桔梗的三种配色，做婚礼桌花百搭 #花艺灵感', 'product'],
  [3, 'sunflower-yellow', '向日葵限时秒杀，卖完就收摊 #今日特价', 'seckillproduct'],
  [65, 'tulip-pink', '雾面纸包郁金香，三分钟学会 #包花教程', 'shopproduct'],
  [2, 'hydrangea-blue', '绣球拼单开始了，越多越便宜 #集采', 'collectionproduct'],
  [1, 'rose-champagne', '开业第三年，谢谢每一位来店里的客人 #花店日常', 'product'],
  [65, 'lily-white', '高端开业花篮的完整配方与成本表 #包花教程'],
  [10, 'gerbera-orange', '今天的橱窗，像不像把太阳搬进了店里 #花店日常'],
  [7, 'carnation-pink', '今晚八点直播间带大家逛康乃馨大棚 #产地直发', 'product'],
  [3, 'rose-red', '红玫瑰到货先醒花四小时，能多开三天 #养花技巧', 'product'],
  [3, 'lily-yellow', '黄百合尾货秒杀，都是三头以上的 #今日特价', 'seckillproduct'],
  [1, 'gypsophila-white', '满天星做成干花，可以放一整年 #养花技巧'],
]
/**
 * Position in STORIES, counted from 0, of the story that has to be paid for; it must move along
 * when stories are inserted before it.
 */
const PAID_STORY = 6
const SAID = ['这批花头真大，已经下单了', '请问发成都几天能到？', '学到了，明天就在店里试试', '颜色太温柔了', '回购第三次，品质很稳']

function postOf(device: Device, index: number, id: number): StoredPost {
  const story = index % STORIES.length
  const [by, picture, content, type] = STORIES[story]!
  // Each index is five hours older than the one before: index 0 is one hour old, index 14 is 71.
  // Appending by rising index thus keeps the feed newest first.
  const at = now() - (index * 5 + 1) * HOUR
  const still = (name: string) => `${device.origin}/pictures/${name}.webp?w=750&h=1000`
  const pictures = story % 2 ? [picture, 'eucalyptus-green', 'rose-white'] : [picture]
  const shown = firstGoods(device)
    .filter(({ images, stock }) => stock && images?.includes(picture))
    .map((each) => each.id)
  // Goods are matched to a story by its picture and may be none. For flash sales, ids ending in 0
  // or 1 are kept.
  const ids = { product: shown.slice(0, 3), seckillproduct: shown.filter((each) => each % 10 < 2), shopproduct: [1, 2, 3] }
  // A member likes the post unless index plus position divides by three: at index 0, positions 0,
  // 3 and 6 drop out, leaving 65, 3, 10 and 7.
  return {
    id,
    by,
    at,
    content,
    address: PLACES[index % PLACES.length],
    views: 120 + ((index * 377) % 4000),
    unlocked: [],
    media: CLIPS.includes(picture) ? [`${device.origin}/clips/${picture}.webm#video`] : pictures.map(still),
    tag: type === 'seckillproduct' ? 4 : by === 65 ? 2 : type ? 1 : 3,
    ...(story === PAID_STORY ? { permission: PAID, price: 9.9 } : { permission: 0, price: 0 }),
    downloadPrice: 0,
    goods: type && { type, ids: type === 'collectionproduct' ? shown.filter((each) => each % 10 === 1).slice(0, 1) : ids[type] },
    likes: MEMBERS.filter((member, place) => member !== by && (index + place) % 3).map((member) => ({ by: member, at: at + HOUR / 2 })),
  }
}

/**
 * Ids are the post's id times ten plus a place below ten, so they cannot collide between seeded
 * posts: post 28 has 280 to 283, then 286 and 287 for the replies.
 */
function commentsOn(post: StoredPost): StoredComment[] {
  const comment = (place: number, by: number, content: string, parent?: number): StoredComment => ({
    id: post.id * 10 + place,
    post: post.id,
    by,
    content,
    parent,
    likes: [],
    at: post.at + (place + 1) * 300_000,
  })
  const readers = MEMBERS.filter((member) => member !== post.by)
  const comments = SAID.slice(0, post.id % 6).map((content, place) => comment(place, readers[place]!, content))
  // The second remark is the question, present when the remainder of the post's id by six is at
  // least 2. The author answers it, and readers[1], who asked, says thanks.
  const question = comments[1]?.id
  return question
    ? [...comments, comment(6, post.by, '冷链两天到，放心', question), comment(7, readers[1]!, '好的，谢谢老板', question)]
    : comments
}

/** how many posts there are when a market opens; their ids count from 1 */
export const FIRST_POSTS = 28

export function seedCommunity(device: Device): Community {
  // The newest post gets the highest id: index 0 has 28, index 27 has 1.
  const posts = Array.from({ length: FIRST_POSTS }, (_, index) => postOf(device, index, FIRST_POSTS - index))
  const pairs = [
    [1, 65],
    [65, 1],
    [10, 1],
    [2, 1],
    [1, 3],
    [2, 64],
    [10, 64],
    [7, 64],
    [10, 65],
  ] as const
  const follows = pairs.map(([by, up], place) => ({ by, up, at: now() - (place + 2) * 7 * HOUR }))
  // Starts above the highest seeded comment id, 287, so that ids counted up from here stay clear
  // of the seeded ones.
  return { posts, comments: posts.flatMap(commentsOn), follows, lastId: 1000 }
}

/** More of the same at the feed's end. */
export function addOlderPosts(device: Device, state: Community, count: number): void {
  // The length is read anew on each round, so the index goes on where the feed ends: with 28 posts
  // the next is index 28, 141 hours old. Its id comes from lastId, so beyond the first posts a
  // higher id no longer means a newer post.
  for (let added = 0; added < count; added++) state.posts.push(postOf(device, state.posts.length, ++state.lastId))
}
