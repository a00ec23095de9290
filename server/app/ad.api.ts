/*
 * Answers a request for an ad layout by its key. layoutOf finds the entry in layouts, by the whole
 * key or by the key without its closing digits, and calls it with picture helpers bound to the
 * request's origin and with the number from the key. Layouts are thus drawn anew on each request,
 * and their picture addresses follow the host that was asked. A key without a layout gets an empty
 * answer.
 */
import type { AdCell, AdLayout, AdRow } from '../../src/types/app/ad.api'
import { Answer, handle } from '../core/handlers'

/** What the operators have composed, by ad key; a key with a number at its end may share the layout of its kind. */
type Draw = (picture: Pictures, number: number) => AdRow[]

/**
 * Ways to turn a picture's name into its address, so that layouts needn't know the origin.
 */
interface Pictures {
  flower: (name: string) => string
  /** a flower for a tile */
  small: (name: string) => string
  /** words on a picture of this width and height, lines parted by "|" */
  banner: (name: string, text: string, width: number, height: number) => string
}

/**
 * The three share one path and differ in the query alone. The banner's text is encoded, since it
 * holds Chinese characters, spaces, "%" and the "|" that parts lines.
 */
const pictures = (origin: string): Pictures => ({
  flower: (name) => `${origin}/pictures/${name}.webp`,
  small: (name) => `${origin}/pictures/${name}.webp?w=180&h=180`,
  banner: (name, text, width, height) => `${origin}/pictures/${name}.webp?w=${width}&h=${height}&text=${encodeURIComponent(text)}`,
})

/**
 * The order matters: the index page shows the first five in one row and the last five in the next,
 * and the ggy page takes the first five again.
 */
const varieties = [
  ['玫瑰', 'rose-red'],
  ['绣球', 'hydrangea-blue'],
  ['百合', 'lily-pink'],
  ['向日葵', 'sunflower-yellow'],
  ['康乃馨', 'carnation-pink'],
  ['非洲菊', 'gerbera-orange'],
  ['桔梗', 'lisianthus-purple'],
  ['郁金香', 'tulip-yellow'],
  ['尤加利', 'eucalyptus-green'],
  ['满天星', 'gypsophila-white'],
] as const

/**
 * Five varieties starting at from: 0 gives 玫瑰 to 康乃馨, 5 gives 非洲菊 to 满天星. Each tile links to a
 * search for its own title, encoded for the query.
 */
const tiles = (picture: Pictures, from: number): AdRow => ({
  bg: '#fff',
  radius: 'r3',
  cellmargin: '6px 10px',
  titledisplay: 'show',
  titlesize: '12px',
  titlemargin: '6px',
  cells: varieties.slice(from, from + 5).map(([title, name]) => ({
    title,
    image: picture.small(name),
    url: `/pages/mall/index?keyword=${encodeURIComponent(title)}`,
  })),
})

/**
 * A row with a single picture. Without url and title it is a plain notice that leads nowhere.
 */
const wide = (image: string, url?: string, title?: string): AdRow => ({
  radius: 'r2',
  cellmargin: '8px 12px',
  cells: [{ title, image, url }],
})

/**
 * Numbered from 1 in the keys: 'mallbanner-1' names 斗南站. Any number outside 1 to 3 falls back to
 * the general word 分站.
 */
const stations = ['斗南站', '嵩明站', '晋宁站']

/**
 * The position of an entry here gives the layout its id, so putting a new one in the middle shifts
 * the ids of those after it. Entries that use the second parameter get the number at the end of
 * the key: 'agent-rebate-v2' promises 3%, 'agent-vip-v2' 200 元, and 'agent-vip-v0' asks the user
 * to join instead.
 */
const layouts: Record<string, Draw> = {
  index: (picture) => [
    { ...tiles(picture, 0), margintop: '0' },
    tiles(picture, 5),
    {
      define: 'l1r2w',
      height: '150px',
      margintop: '8px',
      bg: '#fff',
      radius: 'r2',
      cellmargin: '5px',
      cells: [
        { title: '限时秒杀', image: picture.banner('rose-champagne', '秒杀|每晚八点', 360, 256), url: '/pages/mall/seckill' },
        { title: '预售大厅', image: picture.banner('tulip-red', '预售大厅|提前锁价', 360, 150), url: '/pages/mall/premall' },
        { title: '花材辅料', image: picture.banner('gypsophila-white', '花材辅料|次日送达', 360, 150), url: '/pages/shop/list' },
      ],
    },
  ],
  indexbanner: (picture) => [
    {
      define: 'slide',
      cells: [
        { title: '年宵花节', image: picture.banner('rose-red', '年宵花节|满 500 减 30', 750, 300), url: '/pages/me/coupon/promotion' },
        { title: '绣球产地直发', image: picture.banner('hydrangea-blue', '绣球到货|云南基地直发', 750, 300), url: '/pages/mall/index' },
        { title: '会员日', image: picture.banner('lily-pink', '每周三会员日|VIP 运费立减', 750, 300), url: '/pages/me/vip/level' },
      ],
    },
  ],
  'index-fillpromote': (picture) => [
    { radius: 'r2', cellmargin: '0', cells: [{ image: picture.flower('lily-white'), url: '/pages/mall/brands', title: '品牌专区' }] },
  ],
  'index-bottom': (picture) => [
    wide(picture.banner('lisianthus-champagne', '花店开业礼包|新店首单立减', 750, 180), '/pages/me/coupon/promotion', '花店开业礼包'),
  ],
  'home-me-1': (picture) => [
    {
      ...wide(picture.banner('carnation-pink', '邀请好友|双方各得 20 元', 750, 160), '/pages/me/promote/index?ruid=1', '邀请好友'),
      cellmargin: '0',
    },
  ],
  'home-me': (picture) => [
    { ...wide(picture.banner('sunflower-yellow', '积分商城|好礼天天兑', 750, 160), '/pages/me/score/index', '积分商城'), cellmargin: '0' },
  ],
  // Has no link, as it only tells the closing time for orders.
  malltips: (picture) => [wide(picture.banner('gerbera-orange', '今日截单 18:00|过时的订单次日发车', 750, 150))],
  'mallbanner-': (picture, station) => [
    wide(picture.banner('rose-pink', `${stations[station - 1] ?? '分站'}今日到货|早市鲜切现货`, 750, 200), '/pages/news/list', '今日到货'),
  ],
  'mall-': (picture) => [
    {
      height: '64px',
      radius: 'r2',
      cellmargin: '4px',
      cells: [
        { title: '秒杀', image: picture.banner('tulip-yellow', '秒杀', 240, 130), url: '/pages/mall/seckill' },
        { title: '行情', image: picture.banner('rose-white', '行情', 240, 130), url: '/pages/mall/market' },
        { title: '品牌', image: picture.banner('hydrangea-green', '品牌', 240, 130), url: '/pages/mall/brands' },
      ],
    },
  ],
  // The ending "_" belongs to the name: 'malllock_7' is found by its kind, and the number goes
  // unused.
  malllock_: (picture) => [wide(picture.banner('chrysanthemum-yellow', '专属分站|专车配送到店', 750, 200))],
  shopbanner: (picture) => [wide(picture.banner('gypsophila-pink', '包装纸 · 丝带|多买多减', 750, 260), '/pages/shop/list', '包装辅料')],
  'score-index': (picture) => [wide(picture.banner('sunflower-orange', '签到领积分|积分当钱花', 750, 220))],
  vip: (picture) => [wide(picture.banner('rose-champagne', 'VIP 专享价|每扎立省 5%', 750, 240), '/pages/me/vip/buyvip', '开通 VIP')],
  'collect-tips': (picture) => [wide(picture.banner('carnation-red', '集采站|量大价更优', 750, 140))],
  ppbrand_index_head: (picture) => [wide(picture.banner('rose-purple', '品牌花田|好基地 好品质', 750, 300))],
  'agent-rebate-v': (picture, level) => [wide(picture.banner('tulip-pink', `交易返利|好友下单 返 ${level + 1}%`, 700, 240))],
  'agent-vip-v': (picture, level) => [
    wide(picture.banner('lily-orange', `推广返利|${level ? `好友开通 返 ${level * 100} 元` : '成为VIP 即可参加'}`, 700, 240)),
  ],
  // Mixes three sorts of row: a picture to the edges without a link, a linked banner, and a block
  // of five varieties that all lead to the mall.
  ggy: (picture) => [
    { cellmargin: '0', cells: [{ image: picture.banner('rose-red', '年宵花节|低至 8 折', 750, 420) }] },
    wide(picture.banner('tulip-yellow', '领取满减券|满 500 减 30', 750, 200), '/pages/me/coupon/promotion', '领取满减券'),
    {
      define: 'l1r2r2',
      height: '180px',
      cellmargin: '3px',
      radius: 'r1',
      cells: varieties.slice(0, 5).map(([title, name]): AdCell => ({ title, image: picture.flower(name), url: '/pages/mall/index' })),
    },
  ],
}

/**
 * Layouts that aren't listed here go out with an empty title.
 */
const titles: Record<string, string> = { ggy: '年宵花节' }

function layoutOf(key: string, origin: string): AdLayout | undefined {
  // The first group is lazy, so all closing digits go to the number: 'mall-12' gives 'mall-' and
  // '12'. A key without digits gives itself and ''.
  const [, kind = '', number = ''] = /^(.*?)(\d*)$/.exec(key) ?? []
  // The whole key comes first, so 'home-me-1' finds its own entry, whereas 'home-me-2' leaves
  // 'home-me-', which has none. Object.hasOwn keeps keys such as 'constructor' from matching what
  // every object inherits.
  const name = [key, kind].find((each) => Object.hasOwn(layouts, each))
  if (!name) return
  // Number('') is 0, so a key without digits draws as number 0.
  return {
    id: Object.keys(layouts).indexOf(name) + 1,
    key,
    title: titles[name] ?? '',
    intro: '鲜花产地直供，花店批发首选',
    rows: layouts[name]!(pictures(origin), Number(number)),
  }
}

// String() lets a missing key through as 'undefined', which has no layout and so gets the empty
// answer.
handle({
  'pre/getADLayout': ({ key }, { origin }) => layoutOf(String(key), origin) ?? new Answer<AdLayout>({}),
})
