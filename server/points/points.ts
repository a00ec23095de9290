/*
 * Holds the points shop's products for each market, and the redemptions and points log for each
 * user. Seed rows give a user with points a matching past in both lists, and later changes are put
 * at the front. movePoints changes balance and log together, while redemptions are added by the
 * caller. Parcel tracking is worked out from the redemption's creation time.
 */
import { formatDate } from '../../src/services/format/time'
import type { LogisticsEvent } from '../../src/types/orders/order'
import type { PointsEntry, PointsOrderDetail, Redemption } from '../../src/types/points/points.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { DAY, daysAgo, Refusal, timeValue } from '../core/handlers'
import { supplyPicture, type Shape } from '../supplies/pictures'

/** its picture is a shape and its tone */
type Seed = [name: string, picture: string, scoreprice: number, marketprice: number, more?: Partial<PointsOrderDetail>]

/**
 * A row's position becomes its product id, and the seeded redemptions and PAST refer to rows 1, 2
 * and 6. Add new rows at the end, or those histories will no longer match.
 */
const seeds: Seed[] = [
  ['10元鲜花通用券', 'card red', 200, 10, { genre: 'coupons', spec: '满100元可用，30天有效', brand: '', maxquantity: 5 }],
  ['不锈钢花艺剪刀', 'scissors pine', 680, 36, { freightcharge: 8, spec: '20cm' }],
  ['鲜花保鲜剂 100袋', 'sachet blue', 350, 18, { spec: '5ml×100袋' }],
  ['VIP会员体验月卡', 'card yellow', 3000, 99, { genre: 'vip', spec: '30天', brand: '', maxquantity: 1 }],
  ['韩式雾面包装纸 20张', 'paper pink', 120, 12.8, { freightcharge: 6, spec: '58×58cm', minquantity: 3 }],
  ['玫瑰打刺钳', 'stripper purple', 220, 11, { spec: '单把' }],
  ['30元鲜花通用券', 'card orange', 560, 30, { genre: 'coupons', spec: '满300元可用，30天有效', brand: '', maxquantity: 5 }],
  ['防水手提花袋', 'bag pine', 1500, 59, { freightcharge: 10, spec: '20只 墨绿' }],
  ['直筒玻璃花瓶', 'glass blue', 900, 32.5, { freightcharge: 12, spec: '高25cm' }],
  ['缎面丝带 6卷装', 'ribbon pink', 480, 24, { spec: '2.5cm×20m' }],
  ['落地陶瓷花瓶', 'vase grey', 2200, 78, { freightcharge: 15, spec: '高45cm' }],
  ['手写贺卡 50张', 'card kraft', 160, 8.8, { spec: '9×12cm' }],
]

/** What points buy in a market. */
export const pointsProducts = marketSlice(({ origin }): PointsOrderDetail[] =>
  seeds.map(([name, picture, scoreprice, marketprice, more], i) => {
    const [shape, tone] = picture.split(' ') as [Shape, string]
    const image = supplyPicture(origin, shape, tone)
    // The row's own extras are spread last and so override these defaults. The exchanged count
    // drops by 37 a row, from 486 to 79 over the twelve rows; a fifteenth row would start below 0.
    return {
      id: i + 1,
      name,
      image,
      scoreprice,
      marketprice,
      freightcharge: 0,
      exchangedcount: 486 - i * 37,
      genre: 'goods',
      brand: '花匠',
      images: i % 2 ? `${image};${origin}/pictures/rose-pink.webp` : '',
      content: `<p>${name}，花店日常用得上。</p><p>兑换成功后不能取消；实物在三个工作日内寄出，卡券和会员立即到账。</p>`,
      ...more,
    }
  }),
)

export type RedemptionState = 'running' | 'finished' | 'canceled'

/**
 * The price is copied and multiplied here, so a record keeps its total if the product changes: 3
 * at 120 make 360. The number joins the time in milliseconds and the product id.
 */
export function redemptionOf(product: PointsOrderDetail, quantity: number, state: RedemptionState, at = now()) {
  const { name, image, scoreprice } = product
  const record: Redemption = {
    num: `JF${at}${product.id}`,
    name,
    image,
    scoreprice,
    quantity,
    totalprice: scoreprice * quantity,
    created: timeValue(at),
    trans_status: { running: '待发货', finished: '已完成', canceled: '已取消' }[state],
  }
  // The state goes along beside the displayed text because the order list filters by it.
  return { ...record, state }
}

/** What a user has redeemed, newest first. */
export const redemptions = userSlice((account, device) => {
  if (!account.user.score) return []
  // Ids start at 1 and follow the list order, hence the index one lower.
  const past = (id: number, state: RedemptionState, days: number) =>
    redemptionOf(pointsProducts(device)[id - 1]!, 1, state, now() - days * DAY)
  // The shipped one changes only its text and stays 'running', so it is still listed under that
  // tag. It alone has a parcel number, made distinct by the account id.
  return [
    { ...past(2, 'running', 2), trans_status: '已发货', logistnumber: `YD4310${account.id}7788265` },
    past(1, 'finished', 18),
    past(6, 'canceled', 41),
  ]
})

/** Where the parcel of a redemption has been, newest first; nothing for another number. */
export function parcelEvents(device: Device, number: string): LogisticsEvent[] | undefined {
  // Only the signed-in user's own redemptions are searched, so another user's number finds
  // nothing.
  const sent = device.account && redemptions(device, device.account).find(({ logistnumber }) => logistnumber === number)?.created
  if (!sent) return
  // The timestamp is in seconds and Date needs milliseconds. The seeded parcel was created 48
  // hours back, so its last event, at 40 hours, is already past.
  const after = (hours: number) => formatDate(new Date((sent.timestamp + hours * 3600) * 1000), 'yyyy-MM-dd hh:mm:ss')
  return [
    { time: after(40), status: '派送中', event: '快递员小李正在为您派送', phone: '13800000051' },
    { time: after(22), status: '运输中', event: '快件已到达昆明转运中心' },
    { time: after(6), status: '已揽收', event: '斗南营业点已揽收' },
  ]
}

/**
 * Rows must run from newest to oldest, as nothing sorts them later. The negative ones repeat the
 * prices and days of the seeded redemptions.
 */
const PAST: [reason: string, value: number, days: number][] = [
  ['采购鲜花', 328, 1],
  ['兑换不锈钢花艺剪刀', -680, 2],
  ['带图评价', 10, 5],
  ['兑换10元鲜花通用券', -200, 18],
  ['采购鲜花', 1046, 33],
  ['兑换取消，积分退回', 220, 40],
  ['兑换玫瑰打刺钳', -220, 41],
]

/** Every change of a user's points, newest first. */
export const pointsLog = userSlice((account): PointsEntry[] =>
  account.user.score ? PAST.map(([reason, value, days]) => ({ reason, value, created: daysAgo(days) })) : [],
)

/** Gives points, or takes them (below 0). The user's `score` is the balance. */
export function movePoints(device: Device, account: Account, value: number, reason: string): void {
  const balance = (account.user.score ?? 0) + value
  // Checked before log or balance is touched, so a refusal leaves both as they were. Spending down
  // to exactly 0 is allowed.
  if (balance < 0) throw new Refusal('积分不足')
  // The log is fetched before the score is set, because its builder gives the seeded past to
  // anyone with points; a first gain from 0 would otherwise bring that past along.
  pointsLog(device, account).unshift({ reason, value, created: timeValue(now()) })
  account.user.score = balance
}
