/*
 * Puts together the home page: the index data with menu, trading window, news and flash sales, the
 * ticker of recent deals, the sellers who deliver within the hour, and the price trends of the
 * categories. Deals and trends are not read from orders but drawn from a random source seeded with
 * a text, the minute for deals and the category name for trends. The user may be a guest
 * throughout, so whatever depends on an account has to cope without one.
 */
import { addMoney } from '../../src/services/format/money'
import type { Deal, HourSupplier, IndexData, MarketItem, MenuEntry } from '../../src/types/home/home'
import type { Product } from '../../src/types/product/product'
import { keptColumns } from '../columns/columns'
import { now } from '../core/clock'
import { DAY, timeValue, type Context, handle } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'
import { offersFor } from '../coupons/coupons'
import { salesOf } from '../flash-sales/sale.api'
import { seed } from '../news/news.api'
import { suppliers, warehouses } from '../product/catalogue/sellers'
import { classifies } from '../product/catalogue/varieties'
import { priceFor, products } from '../product/products'

const cents = (amount: number) => Math.round(amount * 100) / 100
/**
 * Needs a product that has images; the first of the list, split at ";", is the cover.
 */
const cover = (product: Product) => product.images!.split(';')[0]!
const goodsOf = ({ device }: Context) => [...products(device).values()].filter((product) => product.stock > 0)

const menu: [title: string, icon: string, colour: string, word: string, target: string][] = [
  ['交易大厅', 'storefront', '10bc56', 'hall', '/pages/mall/index'],
  ['品牌花田', 'plant', 'f2679a', 'brand', '/pages/mall/brands'],
  ['预售大厅', 'calendar-check', '7c5cf0', 'premall', '/pages/mall/premall'],
  ['花艺资材', 'gift', 'ff8a1f', 'shop', '/pages/shop/list'],
  ['常购清单', 'heart', 'ee4d4d', 'frequently', '/pages/mall/frequently'],
  ['行情中心', 'chart-line-up', '2b8de5', 'market', '/pages/mall/marketcenter'],
  ['领券中心', 'ticket', 'f0a020', 'coupon', '/pages/me/coupon/promotion'],
  ['转单大厅', 'arrows-left-right', '12b3a6', 'transfer', '/pages/transferorder/index'],
  ['Tavimo', 'video', '3d4452', 'feed', '/pages/social/index'],
  ['自提点', 'map-pin', '10bc56', 'pickup', '/pages/me/pickupsite/list'],
]

/**
 * The url field holds two things parted by a space, the word and the page, as in "hall
 * /pages/mall/index". A space inside either one would blur that border.
 */
const menuEntries = (origin: string): MenuEntry[] =>
  menu.map(([title, icon, colour, word, target]) => ({
    title,
    img: `${origin}/icons/${icon}.webp?colour=${colour}`,
    url: `${word} ${target}`,
  }))

const CLOSING_HOUR = 18

/** The market never rests: what is ordered after the closing hour counts for the next day. */
function tradingWindow(): IndexData['trade'] {
  // setHours returns milliseconds, and the hour is meant in the time zone of the server process.
  const today = new Date(now()).setHours(CLOSING_HOUR, 0, 0, 0)
  // At 17:00 the window runs from 18:00 yesterday to 18:00 today. At 18:00 sharp the comparison
  // already fails, and the next window begins.
  const end = today > now() ? today : today + DAY
  // The stamps go out in seconds, while the clock and DAY count milliseconds.
  return { name: '斗南花市 全天场', startstamp: (end - DAY) / 1000, endstamp: end / 1000 }
}

const headlines = (origin: string, tag: string) =>
  seed(origin)
    .filter((item) => item.tag === tag)
    .slice(0, 4)
    .map(({ id, title }) => ({ id, title }))

/**
 * For a guest the spreads of launch and lockwhid add no field at all, and needrealname is false.
 * In a flash sale addprice goes on both the price and the product price, so the gap between them
 * stays the same.
 */
function indexData(context: Context): IndexData {
  const { device, origin } = context
  const user = device.account?.user
  return {
    warehouses,
    trade: tradingWindow(),
    tradetips: `${CLOSING_HOUR}:00截单`,
    toptabbar: [
      { tag: 'rec', title: '推荐', subTitle: '交易员精选' },
      { tag: 'promote', title: '特惠', subTitle: '特价超值' },
      { tag: 'collectpicklist', title: '裸价', subTitle: '批发专区' },
      { tag: 'quality', title: '优选', subTitle: '品质花材' },
      { tag: 'room', title: '竞拍', subTitle: '看花直播' },
      { tag: 'shop', title: '资材', subTitle: '花艺辅料' },
      { tag: 'seckill', title: '秒杀', subTitle: '限时抢购' },
    ],
    web_index_nav: menuEntries(origin),
    newsandnotice: { news: headlines(origin, 'news'), notice: headlines(origin, 'notice') },
    // members are greeted once a day
    ...(user?.vipflag && {
      launch: {
        key: 'member-day',
        type: 1,
        timeout: 5,
        image: `${origin}/pictures/rose-pink.webp?w=750&h=1624&text=${encodeURIComponent('会员日|全场运费立减')}`,
        url: '/pages/me/vip/level',
      },
    }),
    pproductmarketslink: '/pages/mall/market',
    liveimage: `${origin}/pictures/sunflower-yellow.webp?w=330&h=438&text=${encodeURIComponent('直播|花农在线')}`,
    ...(user?.lockwhid && { lockwhid: user.lockwhid }),
    secres: salesOf(device)
      .slice(0, 6)
      .map(({ id, images, price, product_price, addprice }) => ({
        id,
        images,
        price: addMoney(price, addprice),
        product_price: addMoney(product_price, addprice),
      })),
    sectext: { time: '正在抢购' },
    reccolumns: keptColumns(device).map(({ id }) => ({ id })),
    needrealname: !!user && !user.realname?.status,
  }
}

const CITIES = ['成都', '重庆', '武汉', '广州', '西安', '长沙', '贵阳', '南宁']

function deals(context: Context): Deal[] {
  // The seed changes once a minute, so calls within the same minute start from the same draws. The
  // order of the draws matters: an extra one in the middle would shift all that follow.
  const random = randomFrom(`deals ${Math.floor(now() / 60_000)}`)
  const goods = goodsOf(context)
  return Array.from({ length: 12 }, (_, i) => {
    // The same product may be drawn twice, hence the position in the deal id: product 1010 gives
    // 101000 at place 0 and 101005 at place 5. At least one product must be in stock. Quantities
    // run in fives from 5 to 60, and the dates go back 40 seconds a step.
    const { id, name, attribute, supplier, images } = goods[Math.floor(random() * goods.length)]!
    return {
      id: id * 100 + i,
      date: Math.floor(now() / 1000) - i * 40,
      image: images,
      quantity: 5 * (1 + Math.floor(random() * 12)),
      product: { name, level: attribute?.level?.value, norm: attribute?.norm?.value },
      suplier: { regions: supplier?.regions, showname: supplier?.showname },
      buyer: { city: CITIES[Math.floor(random() * CITIES.length)], code: `88****${10 + Math.floor(random() * 90)}` },
    }
  })
}

function hourSuppliers(hsups: number[], context: Context): HourSupplier[] {
  // The sellers keep the order of the catalogue, whatever the order of hsups; ids that no seller
  // has are passed over.
  return suppliers
    .filter(({ id }) => hsups.includes(id))
    .map(({ id, name }) => {
      // The icon below is the cover of the first of these goods, so a seller asked for here needs
      // something in stock.
      const goods = goodsOf(context).filter((product) => product.supplier?.id === id)
      return {
        supplier: { id, name, icon: cover(goods[0]!), slogo: '最快 1 小时送达', intro: '昆明主城区配送 · 运费 8 元起' },
        coupon: { id: 900 + id, promotionvalue: 10, minconsume: 99 },
        products: goods
          .slice(0, 4)
          .map((product) => ({ id: product.id, image: cover(product), vipprice: priceFor(context.device.account, product) })),
      }
    })
}

/** Average prices of a category over the last week. */
function marketItem({ id, name }: { id: number; name: string }, rising: boolean): MarketItem {
  const random = randomFrom(`${name} price`)
  const start = 12 + random() * 14
  // Each day moves 2.5% of the start price, and the noise spans only 2% of it, so the line never
  // turns against its trend. From 20 with a middle draw, the seventh day gives 23 when rising and
  // 17 when falling.
  const ydata = Array.from({ length: 7 }, (_, day) => cents(start * (1 + (rising ? 1 : -1) * day * 0.025 + (random() - 0.5) * 0.02)))
  // The last value is today and the one before it yesterday, matching the dates below, where day 6
  // is now.
  const [yprice, tprice] = ydata.slice(-2) as [number, number]
  return {
    id,
    name,
    tprice,
    yprice,
    dprice: cents(tprice - yprice),
    items: { xdata: ydata.map((_, day) => ({ date: timeValue(now() - (6 - day) * DAY) })), ydata },
  }
}

// Categories are split by their place in the list, even ones rising and odd ones falling, so none
// shows up on both sides.
handle({
  'mall/getIndexData': (_request, context) => indexData(context),
  'mall/getIndexOrderStatis': (_request, context) => ({
    items: deals(context),
    redpacket: { items: offersFor(context.device, context.device.account).filter((offer) => offer.is_redpacket) },
  }),
  'mall/getHourSupIndex': ({ hsups }, context) => ({ hours: hourSuppliers(hsups, context) }),
  'mall/getIndexPProductMarket': () => ({
    upitems: classifies.filter((_, i) => i % 2 === 0).map((each) => marketItem(each, true)),
    downitem: classifies.filter((_, i) => i % 2 === 1).map((each) => marketItem(each, false)),
  }),
  'main/getWXAScenePage': ({ scene }) => ({ page: scene === 'news' ? '/pages/news/list' : '' }),
})
